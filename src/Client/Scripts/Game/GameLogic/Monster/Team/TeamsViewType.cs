/*
 * Holds one shared BattleKind for each battle type listed here, created once and handed out again
 * at each use.
 */
namespace Pembra;

/// <summary>The kinds of battle that a team is chosen for.</summary>
public static class TeamsViewType
{
    /// <summary>
    /// Team pages and the member picker's model fall back on this kind when none is given.
    /// </summary>
    public static BattleKind PVE { get; } = BattleKind.Of(BattleType.PVE);
    public static BattleKind Sub { get; } = BattleKind.Of(BattleType.SUB);
    public static BattleKind Raid { get; } = BattleKind.Of(BattleType.RAID);
    public static BattleKind Tower { get; } = BattleKind.Of(BattleType.TOWER);
    public static BattleKind Routine { get; } = BattleKind.Of(BattleType.ROUTINE);
    public static BattleKind World_Boss { get; } = BattleKind.Of(BattleType.WorldBoss);
    public static BattleKind Endless { get; } = BattleKind.Of(BattleType.ENDLESS);
}
