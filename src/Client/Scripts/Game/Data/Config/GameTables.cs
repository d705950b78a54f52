/*
 * Gathers the rows of the configuration files in one map per table and keeps indexes worked out
 * from them. A JSON file becomes a GameConfigData, and Merge passes its lists to the maps of
 * matching name; maps built with a callback report their rows, which keeps player and guild
 * levels, chapter ranges, home lines and boss limits current. LoadAndDecrypt has to take the first
 * file, because its LoadComplete builds the episode ranges, constants and monster levels from what
 * is loaded by then. LoadAdditional merges later files and leaves those three as they are.
 */
using System.Reflection;

namespace Pembra;

/// <summary>A whole set of configuration tables with its indexes. The game, the server and the tools each load their own.</summary>
public class GameTables
{
    /// <summary>The content server's list of its files, as the content builder leaves it in the baked content.</summary>
    public const string VersionFile = "server/version.json";

    /// <summary>Where it leaves the tables that no client may see.</summary>
    public const string ServerFile = "server/tables.json";

    // The rows of a file's list "Flower" enter the map "FlowerMap".
    static readonly (PropertyInfo List, PropertyInfo? Map)[] maps =
        [.. typeof(GameConfigData).GetProperties().Select(list => (list, typeof(GameTables).GetProperty(list.Name + "Map")))];

    /// <summary>Some maps tell of each row, for what is worked out from it.</summary>
    public GameTables()
    {
        // These six maps are made here and not beside their properties, because a property
        // initializer cannot refer to an instance method such as AddUserLevel.
        UserExpLevelMap = new(AddUserLevel);
        MainSectionMap = new(AddSection);
        GuildExpLevelMap = new(AddGuildLevel);
        GuildRaidBossMap = new(AddGuildRaidBoss);
        HomeDramaMap = new(AddHomeDrama);
        WbLvMap = new(AddWorldBossLevel);
    }

    /// <summary>
    /// Stays Blank until ParseConsts succeeds, so code that runs before the load reads blank values
    /// instead of meeting null.
    /// </summary>
    public Tunables Const { get; private set; } = Tunables.Blank;

    /// <summary>
    /// AddUserLevel may replace this object when a later file arrives, so read it afresh from the
    /// tables instead of keeping a reference.
    /// </summary>
    public LevelIndex UserLevels { get; private set; } = new(openTop: true);
    /// <summary>
    /// With a closed top, the range of the top level is the single value at which it starts; the
    /// open indexes stretch it to int.MaxValue.
    /// </summary>
    public LevelIndex CardLevels { get; private set; } = new(openTop: false);
    public LevelIndex GuildLevels { get; } = new(openTop: true);

    /// <summary>
    /// Grows with each section row as it loads, while the episode ranges below wait for
    /// DoFinishLoad.
    /// </summary>
    public RangeIndex ChapterToSection { get; } = [];
    /// <summary>
    /// HasFinished chains the two: if the High section of chapter 2 is 12 and the High episode of
    /// section 12 is 60, then episode 60 or above counts as finished and 59 does not.
    /// </summary>
    public RangeIndex SectionToEpisode { get; } = [];
    public RangeIndex SubSectionToSubEpisode { get; } = [];
    public RangeIndex TowerChapterToEpisode { get; } = [];
    public RangeIndex ChapterToHardEpisode { get; } = [];

    /// <summary>
    /// An action has a key only once a row with it has loaded, so a lookup must allow for a missing
    /// one.
    /// </summary>
    public Dictionary<DramaActionType, List<HomeDramaConfig>> HomeDramasByAction { get; } = [];
    public Dictionary<string, int> WorldBossMaxLevels { get; } = [];
    public int GuildRaidMaxLevel { get; private set; }

