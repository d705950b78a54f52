/*
 * Gives the game one static place to read its tuning values. Nearly all of the getters forward to
 * a single Tunables object, which ParseConsts replaces with the one from the loaded tables, so a
 * caller sees the new numbers at its next read. Before the first ParseConsts call they answer from
 * Tunables.Blank, so loading has to come before any code that needs real values. ParseConsts also
 * refreshes one flag from the runtime settings and may store a loading card locally. Platform,
 * setting names and deployment keys sit beside the tuning values but do not change with the
 * tables.
 */
namespace Pembra;

/// <summary>
/// The members have no explicit numbers, so the order sets them: TestPlatform is 0, Apple 1,
/// GooglePlay 2, AliPay 3, P99 4, and the placeholders run from 5 to 12. The digit in a
/// placeholder's name is not its value: PlaceHolder2 is 5. Add new names at the end if a number may
/// have been stored or sent, since an insertion renumbers what follows.
/// </summary>
public enum PlatformSku
{
    TestPlatform, Apple, GooglePlay, AliPay, P99,
    PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>The tuning values of the running game; <see cref="Tunables"/> has their keys, defaults and units.</summary>
public static class GameConst
{
    /// <summary>
    /// The one piece of state behind the forwarding getters. It starts as Blank rather than null,
    /// so a getter used before the first load does not fail on a missing object. A load swaps the
    /// whole reference and never edits single values here, but there is no lock: code that reads
    /// two getters around a load can get one old and one new value.
    /// </summary>
    static Tunables values = Tunables.Blank;

    /// <summary>
    /// Unlike its neighbours this is stored here, not forwarded. It is false until ParseConsts runs
    /// and then keeps what the runtime setting said at that moment, so a later change of the
    /// setting shows only after the next ParseConsts call.
    /// </summary>
    public static bool GuildRaidEnabled { get; private set; }

