/*
 * Gives static access to one shared GameTables object, which holds the rows and most of the
 * indexes. Tables are filled either by LoadAndDecrypt, or by Load or LoadJson with LoadComplete at
 * the end, or handed over whole through Use. Each of these ways finishes with
 * GameConst.ParseConsts, so that the constants follow the tables. The map properties and lookups
 * then forward to whatever Tables holds at that moment, and a few methods add filtering, sorting
 * or the player's clock.
 */
using System.Text;

namespace Pembra;

/// <summary>Owns the configuration tables of the running game and answers its questions about them.</summary>
public class GameConfig : SceneSingleton<GameConfig>
{
    /// <summary>Empty before start-up has loaded them, and again after a restart.</summary>
    public static GameTables Tables { get; private set; } = new();

    /// <summary>
    /// These properties fetch the map anew on each read. A caller that keeps a map in a field goes
    /// on seeing the old rows after Tables has been replaced.
    /// </summary>
    public static ConfigMap<ConstantConfig> ConstantMap => Tables.ConstantMap;
    public static ConfigMap<UserExpLevelConfig> UserExpLevelMap => Tables.UserExpLevelMap;
    public static ConfigMap<CardExpLevelConfig> CardExpLevelMap => Tables.CardExpLevelMap;
    public static ConfigMap<MonsterConfig> MonsterMap => Tables.MonsterMap;
    public static ConfigMap<TradeMonsterConfig> TradeMonsterMap => Tables.TradeMonsterMap;
    public static ConfigMap<MonsterEntanglementConfig> MonsterEntanglementMap => Tables.MonsterEntanglementMap;
    public static ConfigMap<NpcConfig> NpcMap => Tables.NpcMap;
    public static ConfigMap<MonsterSkillConfig> MonsterSkillMap => Tables.MonsterSkillMap;
    public static ConfigMap<MonsterAbilityConfig> MonsterAbilityMap => Tables.MonsterAbilityMap;
    public static ConfigMap<GachaConfig> GachaMap => Tables.GachaMap;
    public static ConfigMap<GachaProbabilityConfig> GachaProbabilityMap => Tables.GachaProbabilityMap;
    public static ConfigMap<GachaContentsConfig> GachaContentsMap => Tables.GachaContentsMap;
    public static ConfigMap<GachaTradeConfig> GachaTradeMap => Tables.GachaTradeMap;
    public static ConfigMap<GachaTradeItemConfig> GachaTradeItemMap => Tables.GachaTradeItemMap;
    /// <summary>
    /// The spelling agrees with the table name "gachaGuarentee" that RotaConfig lists.
    /// </summary>
    public static ConfigMap<GachaGuaranteeConfig> GachaGuarenteeMap => Tables.GachaGuarenteeMap;
    public static ConfigMap<GachaIntroConfig> GachaIntroMap => Tables.GachaIntroMap;
    /// <summary>
    /// The five drama maps share one row type but are separate tables, so a line has to be sought
    /// in the right one; GetDramaConfigsByDramaId picks it by DramaType.
    /// </summary>
    public static ConfigMap<DramaConfig> DramaMap => Tables.DramaMap;
    public static ConfigMap<DramaConfig> EventDramaMap => Tables.EventDramaMap;
    public static ConfigMap<DramaConfig> SubDramaMap => Tables.SubDramaMap;
    public static ConfigMap<DramaConfig> GachaIntroDramaMap => Tables.GachaIntroDramaMap;
    public static ConfigMap<DramaConfig> WbDramaMap => Tables.WbDramaMap;
    public static ConfigMap<MainChapterConfig> MainChapterMap => Tables.MainChapterMap;
    public static ConfigMap<MainSectionConfig> MainSectionMap => Tables.MainSectionMap;
    public static ConfigMap<MainEpisodeConfig> MainEpisodeMap => Tables.MainEpisodeMap;
    public static ConfigMap<MainBattlesConfig> MainBattlesMap => Tables.MainBattlesMap;
    public static ConfigMap<ItemsConfig> ItemsMap => Tables.ItemsMap;
    public static ConfigMap<GoodsConfig> GoodsMap => Tables.GoodsMap;
    public static ConfigMap<CardbagConfig> CardbagMap => Tables.CardbagMap;
    public static ConfigMap<PartsSetRewardConfig> PartsSetRewardMap => Tables.PartsSetRewardMap;
    public static ConfigMap<PartsConfig> PartsMap => Tables.PartsMap;
    public static ConfigMap<PartsNpcConfig> PartsNpcMap => Tables.PartsNpcMap;
    public static ConfigMap<PartsNpcBattlesConfig> PartsNpcBattlesMap => Tables.PartsNpcBattlesMap;
    public static ConfigMap<SoundConfig> SoundMap => Tables.SoundMap;
    public static ConfigMap<GuildExpLevelConfig> GuildExpLevelMap => Tables.GuildExpLevelMap;
    public static ConfigMap<EventSettingsConfig> EventSettingsMap => Tables.EventSettingsMap;
    public static ConfigMap<EventHelpersConfig> EventHelpersMap => Tables.EventHelpersMap;
    public static ConfigMap<EventRankingsConfig> EventRankingsMap => Tables.EventRankingsMap;
    public static ConfigMap<RaidBossConfig> RaidBossMap => Tables.RaidBossMap;
    public static ConfigMap<RaidBattlesConfig> RaidBattlesMap => Tables.RaidBattlesMap;
    /// <summary>
    /// Tower chapters and episodes reuse the row types of the main story but sit in maps of their
    /// own, so a tower id must be looked up here and not in MainChapterMap or MainEpisodeMap.
    /// </summary>
    public static ConfigMap<MainChapterConfig> TowerChapterMap => Tables.TowerChapterMap;
    public static ConfigMap<MainEpisodeConfig> TowerEpisodeMap => Tables.TowerEpisodeMap;
    public static ConfigMap<TowerBattlesConfig> TowerBattlesMap => Tables.TowerBattlesMap;
    public static ConfigMap<TowerTradeConfig> TowerTradeMap => Tables.TowerTradeMap;
    public static ConfigMap<GuildRaidBossConfig> GuildRaidBossMap => Tables.GuildRaidBossMap;
    public static ConfigMap<RoutinesTimeConfig> RoutinesTimeMap => Tables.RoutinesTimeMap;
    public static ConfigMap<RoutineBattleConfig> RoutineBattleMap => Tables.RoutineBattleMap;
    public static ConfigMap<IapItemConfig> IapItemMap => Tables.IapItemMap;
    public static ConfigMap<AchievementConfig> AchievementMap => Tables.AchievementMap;
    public static ConfigMap<AnalysisConfig> AnalysisMap => Tables.AnalysisMap;
    public static ConfigMap<GachaPromoConfig> GachaPromoMap => Tables.GachaPromoMap;
    public static ConfigMap<LoginBonusConfig> LoginBonusMap => Tables.LoginBonusMap;
    public static ConfigMap<LoginBonusConfig> LoginBonusSpecialMap => Tables.LoginBonusSpecialMap;
    public static ConfigMap<ArtistConfig> ArtistMap => Tables.ArtistMap;
    public static ConfigMap<BannerConfig> BannerMap => Tables.BannerMap;
    public static ConfigMap<HomeBgConfig> HomeBgMap => Tables.HomeBgMap;
    public static ConfigMap<HomeDramaConfig> HomeDramaMap => Tables.HomeDramaMap;
    public static ConfigMap<TipConfig> TipsMap => Tables.TipsMap;
    public static ConfigMap<TutorialConfig> Tutorial2Map => Tables.Tutorial2Map;
    public static ConfigMap<TutorialGuideConfig> TutorialGuide2Map => Tables.TutorialGuide2Map;
    public static ConfigMap<TutorialMonsterOverrideConfig> TutorialMonsterOverrideMap => Tables.TutorialMonsterOverrideMap;
    public static ConfigMap<TutorialIntroConfig> TutorialIntroMap => Tables.TutorialIntroMap;
    public static ConfigMap<TutorialIntromovieConfig> TutorialIntromovieMap => Tables.TutorialIntromovieMap;
    public static ConfigMap<RandomRaceOverBonusConfig> RandomRaceOverBonusMap => Tables.RandomRaceOverBonusMap;
    public static ConfigMap<MonsterSoundEffectConfig> SoundEffectMap => Tables.SoundEffectMap;
    public static ConfigMap<PlatformAchievementConfig> PlatformAchievementMap => Tables.PlatformAchievementMap;
    public static ConfigMap<MonsterReplacementConfig> MonsterReplacementMap => Tables.MonsterReplacementMap;
    /// <summary>
    /// Side stories likewise borrow the episode and battle rows of the main story, while their
    /// sections have a type of their own.
    /// </summary>
    public static ConfigMap<SubSectionConfig> SubSectionMap => Tables.SubSectionMap;
    public static ConfigMap<MainEpisodeConfig> SubEpisodeMap => Tables.SubEpisodeMap;
    public static ConfigMap<MainBattlesConfig> SubBattlesMap => Tables.SubBattlesMap;
    public static ConfigMap<PvpWeeklyRankingRewardsConfig> PvpWeeklyRankingRewardsMap => Tables.PvpWeeklyRankingRewardsMap;
    public static ConfigMap<WinRateColorConfig> WinRateColorEntityMap => Tables.WinRateColorEntityMap;
    public static ConfigMap<PvpBattleBgImgConfig> PvpBattleBgImgMap => Tables.PvpBattleBgImgMap;
    public static ConfigMap<CardInitConfig> CardInitMap => Tables.CardInitMap;
    public static ConfigMap<WbSettingsConfig> WbSettingsMap => Tables.WbSettingsMap;
    public static ConfigMap<WbLvConfig> WbLvMap => Tables.WbLvMap;
    public static ConfigMap<WbSkillConfig> WbSkillMap => Tables.WbSkillMap;
    public static ConfigMap<WbRankingConfig> WbRankingMap => Tables.WbRankingMap;
    public static ConfigMap<EndlessSettingConfig> EndlessSettingMap => Tables.EndlessSettingMap;
    public static ConfigMap<EndlessBattleConfig> EndlessBattleMap => Tables.EndlessBattleMap;
    public static ConfigMap<EndlessWaveConfig> EndlessWaveMap => Tables.EndlessWaveMap;

