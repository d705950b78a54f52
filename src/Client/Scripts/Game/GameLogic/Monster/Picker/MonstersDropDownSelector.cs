namespace Pembra;

/// <summary>A selector that unrolls into a list of entries; rolled up, it shows the chosen one.</summary>
public abstract class MonstersDropDownSelector(float expandedHeight, float collapsedHeight = 47) : MonstersFilterSelectorInterface
{
    const float RollSeconds = 0.2f;

    public Image BGImg = null!;
    public SceneObject[] TiersGo = [];      // the places, from the top
    public SceneObject[] RarityGo = [];     // the entries that take them
    public Button[] RarityBtns = [];

    Tween? roll;

    public bool collapsed { get; private set; } = true;
    public int filterIndex { get; protected set; }

    protected override void Created()
    {
        foreach (var (index, button) in RarityBtns.Index()) button.Click += () => filterAction(index);
        Collapse();
    }

    public override void Expand() => Roll(up: false);

    public override void Collapse()
    {
        Roll(up: true);
        Arrange();
    }

    /// <summary>Puts the chosen entry into the top place, and the others below it in their order.</summary>
    protected virtual void Arrange()
    {
        foreach (var (index, entry) in RarityGo.Index())
        {
            int place = index < filterIndex ? index + 1 : index;
            if (index == filterIndex) place = 0;
            entry.Position = TiersGo[place].Position;
        }
    }

    /// <summary>Takes the entry that was tapped, and tells whether the choice is another than before.</summary>
    protected virtual bool Take(int index)
    {
        bool isNew = index != filterIndex;
        filterIndex = index;
        return isNew;
    }

    protected void Close(int chosen)
    {
        bool isNew = Take(chosen);
        Collapse();
        selectorAction?.Invoke(isNew ? SelectorActionType.NewSelectorValue : SelectorActionType.CollapseNeeded);
    }

    void Roll(bool up)
    {
        collapsed = up;
        roll?.Kill();
        roll = BGImg.Node.TweenHeight(up ? collapsedHeight : expandedHeight, RollSeconds);
    }

    void filterAction(int index)
    {
        if (collapsed)
        {
            Expand();
            selectorAction?.Invoke(SelectorActionType.ExpandInited);
            return;
        }

        if (!Pointer.IsDoubleClick) Close(index);
    }
}