    /// <summary>
    /// Rows of the first file stay only until LoadComplete has read them into Const and cleared the
    /// map; look constants up in Const.
    /// </summary>
    public ConfigMap<ConstantConfig> ConstantMap { get; } = new();
    public ConfigMap<UserExpLevelConfig> UserExpLevelMap { get; }
    public ConfigMap<CardExpLevelConfig> CardExpLevelMap { get; } = new();
    public ConfigMap<MonsterConfig> MonsterMap { get; } = new();
    public ConfigMap<TradeMonsterConfig> TradeMonsterMap { get; } = new();
    public ConfigMap<MonsterEntanglementConfig> MonsterEntanglementMap { get; } = new();
    public ConfigMap<NpcConfig> NpcMap { get; } = new();
    public ConfigMap<MonsterSkillConfig> MonsterSkillMap { get; } = new();
    public ConfigMap<MonsterAbilityConfig> MonsterAbilityMap { get; } = new();
    public ConfigMap<GachaConfig> GachaMap { get; } = new();
    public ConfigMap<GachaProbabilityConfig> GachaProbabilityMap { get; } = new();
    public ConfigMap<GachaContentsConfig> GachaContentsMap { get; } = new();
    public ConfigMap<GachaTradeConfig> GachaTradeMap { get; } = new();
    public ConfigMap<GachaTradeItemConfig> GachaTradeItemMap { get; } = new();
    /// <summary>
    /// The spelling matters: Merge finds a map by the list's name plus "Map", so renaming this
    /// property alone makes Merge throw once a file carries that list.
    /// </summary>
    public ConfigMap<GachaGuaranteeConfig> GachaGuarenteeMap { get; } = new();
    public ConfigMap<GachaIntroConfig> GachaIntroMap { get; } = new();
    public ConfigMap<DramaConfig> DramaMap { get; } = new();
    public ConfigMap<DramaConfig> EventDramaMap { get; } = new();
    public ConfigMap<DramaConfig> SubDramaMap { get; } = new();
    public ConfigMap<DramaConfig> GachaIntroDramaMap { get; } = new();
    public ConfigMap<DramaConfig> WbDramaMap { get; } = new();
    public ConfigMap<MainChapterConfig> MainChapterMap { get; } = new();
    public ConfigMap<MainSectionConfig> MainSectionMap { get; }
    public ConfigMap<MainEpisodeConfig> MainEpisodeMap { get; } = new();
    public ConfigMap<MainBattlesConfig> MainBattlesMap { get; } = new();
    public ConfigMap<ItemsConfig> ItemsMap { get; } = new();
    public ConfigMap<GoodsConfig> GoodsMap { get; } = new();
    public ConfigMap<CardbagConfig> CardbagMap { get; } = new();
    public ConfigMap<PartsSetRewardConfig> PartsSetRewardMap { get; } = new();
    public ConfigMap<PartsConfig> PartsMap { get; } = new();
    public ConfigMap<PartsNpcConfig> PartsNpcMap { get; } = new();
    public ConfigMap<PartsNpcBattlesConfig> PartsNpcBattlesMap { get; } = new();
    public ConfigMap<SoundConfig> SoundMap { get; } = new();
    public ConfigMap<GuildExpLevelConfig> GuildExpLevelMap { get; }
    public ConfigMap<SimulatedGuildConfig> SimulatedGuildMap { get; } = new();
    public ConfigMap<GiftCodeConfig> GiftCodeMap { get; } = new();
    public ConfigMap<PersonConfig> PersonMap { get; } = new();
    public ConfigMap<RotaConfig> RotaMap { get; } = new();
    public ConfigMap<EventSettingsConfig> EventSettingsMap { get; } = new();
    public ConfigMap<EventHelpersConfig> EventHelpersMap { get; } = new();
    public ConfigMap<EventRankingsConfig> EventRankingsMap { get; } = new();
    public ConfigMap<RaidBossConfig> RaidBossMap { get; } = new();
    public ConfigMap<RaidBattlesConfig> RaidBattlesMap { get; } = new();
    public ConfigMap<MainChapterConfig> TowerChapterMap { get; } = new();
    public ConfigMap<MainEpisodeConfig> TowerEpisodeMap { get; } = new();
    public ConfigMap<TowerBattlesConfig> TowerBattlesMap { get; } = new();
    public ConfigMap<TowerTradeConfig> TowerTradeMap { get; } = new();
    public ConfigMap<GuildRaidBossConfig> GuildRaidBossMap { get; }
    public ConfigMap<RoutinesTimeConfig> RoutinesTimeMap { get; } = new();
    public ConfigMap<RoutineBattleConfig> RoutineBattleMap { get; } = new();
    public ConfigMap<IapItemConfig> IapItemMap { get; } = new();
    public ConfigMap<IapPromotionConfig> IapPromotionMap { get; } = new();
    public ConfigMap<AchievementConfig> AchievementMap { get; } = new();
    public ConfigMap<AnalysisConfig> AnalysisMap { get; } = new();
    public ConfigMap<GachaPromoConfig> GachaPromoMap { get; } = new();
    public ConfigMap<LoginBonusConfig> LoginBonusMap { get; } = new();
    public ConfigMap<LoginBonusConfig> LoginBonusSpecialMap { get; } = new();
    public ConfigMap<ArtistConfig> ArtistMap { get; } = new();
    public ConfigMap<AnnouncementConfig> AnnouncementMap { get; } = new();
    public ConfigMap<BannerConfig> BannerMap { get; } = new();
    public ConfigMap<HomeBgConfig> HomeBgMap { get; } = new();
    public ConfigMap<HomeDramaConfig> HomeDramaMap { get; }
    public ConfigMap<TipConfig> TipsMap { get; } = new();
    public ConfigMap<TutorialConfig> Tutorial2Map { get; } = new();
    public ConfigMap<TutorialGuideConfig> TutorialGuide2Map { get; } = new();
    public ConfigMap<TutorialMonsterOverrideConfig> TutorialMonsterOverrideMap { get; } = new();
    public ConfigMap<TutorialIntroConfig> TutorialIntroMap { get; } = new();
    public ConfigMap<TutorialIntromovieConfig> TutorialIntromovieMap { get; } = new();
    public ConfigMap<RandomRaceOverBonusConfig> RandomRaceOverBonusMap { get; } = new();
    public ConfigMap<MonsterSoundEffectConfig> SoundEffectMap { get; } = new();
    public ConfigMap<PlatformAchievementConfig> PlatformAchievementMap { get; } = new();
    public ConfigMap<MonsterReplacementConfig> MonsterReplacementMap { get; } = new();
    public ConfigMap<SubSectionConfig> SubSectionMap { get; } = new();
    public ConfigMap<MainEpisodeConfig> SubEpisodeMap { get; } = new();
    public ConfigMap<MainBattlesConfig> SubBattlesMap { get; } = new();
    public ConfigMap<PvpWeeklyRankingRewardsConfig> PvpWeeklyRankingRewardsMap { get; } = new();
    public ConfigMap<WinRateColorConfig> WinRateColorEntityMap { get; } = new();
    public ConfigMap<PvpBattleBgImgConfig> PvpBattleBgImgMap { get; } = new();
    public ConfigMap<CardInitConfig> CardInitMap { get; } = new();
    public ConfigMap<WbSettingsConfig> WbSettingsMap { get; } = new();
    public ConfigMap<WbLvConfig> WbLvMap { get; }
    public ConfigMap<WbSkillConfig> WbSkillMap { get; } = new();
    public ConfigMap<WbRankingConfig> WbRankingMap { get; } = new();
    public ConfigMap<EndlessSettingConfig> EndlessSettingMap { get; } = new();
    public ConfigMap<EndlessBattleConfig> EndlessBattleMap { get; } = new();
    public ConfigMap<EndlessWaveConfig> EndlessWaveMap { get; } = new();

