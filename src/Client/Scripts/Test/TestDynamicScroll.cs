namespace Pembra;

/// <summary>Three groups of three lines, to try the grouped list with.</summary>
public class TestDynamicScroll : GroupView
{
    public override void CreateChildren()
    {
        count = 3;
        base.CreateChildren();
    }

    public override void SetItemData(GroupItemRender item, int index) => item.SetData("test data", index, 3);
}