    /// <summary>
    /// Each getter from here on reads through the values field at every call and caches nothing.
    /// Code that copies a result into its own field keeps the old number after a reload. To add a
    /// tuning value, add it to Tunables first and then forward it here.
    /// </summary>
    public static double AnalyticsSampleRate => values.AnalyticsSampleRate;
    public static int BattleCost => values.BattleCost;
    public static int WaveMaxTime => values.WaveMaxTime;
    public static float RandomDamage => values.RandomDamage;
    public static float DamageArgA => values.DamageArgA;
    public static float DamageArgB => values.DamageArgB;
    public static float AddHPArgA => values.AddHPArgA;
    /// <summary>
    /// The crit factors and the crit rates are not a full set of pairs: Common and Super have both,
    /// Ftue has only an Arg, and BigCritRate below has only a rate. Do not assume that each kind
    /// has its partner.
    /// </summary>
    public static float CommonCritArg => values.CommonCritArg;
    public static float SuperCritArg => values.SuperCritArg;
    public static float FtueCritArg => values.FtueCritArg;
    public static float CommonCritRate => values.CommonCritRate;
    public static float BigCritRate => values.BigCritRate;
    public static float SuperCritRate => values.SuperCritRate;
    public static int MaxDamage => values.MaxDamage;
    public static int BattleTeamNumLimit => values.BattleTeamNumLimit;
    public static float AttackRateA => values.AttackRateA;
    public static float AttackRateB => values.AttackRateB;
    public static float AttackRateC => values.AttackRateC;
    public static int PVPBattleTime => values.PVPBattleTime;
    public static int PVPBuffTopData => values.PVPBuffTopData;
    public static float PVPHPTimes => values.PVPHPTimes;
    public static float PVPDefHpRate => values.PVPDefHpRate;
    public static int PVPSkillPointInit => values.PVPSkillPointInit;
    public static float PVPSkillPointDrop => values.PVPSkillPointDrop;
    public static float PVPKillEnemyPointDropRate => values.PVPKillEnemyPointDropRate;
    public static float PVPDeadPointDropRate => values.PVPDeadPointDropRate;
    public static int PVPEnemyEnergyInit => values.PVPEnemyEnergyInit;
    public static int PVPKillEnergy => values.PVPKillEnergy;
    public static int PVPDeadEnergy => values.PVPDeadEnergy;
    public static int DotPerDamage => values.DotPerDamage;
    public static float WaveRecover => values.WaveRecover;
    public static float RaidSkillPointDropCD => values.RaidSkillPointDropCD;
    public static int SkillEnergyAttack => values.SkillEnergyAttack;
    public static int SkillEnergyDamage => values.SkillEnergyDamage;
    public static int SkillEnergyDamageConst => values.SkillEnergyDamageConst;
    public static int SkillEnergyKill => values.SkillEnergyKill;
    /// <summary>
    /// This class does not clamp anything to the minimum and maximum, nor check that the first is
    /// below the second. They are two separate reads, so fetch both together when they have to
    /// belong to the same load. The same goes for Shield_Min and Shield_Max.
    /// </summary>
    public static int SkillEnergyMin => values.SkillEnergyMin;
    public static int SkillEnergyMax => values.SkillEnergyMax;
    public static int SkillEnergyWaveFinished => values.SkillEnergyWaveFinished;
    public static int MaxSkillPoints => values.MaxSkillPoints;
    public static float SkillPointMemberRate => values.SkillPointMemberRate;
    public static float SkillPointTimeCD => values.SkillPointTimeCD;
    public static float SkillPointFtueTimeCD => values.SkillPointFtueTimeCD;
    public static float SkillPointStayTime => values.SkillPointStayTime;
    public static float SkillAiCD => values.SkillAiCD;
    public static float SkillPointDropRateDamageOver => values.SkillPointDropRateDamageOver;
    public static float SkillPointDropRateDamageOverMax => values.SkillPointDropRateDamageOverMax;
    public static float SkillPointDropRateSkillKilled => values.SkillPointDropRateSkillKilled;
    public static float AutoSkillCastCD => values.AutoSkillCastCD;
    public static float HP_Danger => values.HP_Danger;
    public static float HP_Full => values.HP_Full;
    public static float SkillEffectSelfDanger => values.SkillEffectSelfDanger;
    public static float SkillEffectHealAnyDanger => values.SkillEffectHealAnyDanger;
    public static float SkillEffecthealAllFull => values.SkillEffecthealAllFull;
    public static float DamageExceedRate => values.DamageExceedRate;
    public static float RaidBossScale => values.RaidBossScale;
    public static int RaidSearchGainXP => values.RaidSearchGainXP;
    public static int BattleTotalHPStar => values.BattleTotalHPStar;
    public static float BattleGlobalShield => values.BattleGlobalShield;
    public static float BattleMaxChit => values.BattleMaxChit;
    public static float Shield_Max => values.Shield_Max;
    public static float Shield_Min => values.Shield_Min;
    public static int Max_Normal_Attack => values.Max_Normal_Attack;
    public static int Max_Skill_Attack => values.Max_Skill_Attack;
    public static int SpeedX2Level => values.SpeedX2Level;
    public static float SkillMinusCostCD => values.SkillMinusCostCD;
    /// <summary>
    /// Hands on the dictionary that values returns, and no copy is made here. Treat it as
    /// read-only: if it is the stored object, a change by one caller would reach all the others
    /// until the next load. GetRaritySubRate reads it with a fallback, whereas indexing it directly
    /// throws for a missing key.
    /// </summary>
    public static Dictionary<int, float> rarityRateDic => values.rarityRateDic;
    public static float LeaderBonus => values.LeaderBonus;
    public static float RaceAboveLeader => values.RaceAboveLeader;
    public static float RaceAboveMember => values.RaceAboveMember;
    public static float RaceAboveAssitant => values.RaceAboveAssitant;
    public static float MonsterSlotSameTypeRate => values.MonsterSlotSameTypeRate;
    public static float MonsterSlotSaverTypeRate => values.MonsterSlotSaverTypeRate;
    /// <summary>
    /// Raw text, passed on without parsing or checking. A badly formed entry is noticed only where
    /// the text is used, not when the tables are loaded.
    /// </summary>
    public static string MonsterSlotLVConfig => values.MonsterSlotLVConfig;
    public static int MonsterMainSlotLV => values.MonsterMainSlotLV;
    public static int MonsterSlotMinLV => values.MonsterSlotMinLV;
    public static float PVPDebuffMiss => values.PVPDebuffMiss;
    public static float PVPDisCutRate => values.PVPDisCutRate;
    public static int PvpMaxEnergy => values.PvpMaxEnergy;
    public static int PvpEnergyRecoverTime => values.PvpEnergyRecoverTime;
    public static int PvpEnergyCost => values.PvpEnergyCost;
    public static int PvpRateBottom => values.PvpRateBottom;
    public static int PvpOnOffCooldownMin => values.PvpOnOffCooldownMin;
    public static int PvpMinCardLevelInTeam => values.PvpMinCardLevelInTeam;
    public static int ExceedCardPvpPointCost => values.ExceedCardPvpPointCost;
    public static int ExceedCardMergeExp => values.ExceedCardMergeExp;
    /// <summary>
    /// An array beside the single ExceedCardMergeExp, from which it differs by one letter. Its
    /// length comes from the data and is not checked here, so a caller has to keep its index below
    /// Length or get an IndexOutOfRangeException.
    /// </summary>
    public static int[] ExceedCardMergeExps => values.ExceedCardMergeExps;
    /// <summary>
    /// The merge factors are double, while most battle values are float. Mixing the two widens the
    /// float without repairing its rounding: 0.1f becomes about 0.100000001 as a double, which can
    /// tip a result that is floored afterwards.
    /// </summary>
    public static double MergeParam1 => values.MergeParam1;
    public static double MergeParam2 => values.MergeParam2;
    /// <summary>
    /// There are two sets of these arrays, with and without the suffix 2, and the choice between
    /// them is left to the caller. Nothing here makes the card and maga arrays equally long, so do
    /// not use the length of one as the bound for another.
    /// </summary>
    public static int[] MergeMultiCardMultiplier => values.MergeMultiCardMultiplier;
    public static int[] MergeMultiMagaMultiplier => values.MergeMultiMagaMultiplier;
    public static int[] MergeMultiCardMultiplier2 => values.MergeMultiCardMultiplier2;
    public static int[] MergeMultiMagaMultiplier2 => values.MergeMultiMagaMultiplier2;
    public static double MergeUpSameCardMultiplier => values.MergeUpSameCardMultiplier;
    public static double MergeUpSameAttrMultiplier => values.MergeUpSameAttrMultiplier;
    public static double MergeCoinsPerExp => values.MergeCoinsPerExp;
    public static int[] MergeMultiCoinMegaExp => values.MergeMultiCoinMegaExp;
    public static int[] MergeMultiCoinMegaExp2 => values.MergeMultiCoinMegaExp2;
    public static int FirstLevelCardbagCapacity => values.FirstLevelCardbagCapacity;
    public static int MaxCardbagCapacityLimit => values.MaxCardbagCapacityLimit;
    public static string FreeGachaDescId => values.FreeGachaDescId;
    public static string RareGachaDescId => values.RareGachaDescId;
    public static string[] GuildNoticeMessageIds => values.GuildNoticeMessageIds;
    public static string GuildPoster => values.GuildPoster;
    public static int GuildCreateCostCoin => values.GuildCreateCostCoin;
    /// <summary>
    /// A List, so callers could add or remove entries as well as change them. Only read it, or work
    /// on a copy of your own.
    /// </summary>
    public static List<int> reviveTimes => values.reviveTimes;
    public static float TowerDropBaseDistance => values.TowerDropBaseDistance;
    public static float TowerDropXposRand => values.TowerDropXposRand;
    public static float TowerDropYposRand => values.TowerDropYposRand;
    public static float TowerDropTimeRange => values.TowerDropTimeRange;
    public static float TowerDropStartDelay => values.TowerDropStartDelay;
    public static int EventPointIconVersion => values.EventPointIconVersion;
    public static float CamShakePerDMG => values.CamShakePerDMG;
    /// <summary>
    /// Spelled CamShame, as is CamShameMax below, so a search for CamShake misses these two limits.
    /// </summary>
    public static float CamShameMin => values.CamShameMin;
    public static float CamShakeSkillDamageMin => values.CamShakeSkillDamageMin;
    public static float CamShakeCRITMin => values.CamShakeCRITMin;
    public static float CamShameMax => values.CamShameMax;
    public static float CamShakeTimePerShake => values.CamShakeTimePerShake;
    public static float CamShakeDecreasePerShake => values.CamShakeDecreasePerShake;
    public static int GuildDonateCoinBase => values.GuildDonateCoinBase;
    /// <summary>
    /// A double next to the int base. Combining them gives a double, so the caller must round or
    /// cast to get whole coins, and a plain cast to int cuts the fraction: 150.9 becomes 150.
    /// </summary>
    public static double GuildDonateCoinIncrease => values.GuildDonateCoinIncrease;
    public static int GuildDonateCoinFloorFactor => values.GuildDonateCoinFloorFactor;
    public static string GuildDonateRewardString => values.GuildDonateRewardString;
    public static string[] SellMonsterRarityReward => values.SellMonsterRarityReward;
    public static string[] SellMagaRarityReward => values.SellMagaRarityReward;
    public static int SellCardCoinsPerLevel => values.SellCardCoinsPerLevel;
    public static string[] SellCoinMagaReward => values.SellCoinMagaReward;
    public static int EnergyRecoveryTime => values.EnergyRecoveryTime;
    public static float GameHoldTime => values.GameHoldTime;
    /// <summary>
    /// The locked levels from here to MoreGuildLockedLevel are bare numbers. The comparison with a
    /// player's level is made by the callers, so they must all agree on whether the level itself
    /// already counts as unlocked.
    /// </summary>
    public static int NavHomeLockedLevel => values.NavHomeLockedLevel;
    public static int NavPVELockedLevel => values.NavPVELockedLevel;
    public static int NavMergeLockedLevel => values.NavMergeLockedLevel;
    public static int NavGachaLockedLevel => values.NavGachaLockedLevel;
    public static int NavEventLockedLevel => values.NavEventLockedLevel;
    public static int NavMoreLockedLevel => values.NavMoreLockedLevel;
    public static int MoreTeamLockedLevel => values.MoreTeamLockedLevel;
    public static int MoreCollectLockedLevel => values.MoreCollectLockedLevel;
    public static int MoreSellLockedLevel => values.MoreSellLockedLevel;
    public static int MoreMonstersLockedLevel => values.MoreMonstersLockedLevel;
    public static int MoreAchievementLockedLevel => values.MoreAchievementLockedLevel;
    public static int MoreItemsLockedLevel => values.MoreItemsLockedLevel;
    public static int MoreGoldLockedLevel => values.MoreGoldLockedLevel;
    public static int MoreFriendsLockedLevel => values.MoreFriendsLockedLevel;
    public static int MoreMailboxLockedLevel => values.MoreMailboxLockedLevel;
    public static int MoreSettingLockedLevel => values.MoreSettingLockedLevel;
    public static int MoreGuildLockedLevel => values.MoreGuildLockedLevel;
    public static float DramaLineSpeakerSpeedParameter => values.DramaLineSpeakerSpeedParameter;
    public static int NewDramaCanSkipLineCount => values.NewDramaCanSkipLineCount;
    public static int GuildDonateXpParam => values.GuildDonateXpParam;
    public static int[] CardEnergyCosts => values.CardEnergyCosts;
    public static int EventGachaCost => values.EventGachaCost;
    /// <summary>
    /// Factors held in an array of double. The position chooses the factor, so a reordering in the
    /// data changes results without any error.
    /// </summary>
    public static double[] TeamStrTargetMultiplier => values.TeamStrTargetMultiplier;
    public static int EventTeamMinEnergy => values.EventTeamMinEnergy;
    public static int EventTeamMaxEnergy => values.EventTeamMaxEnergy;
    public static int EventOpenMultiAttackLevel => values.EventOpenMultiAttackLevel;
    public static int EventRaidBossDamage => values.EventRaidBossDamage;
    public static int InputInviteCodeMaxLevel => values.InputInviteCodeMaxLevel;
    public static string DailyGoldItemDescId => values.DailyGoldItemDescId;
    public static string HalfPriceDailyItem => values.HalfPriceDailyItem;
    public static int[] MagaMergeCoin => values.MagaMergeCoin;
    public static int MonsterUnmergeCost => values.MonsterUnmergeCost;
    /// <summary>
    /// Times in this group are int, while WorldBossKillSkillCD and WorldBossSummonCD are float. The
    /// type says nothing about the unit, so look it up in Tunables before adding or comparing two
    /// of them.
    /// </summary>
    public static int WorldBossWaitTime => values.WorldBossWaitTime;
    public static int WorldBossBattleCDTime => values.WorldBossBattleCDTime;
    public static int WorldBossDefaultBalanceTime => values.WorldBossDefaultBalanceTime;
    public static int WorldBossCDLNTime => values.WorldBossCDLNTime;
    public static int WorldBossCostEnergy => values.WorldBossCostEnergy;
    public static int WorldBossBattleTime => values.WorldBossBattleTime;
    public static int WorldBossInitSkillPoint => values.WorldBossInitSkillPoint;
    public static float WorldBossPointDropRate => values.WorldBossPointDropRate;
    public static float WorldBossKillSkillCD => values.WorldBossKillSkillCD;
    /// <summary>
    /// A string amid numeric values. It cannot be compared with a number of hit points as it
    /// stands, and this class does not convert it.
    /// </summary>
    public static string WorldBossKillSkillHP => values.WorldBossKillSkillHP;
    public static int WorldBossKillSkillDamage => values.WorldBossKillSkillDamage;
    public static int WorldBossKillSkillTime => values.WorldBossKillSkillTime;
    public static float WorldBossKillSkillStart => values.WorldBossKillSkillStart;
    public static float WorldBossKillSkillAttack => values.WorldBossKillSkillAttack;
    /// <summary>
    /// This switch comes from the tables and so changes with them, in contrast to GuildRaidEnabled,
    /// which comes from a runtime setting.
    /// </summary>
    public static bool WorldBossSummonEnabled => values.WorldBossSummonEnabled;
    public static float WorldBossSummonCD => values.WorldBossSummonCD;
    public static int WorldBossSummonLV => values.WorldBossSummonLV;
    public static int WorldBossSummonMAX => values.WorldBossSummonMAX;
    public static int WorldBossUserMinLevel => values.WorldBossUserMinLevel;
    public static int EndlessCastEnergy => values.EndlessCastEnergy;
    public static int EndlessSkillCD => values.EndlessSkillCD;
    public static int EndlessWavePoint => values.EndlessWavePoint;
    public static int EndlessOpenLevel => values.EndlessOpenLevel;
    public static int EndlessGainMaxEnergy => values.EndlessGainMaxEnergy;
    public static int AuctionEffectiveTimeMin => values.AuctionEffectiveTimeMin;
    public static int AuctionUnderTimeMin => values.AuctionUnderTimeMin;
    public static double AuctionTax => values.AuctionTax;
    public static int AuctionLevelLimit => values.AuctionLevelLimit;
    public static int MailBoxForceRefreshMinutes => values.MailBoxForceRefreshMinutes;
    public static bool DisableForceRevoke => values.DisableForceRevoke;
    /// <summary>
    /// Being a set, it holds each id once and promises no order. Use it for Contains tests, not to
    /// decide which item goes first.
    /// </summary>
    public static HashSet<string> BatchUseRecoveryItemIds => values.BatchUseRecoveryItemIds;
    public static int GachaFreePointSummonMultiLimit => values.GachaFreePointSummonMultiLimit;
    public static int FriendAssistantsRefreshInterval => values.FriendAssistantsRefreshInterval;