    /// <summary>All tables as a server knows them, from this baked content; by default what was baked with the game.</summary>
    public static GameTables LoadBaked(string? baked = null)
    {
        baked ??= Folders.Baked;
        // The order of this list counts: its first entry is opened with a key and completes the
        // indexes, the others are read as plain JSON.
        var files = Json.Read<Rpc.Version>(File.ReadAllBytes(Path.Join(baked, VersionFile)))!.EncryptedConfigs!;
        var tables = new GameTables();
        tables.LoadAndDecrypt(Path.Join(baked, "served", "config", files[0].FileName), files[0].EncryptionKey!);
        foreach (var file in files.Skip(1)) tables.LoadAdditional(Path.Join(baked, "served", "config", file.FileName));
        // Comes last, so a server row replaces a served row of the same id.
        tables.LoadAdditional(Path.Join(baked, ServerFile));
        return tables;
    }

    /// <summary>
    /// Run this before LoadAdditional. Rows merged earlier would enter the episode ranges and
    /// constants, and would lose to this file's rows where ids are equal.
    /// </summary>
    public void LoadAndDecrypt(string path, string iv)
    {
        LoadJson(ConfigCipher.Open(File.ReadAllBytes(path), iv));
        LoadComplete();
    }

    /// <summary>
    /// Skips LoadComplete, but the row callbacks still run, so a later file can still extend the
    /// player levels or a chapter's sections.
    /// </summary>
    public void LoadAdditional(string path) => LoadJson(File.ReadAllBytes(path));

