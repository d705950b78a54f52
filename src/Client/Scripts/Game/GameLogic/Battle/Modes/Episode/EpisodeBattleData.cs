namespace Pembra;

/// <summary>What the way into an episode's battle asks.</summary>
public interface IEpisodeBattle
{
    string? EpisodeId { get; }
    string? BeforeBattleDramaId { get; }
    bool IsNewBattle();
}

/// <summary>The battle of an episode, with the scenes around it and the stars it has earned before.</summary>
public abstract class EpisodeBattleData : BattleData, IEpisodeBattle
{
    public string? SectionId { get; set; }
    public string? EpisodeId { get; set; }
    public string? BeforeBattleDramaId { get; set; }
    public string? WinBattleDramaId { get; set; }
    public string? LostBattleDramaId { get; set; }
    /// <summary>Negative when it was never won.</summary>
    public int BattleWinStar { get; set; }

    public bool IsNewBattle() => BattleWinStar < 0;

    /// <summary>The opening scene plays only the first time, the closing ones always.</summary>
    public bool CanShowDrama(string? dramaID, bool endBattle) => (IsNewBattle() || endBattle) && !string.IsNullOrEmpty(dramaID);

    protected abstract List<MainBattlesConfig> WaveRows();

    protected static T Create<T>(
        string? sectionId, string? episodeId, string battleId, string? before, string? win, string? lost, int winStars,
        string? bossId = null, int energy = 0)
        where T : EpisodeBattleData, new()
    {
        var data = new T
        {
            SectionId = sectionId,
            EpisodeId = episodeId,
            BattleId = battleId,
            BeforeBattleDramaId = before,
            WinBattleDramaId = win,
            LostBattleDramaId = lost,
            BattleWinStar = winStars,
            BossID = bossId,
            Energy = energy,
        };
        data.SetWaves(data.WaveRows());
        return data;
    }

    protected static T Create<T>(MainEpisodeConfig row, int winStars) where T : EpisodeBattleData, new() =>
        Create<T>(row.SecDescId, row.DescId, row.BattleId, row.DramaId, row.WinDramaId, row.LostDramaId, winStars, row.MonsterBossID, row.Energy);

    protected static T Create<T>(MainHardConfig row, int winStars) where T : EpisodeBattleData, new() =>
        Create<T>(null, row.DescId, row.BattleId, row.DramaId, row.WinDramaId, row.LostDramaId, winStars, row.MonsterBossID, row.Energy);
}