    /// <summary>
    /// Tables is static and would otherwise outlive the scene. Whatever was put there before this
    /// runs, even through Use, is dropped.
    /// </summary>
    protected override void AfterAwake() => Tables = new();

    protected override void BeforeDestroy()
    {
        // Only the current instance may empty the tables. If another has already taken over,
        // clearing here would wipe the rows that it has loaded.
        if (Instance == this) Tables = new();
    }

    /// <summary>Lets the game run on tables that are loaded already, without start-up.</summary>
    public static void Use(GameTables tables)
    {
        // The tables must be in place before ParseConsts, which takes no argument and so cannot be
        // told of them otherwise.
        Tables = tables;
        GameConst.ParseConsts();
    }

    /// <summary>
    /// Does not go through LoadComplete, so it refreshes the constants itself once the tables have
    /// been read.
    /// </summary>
    public void LoadAndDecrypt(string path, string iv)
    {
        Tables.LoadAndDecrypt(path, iv);
        GameConst.ParseConsts();
    }

    /// <summary>Loads a first file that is plain JSON.</summary>
    public void Load(string path)
    {
        // Suits a single file only, because it completes the load at once. For several files, call
        // LoadAdditional for each and LoadComplete after the last.
        LoadAdditional(path);
        LoadComplete();
    }

