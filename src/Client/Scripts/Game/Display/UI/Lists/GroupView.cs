/*
 * Creates one item per group, lets SetItemData fill it, and stacks the items from the top down.
 * Sub-item heights are known only after a group has started, so each group calls ResetPosition
 * then and after each tap, and the whole stack is measured again.
 */
namespace Pembra;

/// <summary>A short list of groups that fold open. Unlike a table it keeps all its items.</summary>
public class GroupView : BaseView
{
    public Template ItemPrefab = null!;
    public SceneObject ContentHolder = null!;
    public float ImageHeight;       // room above the first group
    public int count;

    protected readonly List<GroupItemRender> itemList = [];

    protected SceneObject contentRectT => ContentHolder;

    public override void Init() => FitWidth();

    public override void CreateChildren()
    {
        FitWidth();
        for (int index = 0; index < count; index++)
        {
            var item = SceneObjectHelper.CreateUI<GroupItemRender>(ItemPrefab, ContentHolder, default)!;
            SetItemData(item, index);
            item.InitState();
            // Set before the item creates its sub-items, so that its first report arrives.
            item.CallBack = ResetPosition;
            item.Node.Width = contentRectT.Width;
            itemList.Add(item);
        }
        StackItems();
    }

    public virtual void SetItemData(GroupItemRender item, int index) { }

    public virtual void ResetPosition(GroupItemRender item, bool bInit) => StackItems();

    /// <summary>
    /// Destroys the old items before the list forgets them, then builds as many as count says now.
    /// </summary>
    public virtual void Reset()
    {
        itemList.ForEach(item => item.Recycle());
        itemList.Clear();
        CreateChildren();
    }

    void FitWidth() => contentRectT.Width = Node.Width - 10;

    /// <summary>
    /// With ImageHeight 20, a closed group of 50 and an open one of 50 plus 120, the content is 240
    /// high and the groups sit at -20 and -70.
    /// </summary>
    void StackItems()
    {
        contentRectT.Height = ImageHeight + itemList.Sum(RoomOf);
        float y = -ImageHeight;
        foreach (var item in itemList)
        {
            item.Node.LocalPosition = new(0, y, 0);
            y -= RoomOf(item);
        }
    }

    static float RoomOf(GroupItemRender item) => item.Node.Height + (item.bShowSub ? item.GetSubHeight() : 0);
}
