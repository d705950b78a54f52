/*
 * Holds what one attack needs, filled in two stages: Create picks the table row and the single
 * wave, and WorldBossBattleKind adds the HP and the key from the start answer. Until then
 * CurrentBossHP is 0.
 */
namespace Pembra;

/// <summary>One attack on the world boss.</summary>
public class WorldBossBattleData : BattleData
{
    public required WbLvConfig Config { get; set; }
    public long CurrentBossHP { get; set; }
    /// <summary>May be above the highest level that the table knows.</summary>
    public int ServerBossLevel { get; set; }
    public string? SecKey { get; set; }
    public int OldPlayerRank { get; set; }

    public static WorldBossBattleData? Create(int serverLevel, string bossID)
    {
        // A server level of 120 with a table maximum of 100 gives 100. A boss without a maximum
        // gets 0 as its limit.
        int level = Math.Min(serverLevel, WbLvConfig.BossMaxLevel.GetValueOrDefault(bossID));
        if (GetBossConfig(bossID, level) is not { } row) return null;

        var data = new WorldBossBattleData { Config = row, BossID = bossID, BossLevel = level, ServerBossLevel = serverLevel };
        data.SetWaves([WaveData.CreateWorldBossWave(GetBossAssetID(bossID), level)], GameConst.WorldBossBattleTime);
        return data;
    }

    public override bool CanUseRaceOver() => false;

    /// <summary>
    /// "12" becomes "90012"; text that is no integer throws.
    /// </summary>
    public static string GetBossAssetID(string bossdid) => $"{int.Parse(bossdid) + 90000}";

    public static WbLvConfig? GetBossConfig(string bossID, int level) =>
        GameConfig.WbLvMap.allValue.FirstOrDefault(row => row.BossId == bossID && row.BossLv == level);
}