    /// <summary>
    /// Neither this nor LoadJson refreshes the constants; until LoadComplete is called they still
    /// reflect the earlier state.
    /// </summary>
    public void LoadAdditional(string path) => Tables.LoadAdditional(path);
    /// <summary>
    /// The tables read bytes, so the text is encoded as UTF-8 first.
    /// </summary>
    public void LoadJson(string json) => Tables.LoadJson(Encoding.UTF8.GetBytes(json));

    /// <summary>
    /// Closes a series of loads: the tables finish their own work first, and the constants are
    /// parsed from the finished result.
    /// </summary>
    public void LoadComplete()
    {
        Tables.LoadComplete();
        GameConst.ParseConsts();
    }

    /// <summary>
    /// The lookups by id return null for an id that has no row, so callers have to handle a miss,
    /// for example when saved data names a row that is gone.
    /// </summary>
    public static MonsterConfig? GetMonster(string? key) => MonsterMap.findById(key);
    public static bool HasMonsterID(string? key) => MonsterMap.HasID(key);
    public static MonsterSkillConfig? GetSkill(string? id) => MonsterSkillMap.findById(id);
    public static MonsterAbilityConfig? GetAbility(string? id) => MonsterAbilityMap.findById(id);
    public static ConstantConfig? GetConstValue(string id) => ConstantMap.findById(id);
    public static RaidBossConfig? GetRaidBossConfig(string? desID) => RaidBossMap.findById(desID);
    public static NpcConfig? GetDramaNpc(string? id) => NpcMap.findById(id);
    public static RoutinesTimeConfig? GetRoutinesTimeConfig(string? descId) => RoutinesTimeMap.findById(descId);
    public static ItemsConfig? GetItemsConfig(string? descId) => ItemsMap.findById(descId);
    /// <summary>
    /// Searches by item type instead of row id; the tables answer it, not ItemsMap directly.
    /// </summary>
    public static ItemsConfig? GetItemsConfig(ItemType itemType) => Tables.GetItemsConfig(itemType);

    public static TutorialMonsterOverrideConfig? GetTutorialMonsterOverrideConfig(string descId) =>
        TutorialMonsterOverrideMap.findById(descId);

