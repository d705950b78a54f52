/*
 * Fills a starter's card from its model and answers its two buttons. CardBtn opens the details;
 * SelectBtn asks for confirmation, sends the choice and, when ChooseStarter calls back, removes
 * the scene with the models and runs the caller's callback. Init has to come before SetMonster,
 * which fills the item that Init creates.
 */
namespace Pembra;

/// <summary>What a starter can do, and the button that makes it the player's partner.</summary>
public class InitMonsterItemRender : BaseView
{
    public SceneObject ItemRenderParent = null!;
    public Text NameTxt = null!, AtkTxt = null!, HpTxt = null!, SkillName = null!, SkillDesc = null!, SelectTxt = null!;
    public Button SelectBtn = null!, CardBtn = null!;
    public Image MonsterBG = null!;

    MonsterSDItemRender3 monsterItem = null!;
    MonsterModel model = null!;
    Action callback = null!;

    /// <summary>
    /// The present place, not the first one: 0 is in front, 1 left and 2 right.
    /// InitMonsterSelectView rewrites it at each turn.
    /// </summary>
    public int slot { get; set; }

    public override void Init()
    {
        monsterItem = SceneObjectHelper.CreateScaleToParentUI<MonsterSDItemRender3>("UI/Monster/MonsterSDItemRender3", ItemRenderParent)!;
        monsterItem.UseSpecialImage = true;
        SelectBtn.Click += Ask;
        CardBtn.Click += ShowDetails;
    }

    public void SetMonster(MonsterModel starter, int place, Action chosen)
    {
        model = starter;
        slot = place;
        callback = chosen;
        MonsterBG.Sprite = model.Config.GetFTUEMonsterSelectBG();
        NameTxt.text = model.Config.NameStr;
        AtkTxt.text = Numbers.Amount((int)model.SimAttack);
        HpTxt.text = Numbers.Amount((int)model.SimHP);
        SkillName.text = model.Skill is { } skill ? $"※{skill.Config.NameStr}" : "";
        SkillDesc.text = model.GetSkillDesc();
        SelectTxt.text = LocManager.DialogString("ftue_select_label");
        monsterItem.setData(model);
        Node.LocalPosition = new(InitMonsterSelectView.SlotPosX(slot), 5, 0);
    }

    void ShowDetails()
    {
        // CanClick is false while the models walk, and a press is then ignored.
        if (MonsterSelectManager.Instance.CanClick) MonsterDetailsView.ShowDetails(model, isCollect: true, isInitSelect: true);
    }

    void Ask() => MonsterSaleNoticeDialog.Ask([model], [], cancelled =>
    {
        if (cancelled) return;

        FTUECalls.ChooseStarter(model.DescId, () =>
        {
            // This removes only the meadow with the models; clearing the view that holds the cards
            // is left to the callback.
            MonsterSelectManager.Instance.Dispose();
            callback();
        });
    });
}
