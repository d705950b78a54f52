/*
 * Holds the rows of story, side story and tower episodes, and finds the group that an episode
 * belongs to. Once a row's properties are filled, postLoad splits its boss text into a monster id
 * and a level, so both keep their defaults until that call. The static lookups work from an
 * episode id instead: they read the range indexes in GameConfig.Tables, so what they find depends
 * on those indexes being filled first. ParseMonsterBoss keeps no state and also serves the
 * nightmare episodes.
 */
using System.Globalization;
using System.Text.Json.Serialization;

namespace Pembra;

public enum EpisodeType { Battle, Drama }

/// <summary>A battle or a drama of the story, of a side story or of the tower.</summary>
public class MainEpisodeConfig : Discriptive, IExtensisbleConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("secDescId")] public string SecDescId { get; set; } = "";
    [JsonPropertyName("cdi")] public string ChaDescId { get; set; } = ""; // groups tower episodes
    [JsonPropertyName("type")] public string Type { get; set; } = ""; // "battle" or "drama"
    [JsonPropertyName("eg")] public int Energy { get; set; }
    [JsonPropertyName("bid")] public string BattleId { get; set; } = "";
    [JsonPropertyName("boss")] public string BossId { get; set; } = ""; // [id,level]
    [JsonPropertyName("did")] public string DramaId { get; set; } = ""; // before the battle
    [JsonPropertyName("wdid")] public string WinDramaId { get; set; } = "";
    [JsonPropertyName("ldi")] public string LostDramaId { get; set; } = "";
    [JsonPropertyName("rf")] public string RewardF { get; set; } = ""; // for the first clear
    [JsonPropertyName("ep")] public int EventPts { get; set; }
    [JsonPropertyName("exp")] public int Exp { get; set; }
    [JsonPropertyName("coin")] public int Coin { get; set; }
    [JsonPropertyName("nameJp")] public string NameJp { get; set; } = "";

    [JsonIgnore] public string MonsterBossID { get; private set; } = "";
    [JsonIgnore] public int MonsterBosslevel { get; private set; } = 1;

    public static RangeIndex SectionToEpisode => GameConfig.Tables.SectionToEpisode;
    public static RangeIndex SubSectionToSubEpisode => GameConfig.Tables.SubSectionToSubEpisode;
    public static RangeIndex ChapterToEpisode => GameConfig.Tables.TowerChapterToEpisode;
    public static string TowerFinalChapterId => ChapterToEpisode.FinalGroup;

    public void postLoad()
    {
        ParseMonsterBoss(BossId, out string id, out int level);
        MonsterBossID = id;
        MonsterBosslevel = level;
    }

    public static string GetSectionId(int episodeId) => SectionToEpisode.GroupOf(episodeId);
    public static string GetSubSectionId(int episodeId) => SubSectionToSubEpisode.GroupOf(episodeId);
    public static string GetTowerChapterId(int episodeId) => ChapterToEpisode.GroupOf(episodeId);

    /// <summary>Takes "[16,30]" apart. Anything but two pieces means no boss.</summary>
    public static void ParseMonsterBoss(string? text, out string id, out int level)
    {
        // Both outputs are set before the shape is tested, so the early return below leaves an
        // empty id and level 1.
        id = "";
        level = 1;
        // A null text makes the whole chain null, which fails the pattern just as a wrong count
        // does: "[16]" gives one piece, "[1,2,3]" gives three, and both keep the defaults.
        if (text?.Trim('[', ']').Split(',') is not [var monster, var number]) return;
        id = monster;
        // A second piece that is no integer gives level 0, not 1, and the id is still kept:
        // "[16,x]" yields "16" and 0.
        level = int.TryParse(number, CultureInfo.InvariantCulture, out int parsed) ? parsed : 0;
    }
}
