/*
 * Shows the cards of a summon in a sorted list and lets the player repeat it or sell the surplus.
 * CreateChildren and ReSetData go through Present, for a new summon, while OnRefresh only redraws
 * with renderGachaItems. That method refills canSellExtraSource and Listed, which the sale and the
 * subclasses read, so an override must call the base first.
 */
namespace Pembra;

/// <summary>Everyone that a summon brought, the rarest first, with the ways to summon again and to sell the surplus.</summary>
public abstract class BaseGachaResultScreen : SceneScreen
{
    const int PreciousRarity = 3;

    public BaseList GachaItemList = null!;
    public Button GachaAgainBtn = null!;

    /// <summary>
    /// Without a model each read makes a new empty one, so the list is empty and the repeat does
    /// nothing.
    /// </summary>
    public GachaResultModel Model => m_data as GachaResultModel ?? new();

    protected List<MonsterModel> canSellExtraSource { get; private set; } = [];
    protected List<MonsterModel> Listed { get; private set; } = [];

    public override void CreateChildren()
    {
        base.CreateChildren();
        Present();
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        Present();
    }

    public override void OnRefresh() => renderGachaItems();

    public override void ConfigListeners()
    {
        GachaItemList.ItemClickedEvent += OnGachaCellSelected;
        GachaItemList.ItemLongPressedEvent += OnGachaCellSelected;
        GachaAgainBtn.Click += gachaAgain;
    }

    public override void RemoveListeners()
    {
        GachaItemList.ItemClickedEvent -= OnGachaCellSelected;
        GachaItemList.ItemLongPressedEvent -= OnGachaCellSelected;
        GachaAgainBtn.Click -= gachaAgain;
    }

    public void gachaAgain() => Model.GachaAgainAction?.Invoke();

    public virtual void doSellExtra()
    {
        if (canSellExtraSource.Count == 0) return;

        // The notice is given just the cards of rarity 3 and up, but agreeing sells the whole
        // surplus: with rarities 2 and 4, it gets the 4 and both are sold.
        var precious = canSellExtraSource.FindAll(monster => monster.Rarity >= PreciousRarity);
        if (precious.Count == 0) callSaleService();
        else MonsterSaleNoticeDialog.Ask(precious, [], cancelled =>
        {
            if (!cancelled) callSaleService();
        });
    }

    /// <summary>A new summon has come.</summary>
    protected virtual void Present() => renderGachaItems();

    protected virtual void renderGachaItems()
    {
        canSellExtraSource = Model.Surplus();
        Listed = [.. Model.Cards().OrderByDescending(card => card.Rarity).ThenByDescending(card => card.DescId, StringComparer.Ordinal)];
        GachaItemList.SetListData(Listed);
    }

    void callSaleService()
    {
        // Priced before the sale, because renderGachaItems replaces the list before the rewards
        // are shown.
        var (coins, apples) = MonsterSale.PriceOf(canSellExtraSource);
        MonsterSale.Sell(canSellExtraSource, success =>
        {
            // The answer may come after the screen has closed.
            if (!success || !this.IsAlive()) return;
            renderGachaItems();
            MonsterSaleRewardsView.Show(coins, apples);
        });
    }

    void OnGachaCellSelected(ItemRender cell)
    {
        if (cell is not MonsterRender { Model: { } monster }) return;
        MonsterDetailsView.ShowDetails(monster, isCollect: false, isInitSelect: false).CloseDelegate += this.WhileAlive(OnRefresh);
    }
}
