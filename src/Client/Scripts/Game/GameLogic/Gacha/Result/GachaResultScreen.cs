/*
 * Adds figures, a sell button and the guarantee to the base list. renderGachaItems lets the base
 * fill Listed and canSellExtraSource first, then sets up these additions from them and the model.
 * The guarantee is drawn at once and then again by GachaEnsuranceOnUpdate, so its remaining time
 * stays current.
 */
namespace Pembra;

/// <summary>The result as players see it: the three rarest on a stage above the list, and the guarantee below it.</summary>
public class GachaResultScreen : BaseGachaResultScreen
{
    const int TicketsForTen = 10;

    public Text GachaAgainText = null!;
    public Button SellCardBtn = null!;
    public SceneObject RareGachaEnsuranceItemHolder = null!;
    public OnUpdateComponent GachaEnsuranceOnUpdate = null!;
    public MonsterFigure[] Figures = [];

    RareGachaEnsureItemRender? ensureItemRender;

    public override void Init()
    {
        base.Init();
        SellCardBtn.Click += doSellExtra;
    }

    protected override void renderGachaItems()
    {
        base.renderGachaItems();
        GachaAgainBtn.Node.SetActive(!Model.isCashGacha);
        // Ten more by ticket need 10 tickets in hand; other repeats stay open.
        GachaAgainBtn.Interactable = !Model.isTenTicketRareGacha || ItemCache.GetItemCountByType(ItemType.GachaTicket) >= TicketsForTen;
        GachaAgainText.text = VLoc.T("dialog", Model.isTenTicketRareGacha ? "ten_ticket_rare_gacha_label" : "gacha_again_label");

        // Listed has the rarest first, and DistinctBy keeps that order: two copies of A and one B
        // fill two places, and the figures beyond them are hidden.
        var rarest = Listed.DistinctBy(card => card.DescId).ToList();
        foreach (var (place, figure) in Figures.Index())
        {
            figure.Node.SetActive(place < rarest.Count);
            if (place < rarest.Count) figure.Show(rarest[place].Config);
        }
        ShowSellAndGuarantee();
    }

    void ShowSellAndGuarantee()
    {
        SellCardBtn.Node.SetActive(canSellExtraSource.Count > 0);
        GachaEnsuranceOnUpdate.OnUpdateAction = Model.isRareGacha ? updateGachaEnsurance : null;
        if (Model.isRareGacha) updateGachaEnsurance();
        else RareGachaEnsuranceItemHolder.SetActive(false);
    }

    void updateGachaEnsurance() => RareGachaEnsureItemRender.ShowIn(RareGachaEnsuranceItemHolder, ref ensureItemRender);
}
