namespace Stage;

/// <summary>An object of a template after its parts, styles and parameters have been written out.</summary>
sealed class Draft(string name, Draft? parent)
{
    public string Name { get; set; } = name;
    public Draft? Parent => parent;
    public List<Draft> Children { get; } = [];
    public List<ComponentDraft> Components { get; } = [];
    public List<Setting> Placement { get; } = [];
    public int Index { get; set; }
    public Draft Root => parent?.Root ?? this;

    /// <summary>All below this one, the nearest first.</summary>
    public List<Draft> Below()
    {
        var found = new List<Draft>(Children);
        for (int i = 0; i < found.Count; i++) found.AddRange(found[i].Children);
        return found;
    }

    /// <summary>What "A/B" may mean: each name lies at any depth below the last; "." is this one, ".." its parent.</summary>
    public IEnumerable<Draft> Follow(string path) => path.Split('/').Aggregate<string, IEnumerable<Draft>>([this], Step);

    static IEnumerable<Draft> Step(IEnumerable<Draft> from, string step) => step switch
    {
        "." => from,
        ".." => from.Select(draft => draft.Parent).OfType<Draft>(),
        _ => from.SelectMany(draft => draft.Below()).Where(draft => draft.IsCalled(step)),
    };

    bool IsCalled(string pattern) => pattern.EndsWith('*')
        ? Name.StartsWith(pattern[..^1], StringComparison.OrdinalIgnoreCase)
        : Name.Equals(pattern, StringComparison.OrdinalIgnoreCase);
}

sealed class ComponentDraft(Type type, Draft owner, string place)
{
    public Type Type { get; set; } = type;
    public Draft Owner => owner;
    public string Place { get; set; } = place;
    public List<Setting> Settings { get; } = [];
    public List<Markup> Data { get; } = [];
    public int Index { get; set; }
}