    // What no table decides: names of runtime settings, the platform, and the keys of the deployment.
    public const PlatformSku PLATFORM = PlatformSku.GooglePlay;

    /// <summary>
    /// Ends in a dot because it is only the front of a name: the full setting name needs a further
    /// part appended.
    /// </summary>
    public const string RUNTIME_REVIEW_URL_PREFIX = "app.review.url.";
    public const string RUNTIME_ENABLE_REMOTE_LOG = "enable.remote.log";
    public const string RUNTIME_FB_INIT_STARTUP = "initfb.startup";
    public const string RUNTIME_FB_INIT_STARTUP_CN = "initfb.startup.cn";
    public const string RUNTIME_USE_STR_NEW_METHOD = "use.new.str.cal.method";
    public const string RUNTIME_CHINA_ELB_RESOLVER = "china.elb.resolver";
    public const string RUNTIME_JRPC_CONNECT_TIMEOUT = "jrpc.connect.timeout";
    public const string RUNTIME_JRPC_HTTP_TIMEOUT = "jrpc.http.timeout";
    public const string RUNTIME_JRPC_METHOD_TIMEOUT = "jrpc.method.timeout";
    public const string RUNTIME_JRPC_DEBUG_CONNECT = "jrpc.debug.connect";
    public const string RUNTIME_JRPC_CONNECT_STATS = "jrpc.send.connect.stats";
    public const string RUNTIME_JRPC_DISABLE_KEEP_ALIVE = "jrpc.disable.keepalive";
    public const string RUNTIME_JRPC_DISABLE_KEEP_ALIVE_CN_PROXY = "jrpc.disable.keepalive.cn.proxy";
    /// <summary>
    /// The spelling inside the string is the one that counts at lookup. Tidying it would ask for a
    /// different setting.
    /// </summary>
    public const string RUNTIME_JRPC_HTTP_IDEL = "jrpc.httpclient.idel";
    public const string RUNTIME_JRPC_MAX_CONNECTION_PER_HOME = "jrpc.httpclient.maxconn.perhost";

