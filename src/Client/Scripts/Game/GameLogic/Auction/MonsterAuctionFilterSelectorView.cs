namespace Pembra;

/// <summary>The market's filter: a drop-down whose chosen option is the top one, and the only one to be seen while it is closed.</summary>
public class MonsterAuctionFilterSelectorView : MonstersFilterSelectorInterface
{
    const float OpenHeight = 293, ClosedHeight = 43, Seconds = 0.2f;

    public Image BGImg = null!;
    public SceneObject[] TiersGo = null!;
    public Button[] RarityBtns = null!;

    bool collapsed = true;
    int filterIndex;

    public int SelectedIndex => filterIndex;

    SceneObject[] RarityGo => field ??= Array.ConvertAll(RarityBtns, button => button.Node);

    protected override void Created()
    {
        foreach (var (index, button) in RarityBtns.Index()) button.Click += () => Choose(index);
        Arrange();
    }

    public override void Expand()
    {
        collapsed = false;
        BGImg.Node.TweenHeight(OpenHeight, Seconds);
    }

    public override void Collapse()
    {
        collapsed = true;
        BGImg.Node.TweenHeight(ClosedHeight, Seconds);
        Arrange();
    }

    void Choose(int index)
    {
        if (collapsed)
        {
            Expand();
            selectorAction?.Invoke(SelectorActionType.ExpandInited);
            return;
        }
        bool isNew = index != filterIndex;
        filterIndex = index;
        Collapse();
        selectorAction?.Invoke(isNew ? SelectorActionType.NewSelectorValue : SelectorActionType.CollapseNeeded);
    }

    void Arrange()
    {
        foreach (var (tier, index) in Enumerable.Range(0, RarityGo.Length).OrderBy(index => index != filterIndex).Index())
            RarityGo[index].SetParent(TiersGo[tier], keepWorldPlace: false);
    }
}
