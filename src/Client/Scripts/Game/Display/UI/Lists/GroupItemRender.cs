/*
 * Creates its sub-items once, at the start, stacks them below each other and shows or hides them
 * together on a tap. SetData must have run before that, because the sub-item count is read only
 * then. CallBack tells the owner, here GroupView, to lay out its groups again.
 */
namespace Pembra;

/// <summary>The head of a group, with the sub-items that a tap on it shows and hides.</summary>
public class GroupItemRender : Component
{
    public Button ClickBtn = null!;
    public SceneObject SubContentHolder = null!;
    public string SubItemPrefabString = "";

    protected readonly List<GroupSubItemRender> subItemList = [];
    /// <summary>
    /// Total height of the sub-items, kept while they are hidden; the owner decides by bShowSub
    /// whether it counts.
    /// </summary>
    float subHeight;

    public Action<GroupItemRender, bool>? CallBack { get; set; }
    public bool bShowSub { get; set; }
    public int subCount { get; private set; }
    public int idx { get; private set; }
    public object? data { get; private set; }

    protected SceneObject subContentRectT => SubContentHolder;

    protected override void Started()
    {
        subContentRectT.Width = Node.Width - 50;
        CreatSubItems();
        ClickBtn.Click += OnClick;
    }

    public virtual void SetSubItemData(GroupSubItemRender subItem, int index) { }

    public virtual void InitState() => subHeight = 0;

    public void SetData(object? data, int idx, int subCount)
    {
        this.data = data;
        this.idx = idx;
        this.subCount = subCount;
    }

    public int GetIndex() => idx;

    public float GetSubHeight() => subHeight;

    public void OnClick()
    {
        bShowSub = !bShowSub;
        TriggerSubItem();
        CallBack?.Invoke(this, false);
    }

    public void TriggerSubItem() => subItemList.ForEach(subItem => subItem.Node.SetActive(bShowSub));

    /// <summary>
    /// Destroys the node; it is not kept for reuse.
    /// </summary>
    public void Recycle()
    {
        subItemList.Clear();
        Node.Destroy();
    }

    void CreatSubItems()
    {
        for (int index = 0; index < subCount; index++)
        {
            var subItem = SceneObjectHelper.CreateUI<GroupSubItemRender>(SubItemPrefabString, SubContentHolder)!;
            SetSubItemData(subItem, index);
            subItemList.Add(subItem);
            subItem.Node.Width = subContentRectT.Width;
            // The sum so far is the next offset: three sub-items of height 40 land at 0, -40 and
            // -80, and subHeight ends at 120.
            subItem.Node.LocalPosition = new(0, -subHeight, 0);
            subHeight += subItem.Node.Height;
        }
        TriggerSubItem();
        // True marks the call after creation, false a tap.
        CallBack?.Invoke(this, true);
    }
}
