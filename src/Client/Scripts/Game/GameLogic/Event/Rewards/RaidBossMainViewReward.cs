/*
 * Shows one reward either as a monster or as an item, with one of the two info panels active.
 * SetData fills the panel first, then gets the icon from RewardIcon.Show and passes its node to
 * the callback. Monsters split again: a maga shows its purpose and description, another one its
 * attack, HP and skills.
 */
namespace Pembra;

/// <summary>One reward in full, for a dark panel: a monster with its numbers and skills, or a thing and what it is good for.</summary>
public class RaidBossMainViewReward : Component
{
    const float PlainHeight = 108, MonsterHeight = 292;

    public SceneObject CardHolder = null!, ItemHolder = null!;
    public SceneObject MonsterInfo = null!, MonsterGo = null!, MagaGo = null!, ItemInfo = null!;
    public Text NameTxt = null!, AtkTxt = null!, HpTxt = null!, MagaNameTxt = null!, MagaDescTxt = null!, ShortTxt = null!;
    public Text ItemNameTxt = null!, ItemDescTxt = null!;
    public SnapScroll SkillSnap = null!;

    /// <summary>
    /// Looked up on each read, and null while the holder has no RewardIcon among its children.
    /// </summary>
    public Text? MonsterRewardCount => CardHolder.GetInChildren<RewardIcon>()?.RewardCountTxt;
    public Text? ItemRewardCount => ItemHolder.GetInChildren<RewardIcon>()?.RewardCountTxt;

    protected override void Created() => SkillSnap.OnSnapScrollClicked = SkillSnap.MoveToNextScreen;

    /// <summary>The room that it needs for this reward.</summary>
    public static float HeightOf(BattleReward reward) =>
        reward.Type == RewardType.Monster && GameConfig.GetMonster(reward.RewardItem)?.IsMaga() == false ? MonsterHeight : PlainHeight;

    /// <param name="callback">Gets the card or icon, for a claim to let it fly.</param>
    public void SetData(BattleReward brd, Action<SceneObject>? callback, bool showCount)
    {
        bool isMonster = brd.Type == RewardType.Monster;
        MonsterInfo.SetActive(isMonster);
        ItemInfo.SetActive(!isMonster);
        if (isMonster) DescribeMonster(brd);
        else DescribeItem(brd);
        var icon = RewardIcon.Show(brd, CardHolder, ItemHolder, showCount);
        callback?.Invoke(icon.Node);
    }

    void DescribeItem(BattleReward reward)
    {
        ItemNameTxt.text = reward.GetItemLocName();
        ItemDescTxt.text = LocText.WithLineBreaks(reward.GetItemLocDesc());
    }

    void DescribeMonster(BattleReward reward)
    {
        var monster = MonsterModel.CreateMaxLevelMonsterModel(reward.RewardItem, "levelReward", fullExceed: false, MonsterOwnerType.Monster);
        // HeightOf makes the same distinction and gives a maga the plain 108 instead of 292, so
        // the layout here and the height there must agree.
        MonsterGo.SetActive(!monster.IsMaga());
        MagaGo.SetActive(monster.IsMaga());
        NameTxt.text = MagaNameTxt.text = monster.Config.NameStr;
        if (monster.IsMaga())
        {
            // Keeps what stands before the first break tag; a description without one stays whole.
            MagaDescTxt.text = LocManager.MonsterDesc(monster.DescId).Split("<br/>")[0];
            ShortTxt.text = Purpose(monster.Config);
        }
        else
        {
            AtkTxt.text = Numbers.Amount(monster.SimAttack);
            HpTxt.text = Numbers.Amount(monster.SimHP);
            SkillSnapModel.RenderSkillSnap(SkillSnap, monster);
        }
    }

    /// <summary>
    /// The exceed card is tested first, so it gets the text with its rarity even if IsProNone holds
    /// too.
    /// </summary>
    static string Purpose(MonsterConfig kind) => kind.IsExceedCard()
        ? VLoc.T2("dialog", "exceedcard_short_desc_label2", "rarity", kind.Rarity)
        : LocManager.DialogString(kind.IsProNone() ? "soulstone_short_desc_label" : "maga_short_desc_label");
}
