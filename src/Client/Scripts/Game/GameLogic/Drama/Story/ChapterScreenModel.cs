namespace Pembra;

/// <summary>What a chapter or a side story is opened with, and how the battle just fought there ended.</summary>
public class ChapterScreenModel
{
    public string? chapterDescId;
    /// <summary>Its episodes are shown at once.</summary>
    public string? sectionDescId;
    public string? episodeDescId;
    public bool isNewEpisode;
    public bool episodeWinFirstTime;
    public FirstTimeRewardModel? FirstTimeReward;
    /// <summary>-1 for a lost battle.</summary>
    public int WinStars;
    public RaidStateModel? RaidState;
}
