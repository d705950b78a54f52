/*
 * Keeps the highest episode passed, the stars by episode id and the dramas watched for one tower.
 * The server's TowerBaseInfo fills it once, and SetEpisodeCompleteStars raises it from then on.
 * Questions about a chapter are answered through the episode ranges in Chapters, so ids are
 * numbers written as text.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Progress through one tower. An episode with -1 stars is still unplayed, as is every one above the highest reached.</summary>
public class TowerStoryDataModel
{
    const int AllStars = 3;

    public TowerStoryDataModel() { }

    public TowerStoryDataModel(TowerBaseInfo info)
    {
        EventId = info.EventId;
        DramaIdRead = [.. info.WatchedDrama ?? []];
        LastEpisodeIdRead = info.HighestEpisodePassed;
        // The stars come as a plain list that starts at the offset: with an offset of 1, index 2
        // is episode "3".
        foreach (var (index, stars) in (info.Episodes ?? []).Index()) ItemDatas[$"{info.EpisodesOffset + index}"] = new() { WinStars = stars };
    }

    public string? EventId { get; }
    public HashSet<string> DramaIdRead { get; } = [];
    public int LastEpisodeIdRead { get; private set; }
    public Dictionary<string, EpisodeItemData> ItemDatas { get; } = [];

    static RangeIndex Chapters => MainEpisodeConfig.ChapterToEpisode;

    public static int GetMaxEpisode() => Chapters.Values.Select(range => range.High).DefaultIfEmpty(-1).Max();

    public static string? GetNextEpisodeId(string episodeId) => int.TryParse(episodeId, out int id) ? $"{id + 1}" : null;

    /// <summary>
    /// Counts up by one as for episodes and doesn't check that such a chapter exists;
    /// GetLastReadChapterId does that for itself.
    /// </summary>
    public static string? GetNextChapterId(string chapterId) => GetNextEpisodeId(chapterId);

    public int GetEpisodeCompleteStars(string episodeId) =>
        Number(episodeId) <= LastEpisodeIdRead && ItemDatas.TryGetValue(episodeId, out var episode) ? episode.WinStars : -1;

    public bool IsEpisodeSeen(string episodeId) => GetEpisodeCompleteStars(episodeId) >= 0;

    /// <summary>Stars only ever rise.</summary>
    public void SetEpisodeCompleteStars(string episodeId, int stars)
    {
        // Without this a new floor would still read as -1, since GetEpisodeCompleteStars ignores
        // stars above the highest passed.
        LastEpisodeIdRead = Math.Max(LastEpisodeIdRead, Number(episodeId));
        ItemDatas.TryAdd(episodeId, new() { Id = episodeId });
        ItemDatas[episodeId].WinStars = Math.Max(ItemDatas[episodeId].WinStars, stars);
    }

    /// <summary>
    /// A chapter id without members counts as seen, since All is true of nothing. CanTrade rests on
    /// this.
    /// </summary>
    public bool IsChapterSeen(string chapterId) => Chapters.Members(chapterId).All(id => IsEpisodeSeen($"{id}"));

    /// <summary>A trade that names no chapter is always open.</summary>
    public bool CanTrade(string chapterId) => IsChapterSeen(chapterId);

    public float GetChapterBattleCompleteRate(string chapterId, out int winStars, out int neededStars)
    {
        var battles = GameConfig.GetTowerEpisodeConfigsByChapterId(chapterId).FindAll(episode => episode.Type == "battle");
        // An unplayed battle's -1 counts as 0. With one battle at 2 stars and one unplayed, the
        // rate is 2 / 6, about 0.33.
        winStars = battles.Sum(battle => Math.Max(0, GetEpisodeCompleteStars(battle.DescId)));
        neededStars = battles.Count * AllStars;
        return neededStars > 0 ? (float)winStars / neededStars : 0;
    }

    public bool IsAllStarChapterBattleComplete(string chapterId)
    {
        GetChapterBattleCompleteRate(chapterId, out int won, out int needed);
        // Compares the counts and not the rate, so a chapter without battles is complete with 0 of
        // 0 although its rate is 0.
        return won == needed;
    }

    /// <summary>The chapter that the player is in: none before the first episode, empty after the last.</summary>
    public string? GetLastReadChapterId()
    {
        foreach (var (chapterId, (first, last)) in Chapters)
        {
            if (first <= LastEpisodeIdRead && LastEpisodeIdRead < last) return chapterId;
            // With chapters of 1 to 5 and 6 to 10, passing 5 gives the second chapter, 7 gives it
            // too, and 10 gives the empty text.
            if (LastEpisodeIdRead == last) return GetNextChapterId(chapterId) is { } next && Chapters.ContainsKey(next) ? next : "";
        }
        return null;
    }

    static int Number(string episodeId) =>
        int.TryParse(episodeId, out int id) ? id : throw new FormatException("Episode Id Must be Integer Format");
}
