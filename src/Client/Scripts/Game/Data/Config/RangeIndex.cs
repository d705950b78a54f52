namespace Pembra;

/// <summary>The lowest and highest member id of each group: the sections of a chapter, the episodes of a section.</summary>
public sealed class RangeIndex : Dictionary<string, (int Low, int High)>
{
    /// <summary>The highest group id; "0" while there is none.</summary>
    public string FinalGroup { get; private set; } = "0";

    public void Add(string group, string memberId)
    {
        int member = ConfigNumber.Parse(memberId);
        var (low, high) = TryGetValue(group, out var range) ? range : (member, member);
        this[group] = (Math.Min(low, member), Math.Max(high, member));
        if (GameUtils.stringIntCompare(group, FinalGroup) > 0) FinalGroup = group;
    }

    /// <summary>The first group whose range holds the member; "1" when none does.</summary>
    public string GroupOf(int member)
    {
        foreach (var (group, range) in this)
            if (range.Low <= member && member <= range.High) return group;
        return "1";
    }

    /// <summary>Every number of the group's range, ascending.</summary>
    public IEnumerable<int> Members(string group) =>
        TryGetValue(group, out var range) ? Enumerable.Range(range.Low, range.High - range.Low + 1) : [];

    public List<T> Rows<T>(string group, ConfigMap<T> table) where T : class, Discriptive =>
        [.. Members(group).Select(id => table.findById($"{id}")).OfType<T>()];
}
