/*
 * Shows one member's card and its figures. Created builds the card once, the listeners attach to
 * that same card, and setData can then be called repeatedly to show another monster or none.
 */
namespace Pembra;

/// <summary>A team member's card with attack, HP and level.</summary>
public class TeamMemberView : Component
{
    public SceneObject monsterCellParent = null!;
    public Text attackTxt = null!, hpTxt = null!, levelTxt = null!;

    ClickCell click = null!;
    MonsterSDItemRender3 monsterItem = null!;

    protected override void Created()
    {
        click = SceneObjectHelper.CreateStretchUI<ClickCell>("UI/Monster/MonsterSDCell", monsterCellParent)!;
        // The item render has to be created before it is read, and must be of the type that the
        // cast names.
        click.CreateItemRender();
        monsterItem = (MonsterSDItemRender3)click.itemRender!;
    }

    public void AddEventListener(Action<ClickCell> pressed) => click.onPress += pressed;

    public void AddLongPressedListener(Action<ClickCell> held) => click.onLongPress += held;

    /// <summary>
    /// Without a monster the three figures read 0.
    /// </summary>
    public void setData(MonsterModel? monster, bool isLeader)
    {
        monsterItem.setData(monster);
        monsterItem.SetRenderType(isLeader ? MonsterSDItemRenderType.TeamLeaderType : MonsterSDItemRenderType.TeamMemberType);
        attackTxt.text = $"{monster?.GetAttackInBattle() ?? 0}";
        // The cast cuts off a fraction instead of rounding it, so 99.9 would show as 99.
        hpTxt.text = $"{(monster == null ? 0 : (int)monster.HP)}";
        levelTxt.text = $"{monster?.Level ?? 0}";
    }
}
