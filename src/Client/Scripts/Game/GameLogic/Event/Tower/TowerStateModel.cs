namespace Pembra;

/// <summary>Stand-in until the tower is built: it knows only what every event does.</summary>
public class TowerStateModel : EventStateModel;
