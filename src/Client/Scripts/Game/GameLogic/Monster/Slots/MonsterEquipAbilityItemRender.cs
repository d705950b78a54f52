/*
 * Builds a row of icons, one for each ability of a Saver, active or not, with a gray sprite for
 * the inactive ones.
 */
namespace Pembra;

/// <summary>The icon of an ability that a Saver lends from its slot. A tap explains it.</summary>
public class MonsterEquipAbilityItemRender : BaseView
{
    const float Step = 62;

    public Button ClickItem = null!;
    public Image ShowImage = null!;

    AbilityModel abilityData = null!;

    public static void CreateEquipAbilityRenders(SceneObject holder, MonsterModel? monster)
    {
        // Cleared before the check, so that null or a monster of another type leaves the holder
        // empty.
        SceneObjectHelper.ClearImmediateUI(holder);
        if (monster is not { IsSaverType: true }) return;

        foreach (var (index, ability) in monster.GetAbilities(getActiveFlag: false).Index())
        {
            var icon = SceneObjectHelper.CreateUI<MonsterEquipAbilityItemRender>("UI/Monster/MonsterEquipAbilityItemRender", holder)!;
            icon.Node.AnchoredPosition = new(Step * index, 0);
            icon.abilityData = ability;
            icon.ShowImage.Sprite =
                SpritesCache.GetSpriteFrame(ability.IsActive ? "Monster5_icon_equip_ability" : "Monster5_icon_equip_ability_gray");
        }
    }

    /// <summary>
    /// abilityData is read at the tap, not here, so CreateEquipAbilityRenders can set it after the
    /// icon is created.
    /// </summary>
    public override void Init() => ClickItem.Click += () => MonsterEquipAbilityTipsRender.CreateTips(Node.Position, abilityData);
}