    /// <summary>
    /// JSON that holds only null yields no object, and is refused here with a clear message before
    /// Merge could fail on it.
    /// </summary>
    public void LoadJson(byte[] json) =>
        Merge(Json.Read<GameConfigData>(json) ?? throw new FormatException("expected an object of tables, found none"));

    /// <summary>Works out what needs the first file whole. Rows of later files reach their tables, but none of this.</summary>
    public void LoadComplete()
    {
        DoFinishLoad();
        ParseConsts();
        // Must follow ParseConsts, whose reader draws on this map. If a constant is bad, the
        // exception leaves the rows in place and the monster levels unbuilt.
        ConstantMap.Clear();
        CalculateCardExpLevel();
    }

    /// <summary>Adds the rows of one file; a row whose id is there already takes the place of the old one.</summary>
    public void Merge(GameConfigData data)
    {
        // Reflection promises no order of properties, so a row callback must not count on another
        // table being loaded; those here use only their own row, map and index.
        foreach (var (list, map) in maps)
        {
            // A list that is null is passed over, which lets a file bring just some of the tables.
            if (list.GetValue(data) is not IList rows) continue;
            // Tested after the null check, so a list without a map is an error only when a file
            // really carries it. Tables handled before the throw stay merged.
            if (map is null) throw new MissingMemberException($"{nameof(GameTables)} needs a {list.Name}Map to hold its rows");
            ((IConfigMap)map.GetValue(this)!).loadDataList(rows);
        }
    }

    public List<MonsterConfig> GetMonsterConfigs(CardType cardType) => MonsterMap.Where(row => row.Type == cardType);

    /// <summary>
    /// Walks the rows in table order and stops at the first match; null if there is none.
    /// </summary>
    public ItemsConfig? GetItemsConfig(ItemType itemType) => ItemsMap.allValue.FirstOrDefault(row => row.Type == itemType);

    public List<MainBattlesConfig> GetBattleConfigs(string battleId) => MainBattlesMap.Where(wave => wave.BattleId == battleId);

    public List<MainBattlesConfig> GetSubBattleConfigs(string battleId) => SubBattlesMap.Where(wave => wave.BattleId == battleId);

    public List<RoutineBattleConfig> GetRoutineBattleConfigs(string battleId) => RoutineBattleMap.Where(wave => wave.BattleId == battleId);

    public List<RaidBattlesConfig> GetRaidBattleConfigs(string battleId) => RaidBattlesMap.Where(wave => wave.BattleId == battleId);

    public List<TowerBattlesConfig> GetTowerBattleConfigs(string battleId) => TowerBattlesMap.Where(wave => wave.BattleId == battleId);

    /// <summary>
    /// Needs no LoadComplete, since AddSection fills this index while the section rows load.
    /// </summary>
    public List<MainSectionConfig> GetSectionConfigsByChapterId(string chapterId) => ChapterToSection.Rows(chapterId, MainSectionMap);

    /// <summary>Whether somebody who has come as far as this episode has the whole chapter behind them.</summary>
    public bool HasFinished(int chapter, int lastEpisode) =>
        ChapterToSection.TryGetValue($"{chapter}", out var sections) && lastEpisode >= SectionToEpisode[$"{sections.High}"].High;

    public List<MainEpisodeConfig> GetEpisodeConfigsBySectionId(string sectionId) => SectionToEpisode.Rows(sectionId, MainEpisodeMap);

    public List<MainEpisodeConfig> GetSubEpisodeConfigsBySubSectionId(string subSectionId) =>
        SubSectionToSubEpisode.Rows(subSectionId, SubEpisodeMap);

    public List<MainEpisodeConfig> GetTowerEpisodeConfigsByChapterId(string chapterId) =>
        TowerChapterToEpisode.Rows(chapterId, TowerEpisodeMap);

    public List<SubSectionConfig> GetSubSectionConfigsByMonsterDescId(string monsterDescId)
    {
        var sections = SubSectionMap.Where(row => row.MonsterDescId == monsterDescId);
        // Where keeps no promise about order here, so the rows are put in order of DescId,
        // compared by GameUtils.stringIntCompare.
        sections.Sort((a, b) => GameUtils.stringIntCompare(a.DescId, b.DescId));
        return sections;
    }

