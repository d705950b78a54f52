namespace Pembra;

/// <summary>Stand-in until duels are built: who the opponent is.</summary>
public record PVPEnemyInfo(string Id, string Name, int Level);
