/*
 * Turns a wave's table row into a list of enemies, and drop data into rewards for each of them.
 * Create parses the row through EnemiesOf and ParseWaveMonsters, then counts the enemies of each
 * id. ParseDropPreviewData needs that finished list: it gives each enemy a key and files the
 * rewards under it, and HasMonsterDropRewards looks them up by the same key. A wave from
 * CreateWorldBossWave has no row, so its typed config getters return null.
 */
using System.Globalization;

namespace Pembra;

/// <summary>One enemy of a wave.</summary>
public class BattleMonsterData
{
    public string Id { get; set; } = "";
    public int MonsterLevel { get; set; }
    /// <summary>At 0 or less the enemy never casts.</summary>
    public int SkillLevel { get; set; }
    public bool IsBoss { get; set; }
    /// <summary>By how much a boss is larger: 0.5 is half as large again.</summary>
    public float BossScale { get; set; }
    /// <summary>
    /// Written by ParseWaveMonsters for the boss alone, as 1 when the row gives no factor; other
    /// enemies keep 0.
    /// </summary>
    public float HPScale { get; set; }
    /// <summary>Wave id, place and monster id, joined by "_".</summary>
    public string EnemyMonsterKey { get; set; } = "";
}

/// <summary>One wave of enemies, read from its table row, and what each of them may drop.</summary>
public class WaveData
{
    public record MonsterRewardData(List<BattleReward>? killedRewards, List<BattleReward>? skillKilledRewards);

    public string waveID = "";
    public IWaveConfig? config;
    /// <summary>The boosts of an endless run's enemies, in percent.</summary>
    public float HPEndless, NormAtkEndless, SkillEndless, ShieldEndless;

    public List<BattleMonsterData> EnemiesData { get; set; } = [];
    public Dictionary<string, MonsterRewardData>? PreviewDropRewards { get; set; }
    /// <summary>How many enemies there are of each kind.</summary>
    public Dictionary<string, int> EnemiesRefCoutData { get; set; } = [];

    public static WaveData Create(IWaveConfig row)
    {
        var wave = new WaveData { config = row, waveID = row.DescId, EnemiesData = EnemiesOf(row) };
        wave.ParseEnemiesRefData();
        return wave;
    }

    public static WaveData CreateWorldBossWave(string bossID, int level) =>
        new() { waveID = "1", EnemiesData = [new() { Id = bossID, MonsterLevel = level, SkillLevel = 1, IsBoss = true }] };

    public static List<BattleMonsterData> EnemiesOf(IWaveConfig row)
    {
        try
        {
            return ParseWaveMonsters(row.Monsters, row.BossIndex);
        }
        catch (FormatException error)
        {
            throw new FormatException($"Wave {row.DescId}: {error.Message}", error);
        }
    }

    /// <param name="monsterData">"[id,level,skill level];…"</param>
    /// <param name="bossData">"place from 1,scale,HP factor"</param>
    public static List<BattleMonsterData> ParseWaveMonsters(string? monsterData, string? bossData)
    {
        List<BattleMonsterData> enemies = [.. (monsterData ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries).Select(ParseEnemy)];
        // Null, empty text or a single value names no boss, so the list goes back unmarked.
        if (bossData?.Split(',') is not [var place, var scale, .. var rest]) return enemies;

        // "2,1.5,3" marks the second enemy with BossScale 0.5 and HPScale 3, while "2,1.5" gives
        // HPScale 1.
        float bossScale = Number(scale) - 1;
        float hpScale = rest.Length > 0 ? Number(rest[0]) : 1;
        // A place outside the list, 0 included, marks nobody.
        if (enemies.ElementAtOrDefault(int.Parse(place) - 1) is { } boss)
        {
            boss.IsBoss = true;
            boss.BossScale = bossScale;
            boss.HPScale = hpScale;
        }
        return enemies;

        static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
    }

    /// <summary>By reward id; of two with one id the first counts.</summary>
    public static Dictionary<string, IRewardlet> ParseWaveRewards(string waveRewards) =>
        waveRewards.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(RewardletParser.Parse).DistinctBy(reward => reward.DescId).ToDictionary(reward => reward.DescId);

    /// <summary>
    /// The counts are a snapshot, so this has to run again when EnemiesData changes. Enemies 13, 13
    /// and 20 give 2 for 13 and 1 for 20.
    /// </summary>
    public void ParseEnemiesRefData() => EnemiesRefCoutData = EnemiesData.CountBy(enemy => enemy.Id).ToDictionary();

    public MainBattlesConfig? GetPveConfig() => config as MainBattlesConfig;

    public MainBattlesConfig? GetSubConfig() => GetPveConfig();

    /// <summary>
    /// Tower rows are turned away first, so no row answers to both this and GetTowerConfig.
    /// </summary>
    public RaidBattlesConfig? GetRaidConfig() => config is TowerBattlesConfig ? null : config as RaidBattlesConfig;

    public TowerBattlesConfig? GetTowerConfig() => config as TowerBattlesConfig;

    public string GetBattleBG() => config is { Bgi: not "" } ? config.Bgi : "1";

    /// <param name="drops">By the enemy's place, counted from 1.</param>
    public void ParseDropPreviewData(Dictionary<string, Rpc.DropRewards>? drops)
    {
        PreviewDropRewards = [];
        foreach (var (index, enemy) in EnemiesData.Index())
        {
            // The place keeps enemies of one id apart: two of monster 13 in wave 12 get 12_1_13
            // and 12_2_13. The key is set even when there are no drops.
            enemy.EnemyMonsterKey = $"{waveID}_{index + 1}_{enemy.Id}";
            ParseDropRewards(drops, $"{index + 1}", enemy.EnemyMonsterKey);
        }
    }

    public bool HasMonsterDropRewards(string? key, bool isSkillKill, out List<BattleReward>? list)
    {
        var drops = PreviewDropRewards?.GetValueOrDefault(key ?? "");
        // Normal drops win even on a skill kill; the special ones count only when the normal list
        // is null. An empty list is not null and still gives true.
        list = drops?.killedRewards ?? (isSkillKill ? drops?.skillKilledRewards : null);
        return list != null;
    }

    static BattleMonsterData ParseEnemy(string text)
    {
        // Values after the third are ignored, while fewer than three refuse the text.
        if (text.Trim('[', ']').Split(',') is not [var id, var level, var skillLevel, ..])
            throw new FormatException($"expected an enemy such as [13,30,2], found \"{text}\"");

        return new() { Id = id, MonsterLevel = Level(level), SkillLevel = Level(skillLevel) };

        // An unreadable level counts as 1, but a written 0 stays 0, which as a skill level means
        // no casting.
        static int Level(string text) => int.TryParse(text, out int number) ? number : 1;
    }

    static List<BattleReward>? ParseBattleRewards(string? texts, int multiDrop)
    {
        // Null and not an empty list, because HasMonsterDropRewards moves on to the skill drops
        // only on null.
        if (string.IsNullOrEmpty(texts)) return null;

        var rewards = BattleReward.ParseList(texts);
        foreach (var reward in rewards) reward.multiDrop = multiDrop;
        return rewards;
    }

    void ParseDropRewards(Dictionary<string, Rpc.DropRewards>? drops, string place, string key)
    {
        if (drops?.GetValueOrDefault(place) is { } drop)
            PreviewDropRewards?.TryAdd(key,
                new(ParseBattleRewards(drop.Normal, drop.Multiple), ParseBattleRewards(drop.Special, drop.Multiple)));
    }
}
