namespace Pembra;

/// <summary>The player's standing in a tower, and what they have traded there.</summary>
public class TowerStateModel : EventStateModel
{
    /// <summary>By trade id.</summary>
    public Dictionary<string, int> TowerTradeTimes { get; init; } = [];
}
