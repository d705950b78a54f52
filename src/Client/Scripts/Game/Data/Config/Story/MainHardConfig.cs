/*
 * Holds nightmare episodes, whose boss text has the same form as that of the ordinary episodes and
 * goes through the same parser. postLoad does two jobs: it fills the boss id and level, and it
 * enters the row in the chapter index that GameConfig.Tables shares. A chapter lookup therefore
 * knows a row only after that row's postLoad has run.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>A nightmare episode. No configuration file carries these, so the nightmare list is empty.</summary>
public class MainHardConfig : Discriptive, IExtensisbleConfig
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("dramaId")] public string DramaId { get; set; } = "";
    [JsonPropertyName("battleId")] public string BattleId { get; set; } = "";
    [JsonPropertyName("bossId")] public string BossId { get; set; } = "";
    [JsonPropertyName("type")] public string Type { get; set; } = "";
    [JsonPropertyName("rewardF")] public string RewardF { get; set; } = "";
    [JsonPropertyName("lostDramaId")] public string LostDramaId { get; set; } = "";
    [JsonPropertyName("chaDescId")] public string ChaDescId { get; set; } = "";
    [JsonPropertyName("winDramaId")] public string WinDramaId { get; set; } = "";
    [JsonPropertyName("rewardR")] public string RewardR { get; set; } = "";
    [JsonPropertyName("energy")] public int Energy { get; set; }
    [JsonPropertyName("ver")] public string Ver { get; set; } = "";

    [JsonIgnore] public string MonsterBossID { get; private set; } = "";
    [JsonIgnore] public int MonsterBosslevel { get; private set; } = 1;

    public static RangeIndex ChapterToEpisode => GameConfig.Tables.ChapterToHardEpisode;

    public void postLoad()
    {
        MainEpisodeConfig.ParseMonsterBoss(BossId, out string id, out int level);
        MonsterBossID = id;
        MonsterBosslevel = level;
        // GameConfig.Tables must already offer its index here. Running postLoad twice on one row
        // would add the same pair twice.
        ChapterToEpisode.Add(ChaDescId, DescId);
    }
}
