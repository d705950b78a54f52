/*
 * Condenses the configuration and the player's progress into the few values that banners and
 * trails display. Each factory counts the steps of its kind and those done, and finds a scenery
 * and a boss; a chapter is put together from the stretches of its sections. The values are
 * computed once when it is built, so progress made later needs a new stretch.
 */
namespace Pembra;

/// <summary>A chapter, section or side story at a glance: where it plays, who waits at its end, how far the player has come.</summary>
public sealed class StoryStretch
{
    /// <summary>Its episodes only retell the tutorial, and earn no stars.</summary>
    public const string TutorialSectionId = "1";

    const int StarsPerBattle = 3;

    public string Scenery { get; private init; } = "1";
    public string BossId { get; private init; } = "";

    /// <summary>Whose story it is; none for the player's own.</summary>
    public string? HeroId { get; private init; }

    /// <summary>The sections of a chapter, else the episodes.</summary>
    public int Steps { get; private init; }
    public int StepsDone { get; private init; }
    public int Stars { get; private init; }
    /// <summary>
    /// Stays 0 where no stars are counted, as for side stories and the tutorial section; StoryMarks
    /// then hides the star text.
    /// </summary>
    public int StarsNeeded { get; private init; }

    /// <summary>The party's camp in its picture. Bright trees stand in meadows and woods, not on a beach, on a carpet or at night.</summary>
    public string CampPath => Scenery switch
    {
        "1" or "2" or "11" or "18" or "19" or "20" => "Textures/Drama/camp",
        "3" or "5" or "13" or "15" or "17" or "21" or "30" => "Textures/Drama/camp-night",
        _ => "Textures/Drama/camp-bare",
    };

    /// <summary>
    /// A stretch without steps counts as finished, since 0 equals 0, and so gets no mark for
    /// something new.
    /// </summary>
    public bool IsFinished => StepsDone == Steps;
    public string BannerPath => $"Textures/Drama/pve_bg_{Scenery}_s";

    static StoryDataModel Progress => Player.Instance.StoryData;

    /// <summary>
    /// Steps here are whole sections: a chapter of five with two finished stands at 2 of 5, however
    /// many episodes are done in the third. The boss is that of the last section that has one. A
    /// chapter with TotalBattles 12 needs 3 * 12 = 36 stars; at 0 the needs of its sections are
    /// added up instead.
    /// </summary>
    public static StoryStretch Of(MainChapterConfig chapter)
    {
        var sections = GameConfig.GetSectionConfigsByChapterId(chapter.DescId).ConvertAll(Of);
        return new()
        {
            Scenery = chapter.Background,
            BossId = sections.FindLast(section => section.BossId != "")?.BossId ?? "",
            Steps = sections.Count,
            StepsDone = sections.Count(section => section.IsFinished),
            Stars = sections.Sum(section => section.Stars),
            StarsNeeded = chapter.TotalBattles > 0 ? StarsPerBattle * chapter.TotalBattles : sections.Sum(section => section.StarsNeeded),
        };
    }

    public static StoryStretch Of(MainSectionConfig section)
    {
        var episodes = GameConfig.GetEpisodeConfigsBySectionId(section.DescId);
        int stars = 0, needed = 0;
        // Skipped for the tutorial section, which leaves both numbers at 0.
        if (section.DescId != TutorialSectionId) Progress.GetSectionBattleCompleteRate(section.DescId, out stars, out needed);
        return new()
        {
            Scenery = section.Bg != "" ? section.Bg : GameConfig.MainChapterMap.findById(section.ChapDescId)!.Background,
            BossId = LastBoss(episodes),
            Steps = episodes.Count,
            StepsDone = episodes.Count(episode => Progress.IsEpisodeSeen(episode.DescId, hard: false)),
            Stars = stars,
            StarsNeeded = needed,
        };
    }

    public static StoryStretch Of(SubSectionConfig story)
    {
        var episodes = GameConfig.GetSubEpisodeConfigsBySubSectionId(story.DescId);
        // A side story has no background of its own, so the first battle wave that names one lends
        // it, with "1" as the fallback.
        var waves = episodes.SelectMany(episode => GameConfig.GetSubBattleConfigs(episode.BattleId));
        return new()
        {
            Scenery = waves.FirstOrDefault(wave => wave.Bgi != "")?.Bgi ?? "1",
            BossId = LastBoss(episodes),
            HeroId = story.MonsterDescId,
            Steps = episodes.Count,
            StepsDone = episodes.Count(episode => Progress.IsSubEpisodeSeen(episode.DescId)),
        };
    }

    public static StoryStretch OfTower(MainChapterConfig chapter)
    {
        var episodes = GameConfig.GetTowerEpisodeConfigsByChapterId(chapter.DescId);
        // The tower keeps its own progress, apart from the story data used by the other factories.
        var climb = TowerEventManager.Instance.StoryData;
        climb.GetChapterBattleCompleteRate(chapter.DescId, out int stars, out int needed);
        return new()
        {
            Scenery = chapter.Background,
            BossId = LastBoss(episodes),
            Steps = episodes.Count,
            StepsDone = episodes.Count(episode => climb.IsEpisodeSeen(episode.DescId)),
            Stars = stars,
            StarsNeeded = needed,
        };
    }

    /// <summary>
    /// Searches from the end, so closing episodes without a boss do not hide an earlier one; with
    /// no boss at all the result is empty.
    /// </summary>
    static string LastBoss(List<MainEpisodeConfig> episodes) =>
        episodes.FindLast(episode => episode.MonsterBossID != "")?.MonsterBossID ?? "";
}
