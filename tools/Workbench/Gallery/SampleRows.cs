namespace Pembra.Bench;

/// <summary>Fills the list or pager on its object with numbered rows.</summary>
public class SampleRows : Component
{
    public int Count = 10;

    protected override void Created()
    {
        Node.Get<BaseList>()?.setDataProvider(Numbered(Count));
        Node.Get<SnapScroll>()?.setDataProvider(Numbered(Count));
    }

    public static List<object> Numbered(int count, int first = 0) => [.. Enumerable.Range(first, count).Select(number => $"No. {number}")];
}
