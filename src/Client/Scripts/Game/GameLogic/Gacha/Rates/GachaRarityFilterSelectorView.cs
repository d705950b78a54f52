namespace Pembra;

/// <summary>Chooses the rarity on the rates screen. Its filters take effect when it folds up.</summary>
public class GachaRarityFilterSelectorView : MonstersFilterSelectorInterface
{
    const int TopRarity = 5;
    const float FoldedHeight = 47, OpenHeight = 340, Seconds = 0.2f;

    public Image BGImg = null!;
    public SceneObject[] TiersGo = [];      // the places, from the top
    public SceneObject[] RarityGo = [];     // what stands in them: five stars, four, three
    public Button[] RarityBtns = [];
    public Toggle[] FilterToggles = [];
    public Image[] FilterToggleImg = [];

    bool collapsed = true;
    int filterIndex;
    Tween? fold;

    public int SelectedRarity => TopRarity - filterIndex;
    public bool FilterNotCollected { get; private set; }
    public bool FilterNotLimited { get; private set; }

    protected override void Created()
    {
        foreach (var (tier, button) in RarityBtns.Index()) button.Click += () => filterAction(tier);
        FilterToggles.OnChanged(onTabChanged);
    }

    public override void Expand() => Fold(false);

    public override void Collapse()
    {
        Fold(true);
        foreach (var (label, place) in RarityGo.OrderBy(label => label != RarityGo[filterIndex]).Zip(TiersGo))
        {
            label.SetParent(place);
            label.AnchoredPosition = default;
        }
    }

    public void DoFilterAction() => DoFilterAction(filterIndex);

    public void DoFilterAction(int tier)
    {
        var choice = (tier, FilterToggles[0].IsOn, FilterToggles[1].IsOn);
        bool isNew = choice != (filterIndex, FilterNotCollected, FilterNotLimited);
        (filterIndex, FilterNotCollected, FilterNotLimited) = choice;
        Collapse();
        selectorAction?.Invoke(isNew ? SelectorActionType.NewSelectorValue : SelectorActionType.CollapseNeeded);
    }

    void filterAction(int tier)
    {
        if (!collapsed)
        {
            DoFilterAction(tier);
            return;
        }
        Expand();
        selectorAction?.Invoke(SelectorActionType.ExpandInited);
    }

    void onTabChanged(int idx, bool on) => FilterToggleImg[idx].Node.SetActive(!on);

    void Fold(bool up)
    {
        collapsed = up;
        fold?.Kill();
        fold = BGImg.Node.TweenHeight(up ? FoldedHeight : OpenHeight, Seconds);
    }
}
