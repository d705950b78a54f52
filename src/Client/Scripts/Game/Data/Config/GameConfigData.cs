/*
 * Gives one JSON configuration object a typed shape, with one nullable list of rows per table, so
 * that System.Text.Json can fill it or write it out. The attribute on each property fixes the key
 * a table has in the JSON, and the property name is what C# code uses, so the two can differ. The
 * class holds no logic: it neither checks rows nor joins tables, and code that uses it must do
 * both. ServerOnlyAttribute adds a mark to some of the tables, which other code can look up by
 * reflection before it hands the data on.
 */
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>On a table that no client may see.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ServerOnlyAttribute : Attribute;

/// <summary>One configuration file: any of the tables, each a list of rows.</summary>
public class GameConfigData
{
    /// <summary>
    /// Null and empty mean different things here and in the tables below. A file without the key
    /// "constant" leaves this null, while "constant": [] gives a list with no rows, so test for
    /// null before looping. The serializer matches keys by exact case unless its options say
    /// otherwise, so "Constant" would be skipped without an error. If one object repeats a key, the
    /// last one wins by default.
    /// </summary>
    [JsonPropertyName("constant")] public List<ConstantConfig>? Constant { get; set; }
    [JsonPropertyName("userExpLevel")] public List<UserExpLevelConfig>? UserExpLevel { get; set; }
    [JsonPropertyName("cardExpLevel")] public List<CardExpLevelConfig>? CardExpLevel { get; set; }
    [JsonPropertyName("monster")] public List<MonsterConfig>? Monster { get; set; }
    [JsonPropertyName("tradeMonster")] public List<TradeMonsterConfig>? TradeMonster { get; set; }
    [JsonPropertyName("monsterEntanglement")] public List<MonsterEntanglementConfig>? MonsterEntanglement { get; set; }
    [JsonPropertyName("npc")] public List<NpcConfig>? Npc { get; set; }
    [JsonPropertyName("monsterSkill")] public List<MonsterSkillConfig>? MonsterSkill { get; set; }
    [JsonPropertyName("monsterAbility")] public List<MonsterAbilityConfig>? MonsterAbility { get; set; }
    [JsonPropertyName("gacha")] public List<GachaConfig>? Gacha { get; set; }
    [JsonPropertyName("gachaProbability")] public List<GachaProbabilityConfig>? GachaProbability { get; set; }
    [JsonPropertyName("gachaContents")] public List<GachaContentsConfig>? GachaContents { get; set; }
    [JsonPropertyName("gachaTrade")] public List<GachaTradeConfig>? GachaTrade { get; set; }
    /// <summary>
    /// The key carries a V2 that the property name lacks. Only the key ties the property to the
    /// data: a file that has just "gachaTradeItem" leaves this null.
    /// </summary>
    [JsonPropertyName("gachaTradeItemV2")] public List<GachaTradeItemConfig>? GachaTradeItem { get; set; }
    /// <summary>
    /// The key and the property share one spelling and the row type has another. Keep the key
    /// letter for letter, or the table is silently left unread.
    /// </summary>
    [JsonPropertyName("gachaGuarentee")] public List<GachaGuaranteeConfig>? GachaGuarentee { get; set; }
    [JsonPropertyName("gachaIntro")] public List<GachaIntroConfig>? GachaIntro { get; set; }
    /// <summary>
    /// Five tables use the DramaConfig row: this one, whose key is "pveDrama", and the event, sub,
    /// gacha intro and wb ones below. They stay separate lists, so a row does not tell which table
    /// it came from, and a change to DramaConfig reaches all five.
    /// </summary>
    [JsonPropertyName("pveDrama")] public List<DramaConfig>? Drama { get; set; }
    [JsonPropertyName("eventDrama")] public List<DramaConfig>? EventDrama { get; set; }
    [JsonPropertyName("subDrama")] public List<DramaConfig>? SubDrama { get; set; }
    [JsonPropertyName("gachaIntroDrama")] public List<DramaConfig>? GachaIntroDrama { get; set; }
    [JsonPropertyName("wbDrama")] public List<DramaConfig>? WbDrama { get; set; }
    [JsonPropertyName("mainChapter")] public List<MainChapterConfig>? MainChapter { get; set; }
    [JsonPropertyName("mainSection")] public List<MainSectionConfig>? MainSection { get; set; }
    [JsonPropertyName("mainEpisode")] public List<MainEpisodeConfig>? MainEpisode { get; set; }
    [JsonPropertyName("mainBattles")] public List<MainBattlesConfig>? MainBattles { get; set; }
    [JsonPropertyName("items")] public List<ItemsConfig>? Items { get; set; }
    [JsonPropertyName("goods")] public List<GoodsConfig>? Goods { get; set; }
    [JsonPropertyName("cardbag")] public List<CardbagConfig>? Cardbag { get; set; }
    [JsonPropertyName("partsSetReward")] public List<PartsSetRewardConfig>? PartsSetReward { get; set; }
    [JsonPropertyName("parts")] public List<PartsConfig>? Parts { get; set; }
    [JsonPropertyName("partsNpc")] public List<PartsNpcConfig>? PartsNpc { get; set; }
    [JsonPropertyName("partsNpcBattles")] public List<PartsNpcBattlesConfig>? PartsNpcBattles { get; set; }
    [JsonPropertyName("sound")] public List<SoundConfig>? Sound { get; set; }
    [JsonPropertyName("guildExpLevel")] public List<GuildExpLevelConfig>? GuildExpLevel { get; set; }
    /// <summary>
    /// The mark is plain metadata. System.Text.Json does not know it and reads or writes this table
    /// like any other, so a table is held back from clients only where code looks for the attribute
    /// and clears or skips the property. Five tables bear it: simulatedGuild, giftCode, person,
    /// iapPromotion and announcement. A new table is unmarked until someone adds it.
    /// </summary>
    [JsonPropertyName("simulatedGuild"), ServerOnly] public List<SimulatedGuildConfig>? SimulatedGuild { get; set; }
    [JsonPropertyName("giftCode"), ServerOnly] public List<GiftCodeConfig>? GiftCode { get; set; }
    [JsonPropertyName("person"), ServerOnly] public List<PersonConfig>? Person { get; set; }
    [JsonPropertyName("rota")] public List<RotaConfig>? Rota { get; set; }
    [JsonPropertyName("eventSettings")] public List<EventSettingsConfig>? EventSettings { get; set; }
    [JsonPropertyName("eventHelpers")] public List<EventHelpersConfig>? EventHelpers { get; set; }
    [JsonPropertyName("eventRankings")] public List<EventRankingsConfig>? EventRankings { get; set; }
    [JsonPropertyName("raidBoss")] public List<RaidBossConfig>? RaidBoss { get; set; }
    [JsonPropertyName("raidBattles")] public List<RaidBattlesConfig>? RaidBattles { get; set; }
    /// <summary>
    /// Tower chapters and episodes reuse the row types of the main story, but towerBattles has a
    /// type of its own. Code written for MainBattlesConfig therefore takes the main and sub battles
    /// and not the tower ones.
    /// </summary>
    [JsonPropertyName("towerChapter")] public List<MainChapterConfig>? TowerChapter { get; set; }
    [JsonPropertyName("towerEpisode")] public List<MainEpisodeConfig>? TowerEpisode { get; set; }
    [JsonPropertyName("towerBattles")] public List<TowerBattlesConfig>? TowerBattles { get; set; }
    [JsonPropertyName("towerTrade")] public List<TowerTradeConfig>? TowerTrade { get; set; }
    [JsonPropertyName("guildRaidBoss")] public List<GuildRaidBossConfig>? GuildRaidBoss { get; set; }
    [JsonPropertyName("routinesTime")] public List<RoutinesTimeConfig>? RoutinesTime { get; set; }
    [JsonPropertyName("routineBattle")] public List<RoutineBattleConfig>? RoutineBattle { get; set; }
    [JsonPropertyName("iapItem")] public List<IapItemConfig>? IapItem { get; set; }
    /// <summary>
    /// Marked server-only, although iapItem just above is not, so client code can count on the
    /// items but must not expect the promotions.
    /// </summary>
    [JsonPropertyName("iapPromotion"), ServerOnly] public List<IapPromotionConfig>? IapPromotion { get; set; }
    [JsonPropertyName("achievement")] public List<AchievementConfig>? Achievement { get; set; }
    [JsonPropertyName("analysis")] public List<AnalysisConfig>? Analysis { get; set; }
    [JsonPropertyName("gachaPromo")] public List<GachaPromoConfig>? GachaPromo { get; set; }
    [JsonPropertyName("loginBonus")] public List<LoginBonusConfig>? LoginBonus { get; set; }
    /// <summary>
    /// Same row type as loginBonus, kept as a second list. Code that looks up a row has to know
    /// which of the two to search.
    /// </summary>
    [JsonPropertyName("loginBonusSpecial")] public List<LoginBonusConfig>? LoginBonusSpecial { get; set; }
    [JsonPropertyName("artist")] public List<ArtistConfig>? Artist { get; set; }
    [JsonPropertyName("announcement"), ServerOnly] public List<AnnouncementConfig>? Announcement { get; set; }
    [JsonPropertyName("banner")] public List<BannerConfig>? Banner { get; set; }
    [JsonPropertyName("homeBg")] public List<HomeBgConfig>? HomeBg { get; set; }
    [JsonPropertyName("homeDrama")] public List<HomeDramaConfig>? HomeDrama { get; set; }
    [JsonPropertyName("tips")] public List<TipConfig>? Tips { get; set; }
    /// <summary>
    /// The digit is part of the key, here and in "tutorialGuide2", so a table named "tutorial"
    /// would not land in this property.
    /// </summary>
    [JsonPropertyName("tutorial2")] public List<TutorialConfig>? Tutorial2 { get; set; }
    [JsonPropertyName("tutorialGuide2")] public List<TutorialGuideConfig>? TutorialGuide2 { get; set; }
    [JsonPropertyName("tutorialMonsterOverride")] public List<TutorialMonsterOverrideConfig>? TutorialMonsterOverride { get; set; }
    [JsonPropertyName("tutorialIntro")] public List<TutorialIntroConfig>? TutorialIntro { get; set; }
    [JsonPropertyName("tutorialIntromovie")] public List<TutorialIntromovieConfig>? TutorialIntromovie { get; set; }
    [JsonPropertyName("randomRaceOverBonus")] public List<RandomRaceOverBonusConfig>? RandomRaceOverBonus { get; set; }
    /// <summary>
    /// Despite the short key, the rows are MonsterSoundEffectConfig. They have nothing in common
    /// with the SoundConfig rows of "sound" as far as the types go.
    /// </summary>
    [JsonPropertyName("soundEffect")] public List<MonsterSoundEffectConfig>? SoundEffect { get; set; }
    [JsonPropertyName("platformAchievement")] public List<PlatformAchievementConfig>? PlatformAchievement { get; set; }
    [JsonPropertyName("monsterReplacement")] public List<MonsterReplacementConfig>? MonsterReplacement { get; set; }
    [JsonPropertyName("subSection")] public List<SubSectionConfig>? SubSection { get; set; }
    /// <summary>
    /// Sub episodes and sub battles share their row types with the main story, while subSection has
    /// its own. A field added to MainEpisodeConfig for one of the tables becomes available in the
    /// main, tower and sub episodes alike.
    /// </summary>
    [JsonPropertyName("subEpisode")] public List<MainEpisodeConfig>? SubEpisode { get; set; }
    [JsonPropertyName("subBattles")] public List<MainBattlesConfig>? SubBattles { get; set; }
    [JsonPropertyName("pvpWeeklyRankingRewards")] public List<PvpWeeklyRankingRewardsConfig>? PvpWeeklyRankingRewards { get; set; }
    [JsonPropertyName("winRateColorEntity")] public List<WinRateColorConfig>? WinRateColorEntity { get; set; }
    [JsonPropertyName("pvpBattleBgImg")] public List<PvpBattleBgImgConfig>? PvpBattleBgImg { get; set; }
    [JsonPropertyName("cardInit")] public List<CardInitConfig>? CardInit { get; set; }
    [JsonPropertyName("wbSettings")] public List<WbSettingsConfig>? WbSettings { get; set; }
    [JsonPropertyName("wbLv")] public List<WbLvConfig>? WbLv { get; set; }
    [JsonPropertyName("wbSkill")] public List<WbSkillConfig>? WbSkill { get; set; }
    [JsonPropertyName("wbRanking")] public List<WbRankingConfig>? WbRanking { get; set; }
    [JsonPropertyName("endlessSetting")] public List<EndlessSettingConfig>? EndlessSetting { get; set; }
    [JsonPropertyName("endlessBattle")] public List<EndlessBattleConfig>? EndlessBattle { get; set; }
    /// <summary>
    /// A further table follows the same pattern: a nullable list, an explicit key and, if clients
    /// must not see it, the ServerOnly mark.
    /// </summary>
    [JsonPropertyName("endlessWave")] public List<EndlessWaveConfig>? EndlessWave { get; set; }
}
