namespace Pembra;

/// <summary>A raid boss as the start answer describes it.</summary>
public class BossData
{
    public string? secrectKey;
    public int currentHP;
    public int comboKill;
}

/// <summary>One attack on a raid boss.</summary>
public class RaidBossBattleData : EventBattleData
{
    public BossData? Boss { get; set; }
    public int TeamNo { get; set; }
    public required RaidBossConfig Config { get; set; }
    public bool IsGuildShareBoss { get; set; }
    /// <summary>1 for a triple attack, else -1.</summary>
    public SafeInt IsMultiAtk { get; set; } = -1;
    public string? BossOwnerID { get; set; }
    public string? BossServerID { get; set; }
    public float BossScale { get; set; }
    public SafeFloat TimeAbility { get; set; }

    public static RaidBossBattleData? Create(int level, string bossID)
    {
        if (GameConfig.GetRaidBossConfig($"{level}") is not { } row) return null;

        var data = new RaidBossBattleData { Config = row, BossID = bossID, BossLevel = level };
        if (GameConfig.GetMonster(bossID) is { } boss) data.BossType = (MonsterAttribute)boss.Attr;
        data.SetWaves(GameConfig.GetRaidBattleConfigs(row.BattleId));
        data.SeatBoss(bossID);
        return data;
    }

    public override bool IsNewBattle() => Boss?.currentHP == Config.Hp;

    public override bool CanUseRaceOver() => false;

    // All raids share their waves, so the place that the last one marks goes to the boss of the day.
    void SeatBoss(string bossID)
    {
        var wave = BattleWaves[^1];
        wave.EnemiesData.Find(enemy => enemy.IsBoss)?.Id = bossID;
        wave.ParseEnemiesRefData();
        foreach (var enemy in BattleWaves.SelectMany(each => each.EnemiesData)) enemy.IsBoss = false; // its size and HP are its own
    }
}
