namespace Pembra;

/// <summary>A selector that unrolls into a list of entries; rolled up, it shows the chosen one.</summary>
public abstract class MonstersDropDownSelector(float expandedHeight) : MonstersFilterSelectorInterface
{
    const float CollapsedHeight = 47, RollSeconds = 0.2f;

    public Image BGImg = null!;
    public SceneObject[] TiersGo = [];      // the places, from the top
    public SceneObject[] RarityGo = [];     // the entries that take them
    public Button[] RarityBtns = [];

    Tween? roll;

    public bool collapsed { get; private set; } = true;
    public int filterIndex { get; protected set; }

    protected override void Created()
    {
        foreach (var (index, button) in RarityBtns.Index()) button.Click += () => Choose(index);
        Collapse();
    }

    public override void Expand() => Roll(up: false);

    public override void Collapse()
    {
        Roll(up: true);
        foreach (var (index, entry) in RarityGo.Index())
            entry.Position = TiersGo[index == filterIndex ? 0 : index < filterIndex ? index + 1 : index].Position;
    }

    void Roll(bool up)
    {
        collapsed = up;
        roll?.Kill();
        roll = BGImg.Node.TweenHeight(up ? CollapsedHeight : expandedHeight, RollSeconds);
    }

    void Choose(int index)
    {
        if (collapsed)
        {
            Expand();
            selectorAction?.Invoke(SelectorActionType.ExpandInited);
            return;
        }

        bool isSame = index == filterIndex;
        filterIndex = index;
        Collapse();
        selectorAction?.Invoke(isSame ? SelectorActionType.CollapseNeeded : SelectorActionType.NewSelectorValue);
    }
}
