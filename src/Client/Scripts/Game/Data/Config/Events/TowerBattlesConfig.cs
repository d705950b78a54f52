namespace Pembra;

/// <summary>One wave of a tower battle; it has the columns of a raid wave.</summary>
public class TowerBattlesConfig : RaidBattlesConfig;
