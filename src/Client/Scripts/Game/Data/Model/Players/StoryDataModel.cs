/*
 * Records how far the player has come in main, hard and side stories, as the highest episode
 * number reached plus star records, and derives what is seen or current by comparing numbers with
 * the id ranges of the config. A new main result runs from SetEpisodeCompleteStars through
 * Advance, which moves the position with MoveTo and reports the sections and chapters passed. Hard
 * and side stories keep their own marks and send no reports. Since ids are compared and stepped as
 * numbers, they must be integers that follow one another.
 */
namespace Pembra;

/// <summary>The best result in one episode.</summary>
public class EpisodeItemData : BaseData
{
    public int WinStars { get; set; }
}

/// <summary>Progress through main and side stories. An episode with -1 stars is still unplayed.</summary>
public class StoryDataModel
{
    /// <summary>Episodes up to this one are the tutorial's and have no record.</summary>
    public const int FTUE_Last_Episode_ID = 8;
    const int AllStars = 3;

    public int LastEpisodeIdRead { get; set; }
    public Dictionary<string, EpisodeItemData> ItemDatas { get; } = [];
    public int LastHardEpisodeIdRead { get; set; }
    public Dictionary<string, EpisodeItemData> HardItemDatas { get; } = [];
    public int LastSectionIdRead { get; set; }
    /// <summary>The highest finished episode of each side story.</summary>
    public Dictionary<string, int> SubSectionDatas { get; } = [];
    public HashSet<string> GachaIntroDatas { get; } = [];
    /// <summary>The dramas after a lost battle that have played since the game began.</summary>
    public HashSet<string> LossesTalkedOver { get; } = [];

    /// <summary>Empty once the story is finished, null before it has begun.</summary>
    public string? GetLastReadSectionId() => GroupAfter(LastEpisodeIdRead, MainEpisodeConfig.SectionToEpisode);

    public string? GetLastReadChapterId() => GroupAfter(LastSectionIdRead, MainSectionConfig.ChapterToSection);

    public string? GetNextEpisodeId(string id) => Next(id);

    public string? GetNextChapterId(string id) => Next(id);

    public string? GetNextSectionId(string id) => Next(id);

    public bool IsChapterSeen(string chapterId) => Members(chapterId, MainSectionConfig.ChapterToSection).All(IsSectionSeen);

    public bool IsSectionSeen(string sectionId) =>
        Members(sectionId, MainEpisodeConfig.SectionToEpisode).All(id => IsEpisodeSeen(id, false));

    public bool IsHardChapterSeen(string chapterId) =>
        Members(chapterId, MainHardConfig.ChapterToEpisode).All(id => IsEpisodeSeen(id, true));

    public bool IsEpisodeSeen(string episodeId, bool hard) => GetEpisodeCompleteStars(episodeId, hard) >= 0;

    /// <summary>
    /// Asks the highest episode read first, then the tutorial rule, then the record. With 12 as the
    /// last main episode read, episode 13 gives -1, episode 5 gives 1 star without a record, and
    /// episode 10 gives its recorded stars.
    /// </summary>
    public int GetEpisodeCompleteStars(string episodeId, bool hard)
    {
        int number = EpisodeNumber(episodeId);
        if (number > (hard ? LastHardEpisodeIdRead : LastEpisodeIdRead)) return -1;
        if (!hard && number <= FTUE_Last_Episode_ID) return 1;

        return (hard ? HardItemDatas : ItemDatas).GetValueOrDefault(episodeId)?.WinStars ?? -1;
    }

    public void SetEpisodeCompleteStars(string episodeId, int stars, bool hard)
    {
        int number = EpisodeNumber(episodeId);
        var records = hard ? HardItemDatas : ItemDatas;
        if (!records.TryGetValue(episodeId, out var record)) records[episodeId] = record = new() { Id = episodeId };
        // A new record starts at 0 stars, so a negative result is stored as 0, and a worse replay
        // leaves the best result standing.
        record.WinStars = Math.Max(record.WinStars, stars);

        if (hard) LastHardEpisodeIdRead = Math.Max(LastHardEpisodeIdRead, number);
        else if (number > LastEpisodeIdRead) Advance(number);
    }

    /// <summary>Sets the last episode read, and with it the section the player stands in.</summary>
    public void MoveTo(int episode)
    {
        LastEpisodeIdRead = episode;
        // After the last section the answer is empty, and LastSectionIdRead keeps its old value.
        if (GetLastReadSectionId() is { Length: > 0 } section) LastSectionIdRead = int.Parse(section);
    }

