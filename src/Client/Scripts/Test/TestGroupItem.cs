namespace Pembra;

/// <summary>A group of <see cref="TestDynamicScroll"/>.</summary>
public class TestGroupItem : GroupItemRender
{
    protected override void Started()
    {
        SubItemPrefabString = "UI/Test/TestGroupSubItem";
        base.Started();
    }
}
