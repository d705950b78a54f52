/*
 * Draws a monster's card, figures and skills from the MonsterModel given to setData, which must
 * not be null. The model is kept for the details view that a tap on the card opens.
 */
namespace Pembra;

/// <summary>The kind whose auctions are shown, as it would be when fully grown.</summary>
public class MarketCardItemRender : ItemRender
{
    public MonsterSDItemRender3 itemRender = null!;
    public Text NameTxt = null!, AtkTxt = null!, HpTxt = null!;
    public SnapScroll SkillSnap = null!;
    public Button ClickCardBtn = null!;

    MonsterModel monsterData = null!;

    protected override void Created()
    {
        SkillSnap.OnSnapScrollClicked = SkillSnap.MoveToNextScreen;
        // Reads the field at the time of the tap, so a cell given new data opens the new monster.
        ClickCardBtn.Click += () => MonsterDetailsView.ShowDetails(monsterData, isCollect: true, isInitSelect: false);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        monsterData = (MonsterModel)d!;
        itemRender.setData(monsterData.Config);
        NameTxt.text = monsterData.Config.NameStr;
        AtkTxt.text = Numbers.Amount(monsterData.SimAttack);
        HpTxt.text = Numbers.Amount(monsterData.SimHP);

        // Without a skill, and not being of the saver type, a monster gets no skill area, and
        // nothing is rendered into it.
        bool fights = monsterData.IsSaverType || monsterData.HasSkill();
        SkillSnap.Node.SetActive(fights);
        if (fights) SkillSnapModel.RenderSkillSnap(SkillSnap, monsterData);
    }
}