    /// <summary>
    /// Groups episodes under their parent once the first file is in. Tower episodes have the
    /// chapter as parent and use ChaDescId; main and sub episodes use SecDescId.
    /// </summary>
    void DoFinishLoad()
    {
        foreach (var episode in MainEpisodeMap.allValue) SectionToEpisode.Add(episode.SecDescId, episode.DescId);
        foreach (var episode in TowerEpisodeMap.allValue) TowerChapterToEpisode.Add(episode.ChaDescId, episode.DescId);
        foreach (var episode in SubEpisodeMap.allValue) SubSectionToSubEpisode.Add(episode.SecDescId, episode.DescId);
    }

    void ParseConsts()
    {
        // The reader remembers the names it was asked for, which is how the catch below can tell
        // which constant was being read.
        var reader = new ConstantReader(ConstantMap);
        try
        {
            // Assigned only when all constants were read, so a failure leaves the former Const
            // standing.
            Const = new Tunables(reader);
        }
        catch (FormatException error)
        {
            // The last name asked for is the one that failed. This holds only while Tunables asks
            // for a constant before anything in it can throw a FormatException.
            throw new FormatException($"constant {reader.Asked[^1]}: {error.Message}", error);
        }
    }

    void CalculateCardExpLevel()
    {
        // Starts from an empty index, because Add refuses a level it already has.
        CardLevels = new(openTop: false);
        // Rows must come in rising order of level, as each range starts where the last one ended.
        // Exp2Next of 100, 150 and -1 gives 0 to 99, 100 to 249 and 250 alone, with MaxLevel 3 and
        // MaxExperience 250.
        foreach (var row in CardExpLevelMap.allValue) CardLevels.Add(row.DescId, row.Exp2Next);
    }

    /// <summary>
    /// Compares counts to tell a new level from a repeated one, which needs the map to store a row
    /// before it reports it. With three levels loaded, a fourth makes the map 4 against 3 ranges
    /// and is appended; level 2 sent again leaves 3 against 3 and rebuilds everything.
    /// </summary>
    void AddUserLevel(UserExpLevelConfig added)
    {
        // A level that a later file sends again moves all those above it.
        bool again = UserLevels.Ranges.Count == UserExpLevelMap.Count;
        // A fresh index is needed because Add throws on a known level and the starting points
        // above it have shifted.
        if (again) UserLevels = new(openTop: true);
        IEnumerable<UserExpLevelConfig> rows = again ? UserExpLevelMap.allValue : [added];
        foreach (var row in rows)
        {
            UserLevels.Add(row.DescId, row.Exp2Next);
            // Follows Add, whose running total it uses. Rows of 100 and 150 with no negative row
            // after them end with MaxLevel 2 and MaxExperience 249; a negative third row gives 3
            // and 250, which this call leaves alone.
            UserLevels.CoverAll(ConfigNumber.Parse(row.DescId));
        }
    }

    /// <summary>
    /// Nothing is rebuilt here, so a guild level may come only once across the files, or Add
    /// throws. The limits come only from the row with a negative Exp2Next.
    /// </summary>
    void AddGuildLevel(GuildExpLevelConfig row) => GuildLevels.Add(row.DescId, row.Exp2Next);
    void AddSection(MainSectionConfig row) => ChapterToSection.Add(row.ChapDescId, row.DescId);
    /// <summary>
    /// DescId is the boss level and has to be a number; taking the maximum lets rows come in any
    /// order.
    /// </summary>
    void AddGuildRaidBoss(GuildRaidBossConfig row) => GuildRaidMaxLevel = Math.Max(GuildRaidMaxLevel, ConfigNumber.Parse(row.DescId));

    /// <summary>
    /// The row's own level serves as the default, so a boss's first row sets the entry. Levels 3, 5
    /// and 4 in turn leave 5.
    /// </summary>
    void AddWorldBossLevel(WbLvConfig row) =>
        WorldBossMaxLevels[row.BossId] = Math.Max(row.BossLv, WorldBossMaxLevels.GetValueOrDefault(row.BossId, row.BossLv));

    void AddHomeDrama(HomeDramaConfig row)
    {
        // Does nothing if the action already has a list, so the next line can append in either
        // case.
        HomeDramasByAction.TryAdd(row.Action, []);
        HomeDramasByAction[row.Action].Add(row);
    }
}