    /// <summary>In percent.</summary>
    public int GetSubSectionProgress(string subSectionId)
    {
        if (!MainEpisodeConfig.SubSectionToSubEpisode.TryGetValue(subSectionId, out var range)) return 0;

        var (first, last) = range;
        // Multiplied before the division, which drops the fraction: in a range from 11 to 13 with
        // 12 reached, 2 * 100 / 3 gives 66.
        return SubSectionDatas.TryGetValue(subSectionId, out int reached) ? (reached - first + 1) * 100 / (last - first + 1) : 0;
    }

    public bool IsSubSectionSeen(string subSectionId) =>
        Members(subSectionId, MainEpisodeConfig.SubSectionToSubEpisode).All(IsSubEpisodeSeen);

    public bool IsSubEpisodeSeen(string subEpisodeId) => GetSubEpisodeCompleteStars(subEpisodeId) >= 0;

    public int GetSubEpisodeCompleteStars(string subEpisodeId)
    {
        if (GameConfig.SubEpisodeMap.findById(subEpisodeId) is not { } row) return -1;
        // A side story stores one mark, so its episodes up to that mark count as read, with full
        // stars.
        bool isRead = SubSectionDatas.TryGetValue(row.SecDescId, out int reached) && reached >= int.Parse(row.DescId);
        return isRead ? AllStars : -1;
    }

    /// <summary>Replaying an early episode takes no progress away.</summary>
    public void SetSubEpisodeCompleteStars(string subEpisodeId, int stars)
    {
        // The stars just decide whether the mark may rise; their number isn't kept.
        if (stars >= 0 && GameConfig.SubEpisodeMap.findById(subEpisodeId) is { } row)
            SubSectionDatas[row.SecDescId] = Math.Max(SubSectionDatas.GetValueOrDefault(row.SecDescId), int.Parse(row.DescId));
    }

    public bool IsGachaEpisodeComplete(string dramaId) => GachaIntroDatas.Contains(dramaId);

    /// <summary>
    /// False when the drama was recorded already.
    /// </summary>
    public bool CompleteGachaEpisode(string dramaId) => GachaIntroDatas.Add(dramaId);

    public float GetSectionBattleCompleteRate(string sectionId, out int winStars, out int neededStars)
    {
        var battles = Members(sectionId, MainEpisodeConfig.SectionToEpisode)
            .Where(id => GameConfig.MainEpisodeMap.findById(id)?.Type == "battle").ToList();
        // An unplayed battle answers -1 and must count as 0: results of 3, 1 and unplayed make 4
        // of 9 stars.
        winStars = battles.Sum(id => Math.Max(0, GetEpisodeCompleteStars(id, hard: false)));
        neededStars = battles.Count * AllStars;
        return neededStars == 0 ? 0 : (float)winStars / neededStars;
    }

    void Advance(int episode)
    {
        // Read before MoveTo, which changes the fields both answers come from.
        string? section = GetLastReadSectionId(), chapter = GetLastReadChapterId();
        MoveTo(episode);
        Report(section, GetLastReadSectionId(), StatNotification.SendSectionFinish, StatNotification.SendSectionNew);
        Report(chapter, GetLastReadChapterId(), StatNotification.SendChapterFinish, StatNotification.SendChapterNew);
    }

    static void Report(string? before, string? after, Action<string, int> finished, Action<string, int> entered)
    {
        // Null has no group to report. An empty string means the last group is finished, so its
        // end is reported but no new entry.
        if (after == null || after == before) return;

        if (!string.IsNullOrEmpty(before)) finished(before, Player.Instance.Level);
        if (after != "") entered(after, Player.Instance.Level);
    }

    static int EpisodeNumber(string id) =>
        int.TryParse(id, out int number) ? number : throw new FormatException("Episode Id Must be Integer Format");

    /// <summary>
    /// Doesn't check that the next id exists; GroupAfter does that for its groups.
    /// </summary>
    static string? Next(string id) => int.TryParse(id, out int number) ? $"{number + 1}" : null;

    // The group that holds what comes after this member.
    static string? GroupAfter(int member, RangeIndex groups)
    {
        // With group 1 holding 1 to 8 and group 2 holding 9 to 15, member 8 gives "2", 10 gives
        // "2", 15 gives "" and 0 gives null.
        foreach (var (id, (first, last)) in groups)
        {
            if (member == last) return Next(id) is { } next && groups.ContainsKey(next) ? next : "";
            if (member >= first && member < last) return id;
        }
        return null;
    }

    static IEnumerable<string> Members(string group, RangeIndex groups) => groups.Members(group).Select(id => $"{id}");
}
