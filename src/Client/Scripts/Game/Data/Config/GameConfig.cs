using System.Text;

namespace Pembra;

/// <summary>Owns the configuration tables of the running game and answers its questions about them.</summary>
public partial class GameConfig : SceneSingleton<GameConfig>
{
    /// <summary>Empty before start-up has loaded them, and again after a restart.</summary>
    public static GameTables Tables { get; private set; } = new();

    protected override void AfterAwake() => Tables = new();

    protected override void BeforeDestroy()
    {
        if (Instance == this) Tables = new();
    }

    /// <summary>Lets the game run on tables that are loaded already, without start-up.</summary>
    public static void Use(GameTables tables)
    {
        Tables = tables;
        GameConst.ParseConsts();
    }

    public void LoadAndDecrypt(string path, string iv)
    {
        Tables.LoadAndDecrypt(path, iv);
        GameConst.ParseConsts();
    }

    /// <summary>Loads a first file that is plain JSON.</summary>
    public void Load(string path)
    {
        LoadAdditional(path);
        LoadComplete();
    }

    public void LoadAdditional(string path) => Tables.LoadAdditional(path);
    public void LoadJson(string json) => Tables.LoadJson(Encoding.UTF8.GetBytes(json));

    public void LoadComplete()
    {
        Tables.LoadComplete();
        GameConst.ParseConsts();
    }

    public static MonsterConfig? GetMonster(string? key) => MonsterMap.findById(key);
    public static bool HasMonsterID(string? key) => MonsterMap.HasID(key);
    public static MonsterSkillConfig? GetSkill(string? id) => MonsterSkillMap.findById(id);
    public static MonsterAbilityConfig? GetAbility(string? id) => MonsterAbilityMap.findById(id);
    public static ConstantConfig? GetConstValue(string id) => ConstantMap.findById(id);
    public static RaidBossConfig? GetRaidBossConfig(string? desID) => RaidBossMap.findById(desID);
    public static NpcConfig? GetDramaNpc(string? id) => NpcMap.findById(id);
    public static RoutinesTimeConfig? GetRoutinesTimeConfig(string? descId) => RoutinesTimeMap.findById(descId);
    public static ItemsConfig? GetItemsConfig(string? descId) => ItemsMap.findById(descId);
    public static ItemsConfig? GetItemsConfig(ItemType itemType) => Tables.GetItemsConfig(itemType);

    public static TutorialMonsterOverrideConfig? GetTutorialMonsterOverrideConfig(string descId) =>
        TutorialMonsterOverrideMap.findById(descId);

    public static List<MonsterConfig> GetMonsterConfigs(CardType cardType) => Tables.GetMonsterConfigs(cardType);
    public static List<MainBattlesConfig> GetBattleConfigs(string battleId) => Tables.GetBattleConfigs(battleId);
    public static List<MainBattlesConfig> GetSubBattleConfigs(string battleId) => Tables.GetSubBattleConfigs(battleId);
    public static List<RoutineBattleConfig> GetRoutineBattleConfigs(string battleId) => Tables.GetRoutineBattleConfigs(battleId);
    public static List<RaidBattlesConfig> GetRaidBattleConfigs(string battleId) => Tables.GetRaidBattleConfigs(battleId);
    public static List<TowerBattlesConfig> GetTowerBattleConfigs(string battleId) => Tables.GetTowerBattleConfigs(battleId);
    public static List<AchievementConfig> GetClientAchievements() => AchievementMap.Where(row => row.TriggerType > 0);
    public static List<TutorialIntromovieConfig> GetIntroMovies() => [.. TutorialIntromovieMap.allValue];
    public static List<MainChapterConfig> GetTowerChapters() => [.. TowerChapterMap.allValue];

    public static List<MainSectionConfig> GetSectionConfigsByChapterId(string chapterId) => Tables.GetSectionConfigsByChapterId(chapterId);
    public static List<MainEpisodeConfig> GetEpisodeConfigsBySectionId(string sectionId) => Tables.GetEpisodeConfigsBySectionId(sectionId);

    public static List<MainEpisodeConfig> GetSubEpisodeConfigsBySubSectionId(string subSectionId) =>
        Tables.GetSubEpisodeConfigsBySubSectionId(subSectionId);

    public static List<SubSectionConfig> GetSubSectionConfigsByMonsterDescId(string monsterDescId) =>
        Tables.GetSubSectionConfigsByMonsterDescId(monsterDescId);

    public static List<MainEpisodeConfig> GetTowerEpisodeConfigsByChapterId(string chapterId) =>
        Tables.GetTowerEpisodeConfigsByChapterId(chapterId);

    public static MainEpisodeConfig? GetLastTowerEpisodeConfigByChapterId(string chapterId) =>
        GetTowerEpisodeConfigsByChapterId(chapterId).LastOrDefault();

    public static string GetTowerChapterProgress(int epiId)
    {
        var (low, high) = Tables.TowerChapterToEpisode.GetValueOrDefault(MainEpisodeConfig.GetTowerChapterId(epiId));
        return $"{(low < epiId && epiId <= high ? (epiId - low) * 100 / (high - low) : 0)}%";
    }

    public static List<DramaConfig> GetDramaConfigsByDramaId(DramaType type, string dramaId) =>
        Tables.DramasOf(type).Where(line => line.DramaId == dramaId);

    /// <summary>The name of a speaker's portrait. Only main speakers have one for each emotion.</summary>
    public static string GetDramaSpeakerImg(int dramaSpeakerId, SpeakerEmotion dramaSpeakerEmotion)
    {
        string own = MonsterConfig.AssetIdOf(dramaSpeakerId);
        return GetDramaNpc($"{dramaSpeakerId}") switch
        {
            { Main_speaker: true } => dramaSpeakerEmotion > SpeakerEmotion.Narutal ? $"{own}_{dramaSpeakerEmotion}" : own,
            { PictureId: not "" and var borrowed } => MonsterConfig.AssetIdOf(ConfigNumber.Parse(borrowed)),
            _ => own,
        };
    }

    public static List<GachaTradeItemConfig> GetActiveGachaItemTrades()
    {
        var now = Player.Instance.timeZoneInfo.now();
        return [.. GachaTradeItemMap.Where(trade => trade.IsOpen(now)).OrderBy(trade => trade.Order)];
    }

    public static int AbsoluteExpToLevel(long exp) => Tables.CardLevels.LevelOf(exp);
    public static bool IsInSample(string id) => AnalysisMap.findById(id)?.IsInSample ?? false;
    public static string? GetStarterPackBannerId() => BannerMap.allValue.LastOrDefault(row => row.ToPage == Navigation.StarterPack)?.DescId;
}
