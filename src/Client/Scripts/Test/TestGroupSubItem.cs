namespace Pembra;

/// <summary>A line of a <see cref="TestGroupItem"/>.</summary>
public class TestGroupSubItem : GroupSubItemRender;
