namespace Pembra;

/// <summary>A model that is known by an id.</summary>
public class BaseData
{
    public string Id { get; set; } = "";
}