    public static List<MonsterConfig> GetMonsterConfigs(CardType cardType) => Tables.GetMonsterConfigs(cardType);
    /// <summary>
    /// Each kind of battle has its own table and lookup. The id alone does not say which kind it
    /// is, so the caller must choose the matching method.
    /// </summary>
    public static List<MainBattlesConfig> GetBattleConfigs(string battleId) => Tables.GetBattleConfigs(battleId);
    public static List<MainBattlesConfig> GetSubBattleConfigs(string battleId) => Tables.GetSubBattleConfigs(battleId);
    public static List<RoutineBattleConfig> GetRoutineBattleConfigs(string battleId) => Tables.GetRoutineBattleConfigs(battleId);
    public static List<RaidBattlesConfig> GetRaidBattleConfigs(string battleId) => Tables.GetRaidBattleConfigs(battleId);
    public static List<TowerBattlesConfig> GetTowerBattleConfigs(string battleId) => Tables.GetTowerBattleConfigs(battleId);
    /// <summary>
    /// Rows whose TriggerType is 0 or less are left out.
    /// </summary>
    public static List<AchievementConfig> GetClientAchievements() => AchievementMap.Where(row => row.TriggerType > 0);
    /// <summary>
    /// The spread builds a new list, so a caller may sort or trim it without touching the table;
    /// the rows inside are still the shared ones.
    /// </summary>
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

    /// <summary>
    /// Last means last in the order in which the tables return the chapter's episodes; a chapter
    /// without episodes gives null.
    /// </summary>
    public static MainEpisodeConfig? GetLastTowerEpisodeConfigByChapterId(string chapterId) =>
        GetTowerEpisodeConfigsByChapterId(chapterId).LastOrDefault();

    /// <summary>
    /// Tells how far an episode lies within its tower chapter, as whole percent text. The chapter
    /// is worked out from the episode id.
    /// </summary>
    public static string GetTowerChapterProgress(int epiId)
    {
        // An unknown chapter gives 0 for both bounds, which the range test below turns into "0%".
        var (low, high) = Tables.TowerChapterToEpisode.GetValueOrDefault(MainEpisodeConfig.GetTowerChapterId(epiId));
        // The lower bound is exclusive and the upper inclusive, so the division only happens when
        // high is above low. From 100 to 120, episode 105 gives 500 / 20 = "25%" and 120 gives
        // "100%"; 121 gives "0%". Fractions are cut off, not rounded.
        return $"{(low < epiId && epiId <= high ? (epiId - low) * 100 / (high - low) : 0)}%";
    }

    /// <summary>
    /// Chooses the table by type, then filters its lines by DramaId on each call, so a caller that
    /// needs the lines repeatedly should keep the list.
    /// </summary>
    public static List<DramaConfig> GetDramaConfigsByDramaId(DramaType type, string dramaId) =>
        DramaKind.Of(type).Lines().Where(line => line.DramaId == dramaId);

    /// <summary>The name of a speaker's portrait. Only main speakers have one for each emotion.</summary>
    public static string GetDramaSpeakerImg(int dramaSpeakerId, SpeakerEmotion dramaSpeakerEmotion)
    {
        // The speaker's own picture is the fallback when there is no NPC row or the row names no
        // other picture.
        string own = MonsterConfig.AssetIdOf(dramaSpeakerId);
        // The order of the cases matters: a main speaker uses its own picture even if PictureId is
        // set. The emotion's enum name becomes the suffix, so renaming an enum member changes the
        // asset name that is looked for. Narutal and anything below it add no suffix.
        return GetDramaNpc($"{dramaSpeakerId}") switch
        {
            { Main_speaker: true } => dramaSpeakerEmotion > SpeakerEmotion.Narutal ? $"{own}_{dramaSpeakerEmotion}" : own,
            { PictureId: not "" and var borrowed } => MonsterConfig.AssetIdOf(ConfigNumber.Parse(borrowed)),
            _ => own,
        };
    }

    public static List<GachaTradeItemConfig> GetActiveGachaItemTrades()
    {
        // Taken once, in the player's time zone, so that every trade is judged at the same moment.
        var now = Player.Instance.timeZoneInfo.now();
        // OrderBy is stable: trades with the same Order keep the sequence in which the filter
        // returned them.
        return [.. GachaTradeItemMap.Where(trade => trade.IsOpen(now)).OrderBy(trade => trade.Order)];
    }

    public static int AbsoluteExpToLevel(long exp) => Tables.CardLevels.LevelOf(exp);
    /// <summary>
    /// An id without a row counts as outside the sample.
    /// </summary>
    public static bool IsInSample(string id) => AnalysisMap.findById(id)?.IsInSample ?? false;
    /// <summary>
    /// If several banners lead to the starter pack, the last row wins; with none the result is
    /// null.
    /// </summary>
    public static string? GetStarterPackBannerId() => BannerMap.allValue.LastOrDefault(row => row.ToPage == Navigation.StarterPack)?.DescId;
}