    /// <summary>
    /// Read from the current deployment at every call, as is the token below. A change of
    /// Deployment.Current takes effect at once, with no need to run ParseConsts.
    /// </summary>
    public static string MainConfigDecryptKey => Deployment.Current.MainConfigDecryptKey;
    public static string PRODUCT_ANALYTICS_TOKEN => Deployment.Current.PRODUCT_ANALYTICS_TOKEN;
    /// <summary>
    /// Takes its first value from RpcWire once, when this class is initialised. After that it is
    /// independent: an assignment here does not alter RpcWire.CipherVersion, and loading tables
    /// does not reset it.
    /// </summary>
    public static string EncyptVersion { get; set; } = RpcWire.CipherVersion;

    // Seeds at first; start-up completes each with its piece.
    public static string EncyptSalt { get => field ?? Deployment.Current.Seeds[nameof(EncyptSalt)]; set; }
    /// <summary>
    /// The backing field is null at first, so each read fetches the seed and does not store it.
    /// Once a value is set, the seed is no longer consulted, and setting null brings it back.
    /// Appending reads through the getter: with seed "ab", += "cd" stores "abcd", and doing it
    /// again stores "abcdcd", so each piece must be added just once. The property's name is also
    /// its key in Seeds, so rename both together.
    /// </summary>
    public static string DefaultPassword { get => field ?? Deployment.Current.Seeds[nameof(DefaultPassword)]; set; }
    public static string PasswordSalt { get => field ?? Deployment.Current.Seeds[nameof(PasswordSalt)]; set; }
    public static string AssetsSalt { get => field ?? Deployment.Current.Seeds[nameof(AssetsSalt)]; set; }
    public static string AssetsPassword { get => field ?? Deployment.Current.Seeds[nameof(AssetsPassword)]; set; }
    public static string AssetsPasswordSalt { get => field ?? Deployment.Current.Seeds[nameof(AssetsPasswordSalt)]; set; }
    /// <summary>
    /// Kept as text like the others. Its length and form are not checked here, so an unfit value
    /// shows up only where it is used.
    /// </summary>
    public static string AssetIV { get => field ?? Deployment.Current.Seeds[nameof(AssetIV)]; set; }

    /// <summary>Takes over the values of the tables just loaded. They outlive a restart, until the next load.</summary>
    public static void ParseConsts()
    {
        // Must come first, because the loading card below is read from the new values. It also
        // means that if a later step throws, the new tuning values are already in force. The
        // tables have to be loaded before this call.
        values = GameConfig.Tables.Const;
        // The second argument is the fallback, so guild raids stay off unless the runtime settings
        // turn them on.
        GuildRaidEnabled = Runtime.getOrDefaultBool("event.guild.raid.enabled", false);
        // The card goes to local storage so that it can be read without the tables. When the test
        // fails nothing is written or cleared, and a card saved by an earlier load stays in place.
        if (values.InitLoadingCard != "") LocalData.SaveData(LocalDataType.Game_Init_LoadCard, values.InitLoadingCard);
    }

    /// <summary>
    /// A rarity that the dictionary lacks gives 0 and no exception. With only {1: 0.5} loaded, 1
    /// returns 0.5 and 2 returns 0, so a caller cannot tell a missing entry from a real rate of 0,
    /// and multiplying by the result wipes out the product.
    /// </summary>
    public static float GetRaritySubRate(int raritySub) => rarityRateDic.GetValueOrDefault(raritySub);
}
