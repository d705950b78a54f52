namespace Pembra;

/// <summary>Stand-in until the tutorial is built: no starter is being chosen.</summary>
public class MonsterSelectManager : SceneSingleton<MonsterSelectManager>;
