namespace Pembra;

/// <summary>Where a challenge was made, and so where its battle leads back to.</summary>
public enum PVPFrom { Friend, Guild, TowerEventRank, RaidEventRank, PlayerRecord, Default }

/// <summary>The opponent of a duel.</summary>
public record PVPEnemyInfo(string Id, string Name, int Level, PVPFrom PvpFrom = PVPFrom.Default);
