/*
 * Fills a cell with one helper's name, level, strength, skill text and bond to the player, read
 * from a BattleFriendAssistantModel. setData first puts the cell back to its unpicked look, then
 * builds a monster from the model's Avatar, and the texts and the card are drawn only if that
 * monster exists. The monster is kept so that a press on the card can open its details.
 * MakeClickable governs that press through the dimming layer, whose active state the press handler
 * reads.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>One who offers to help: their name, what they are to the player, and their monster.</summary>
public class FriendAssistantItemRender : ItemRender
{
    public Text NameTxt = null!, AttackTxt = null!, HpTxt = null!, LevelTxt = null!, SkillInfoTxt = null!, FriendType = null!;
    public Image FriendTypeBG = null!, BlackClickMask = null!;
    public ClickCell CardItemCell = null!;
    public SceneObject PickedMark = null!;

    MonsterModel? monsterModel;

    public BattleFriendAssistantModel Model { get; private set; } = null!;

    protected override void Created() => CardItemCell.onPress += _ =>
    {
        if (monsterModel is null || BlackClickMask.Node.ActiveSelf) return;
        MonsterDetailsView.ShowDetails(monsterModel, isCollect: true, isInitSelect: false);
    };

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (BattleFriendAssistantModel)d!;
        ShowUnpicked();
        if (MonsterModel.CreateRPCMonster(Model.Avatar) is not { IsMonsterExsit: true } monster) return;

        monsterModel = monster;
        // The render is created before the data goes in, as the cast below needs itemRender to be
        // there.
        CardItemCell.CreateItemRender();
        CardItemCell.setData(monster);
        ((MonsterSDItemRender3)CardItemCell.itemRender!).ValueTxt.Node.SetActive(false);
        NameTxt.text = Model.Name;
        LevelTxt.text = $"{monster.Level}";
        AttackTxt.text = Numbers.Amount((int)monster.SimAttack);
        HpTxt.text = Numbers.Amount((int)monster.SimHP);
        SkillInfoTxt.text = LocText.WithLineBreaks(monster.GetSkillDesc());
        // Someone who is both friend and guild mate gets the friend label; the guild label is left
        // to Guilder alone, and any other value falls to the stranger's.
        var (label, sprite) = Model.HelperType switch
        {
            HelperType.Guilder => ("guild_title", "Share.v2_guild_assist_bg"),
            HelperType.Friend or HelperType.FriendAndGuilder => ("friend_label", "Share.v2_friend_assist_bg"),
            _ => ("stranger_label", "Share3_completeBG"),
        };
        FriendType.text = LocManager.DialogString(label);
        FriendTypeBG.Sprite = SpritesCache.GetSpriteFrame(sprite);
    }

    /// <summary>Off, the cell lies under its dimming layer.</summary>
    public void MakeClickable(bool clickable)
    {
        BlackClickMask.Node.SetActive(!clickable);
        if (clickable) BlackClickMask.Alpha = 0;
    }

    public void ShowUnpicked()
    {
        MakeClickable(true);
        PickedMark.SetActive(false);
        Node.Scale = 1;
    }
}
