using Pembra.Rpc;

namespace Pembra;

/// <summary>The client's copy of the signed-in player. "user.load" fills it and later answers keep it in step.</summary>
public partial class Player : SceneSingleton<Player>
{
    public const int DefenseTeamIdx = 4;
    public const string KEY_DROP = "drop";
    public const string KEY_REWARD = "reward";
    const int TicksPerBadgePass = 5;
    const string GachaBadge = "gachaIconIndicator";

    // Another player on this device may have cards with the same ids, and a guild with lower numbers on its board.
    static readonly LocalDataType[] OwnMemories =
        [LocalDataType.Monster_Merge_Histories, LocalDataType.Guild_Chat_HighId, LocalDataType.Guild_Raid_Boss_Id];

    readonly Dictionary<int, bool> notificationSettings = [];
    string playerName = "";
    string playerId = "";
    int rareAlertsUpdateInterval = TicksPerBadgePass;
    ZonedDateTime? lastAlertUpdated;

    public string Name
    {
        get => playerName;
        set => LocalData.SaveData(LocalDataType.Player_Name, playerName = value);
    }

    public string PlayerId
    {
        get => playerId;
        set
        {
            if (LocalData.Get<string>(LocalDataType.Player_ID) != value) Array.ForEach(OwnMemories, LocalData.Delete);
            LocalData.SaveData(LocalDataType.Player_ID, playerId = value);
            CrashReportManager.SetUserId(value);
        }
    }

    public int Level { get; set; }
    public long Exp { get; set; }
    public Wallet Wallet { get; set; } = null!;
    public StoryDataModel StoryData { get; set; } = new();
    public GachaModel Gacha { get; set; } = null!;
    public GameTimeZoneInfo timeZoneInfo { get; set; } = null!;
    /// <summary>In minutes.</summary>
    public int UtcOffset { get; set; }
    public string? PnToken { get; set; }
    public List<PushNotificationType>? PnSetting { get; set; }
    public WhisperConnect? WhisperConnectInfo { get; set; }
    public SnAccount? PrimarySnAccount { get; set; }
    public string? PrimarySnAccountName { get; set; }
    public SnAccount? SecondarySnAccount { get; set; }
    public string? SecondarySnAccountName { get; set; }
    public SnAccount? ThirdSnAccount { get; set; }
    public string? ThirdSnAccountName { get; set; }
    public PlayerEnergyData PlayerEnergyData { get; set; } = null!;
    public PlayerEnergyData PvpEnergyData { get; set; } = null!;
    public HashSet<string> BannerIds { get; set; } = [];
    public Dictionary<string, int> GachaTradeItemsStatus { get; set; } = [];
    public Dictionary<string, int> GachaTradeStatus { get; set; } = [];
    public Dictionary<string, int> GachaEnsuranceStatus { get; set; } = [];
    public ZonedDateTime GachaTradeStatusRefreshTime { get; set; } = null!;
    /// <summary>Empty without a guild; changed by <see cref="EnterGuild"/>.</summary>
    public string GuildId { get; set; } = "";
    public BattleReward? LoginBonusBr { get; set; }
    public int LoginDays { get; set; }
    public string? LoginBonusBannerId { get; set; }
    public Dictionary<string, ZonedDateTime> DailyLimitedIap { get; set; } = [];
    public List<string> RedPointAnnouncements { get; set; } = [];
    public List<string> ReceivedAnnouncements { get; set; } = [];
    public Dictionary<string, string>? StatTags { get; set; }
    public string? InviteCode { get; set; }
    public bool InviteCodeUsed { get; set; }
    public int GuildRequest { get; set; }
    public long LatestChatMessageId { get; set; }
    public int FriendMessageCount { get; set; }
    public TeamData Team { get; set; } = new();
    public string CaptainMonsterId { get; set; } = "";
    public int LastPvETeam { get; set; }
    public int LastRoutineTeam { get; set; }
    public int LastTowerTeam { get; set; }
    public int LastPvEBattle { get; set; } = -1;
    public int LastRoutineBattle { get; set; } = -1;
    public int LastTowerBattle { get; set; } = -1;
    public bool NewPvpRecord { get; set; }
    public bool PvpSwitchOn { get; set; }
    public long PvpSwitchLastChangeTime { get; set; }
    public bool NeedToUploadConversionData { get; set; }
    /// <summary>Energy lost to a replayed battle, until the home screen has told the player.</summary>
    public int ReplayLostEnergy { get; set; }
    public ZonedDateTime? LastWorldBossTime { get; set; }
    public bool BanCs { get; set; }

    public bool IsEventTeamVisible => RaidEventManager.IsRunning;

    // The first answer with side data for it is that of the load, which may come before the object starts.
    protected override void AfterAwake() => JRPC.Instance.ServerResponseExtra += handleServerResponseExtra;

    protected override void Started()
    {
        NotificationCenter.GameDidLoad += onGameDidLoad;
        Team.UseNewStrCalMethod = Runtime.getOrDefaultBool("use.new.str.cal.method", false);
    }

    protected override void BeforeDestroy()
    {
        NotificationCenter.GameDidLoad -= onGameDidLoad;
        if (JRPC.Exists) JRPC.Instance.ServerResponseExtra -= handleServerResponseExtra;
    }

    /// <summary>1,234 stays as it is, 12,345 reads "12 k", 12,345,678 reads "12 m".</summary>
    public static string GetMoneyNum(int amount) => amount switch
    {
        >= 10_000_000 => $"{amount / 1_000_000} m",
        >= 10_000 => $"{amount / 1000} k",
        _ => $"{amount:N0}",
    };

    public int GetFriendNumLimit(int lvl = -1) => GameConfig.UserExpLevelMap.findById($"{(lvl == -1 ? Level : lvl)}")?.MaxFriends ?? 30;

    public bool GetNotificationSetting(int notif) => notificationSettings.GetValueOrDefault(notif);

    public void SetNotificationSetting(int notif, bool check) => notificationSettings[notif] = check;

    /// <summary>A refresh only brings the server's copy up to date; what changed arrives as side data.</summary>
    public void PartialRefreshPlayerData(UserRefresh? refresh) { }

    /// <summary>Forgets the trade counts whose day, week or month has ended.</summary>
    public void RefreshGachaTradeStatus()
    {
        var day = GachaTradeStatusRefreshTime.StartOfDay();
        if (NotYet(day.AddDays(1))) return;

        GachaTradeStatus = GachaTradeStatus.Where(trade => GameConfig.GachaTradeMap.findById(trade.Key)?.RefreshableUnit switch
        {
            RefreshableUnit.Never => true,
            RefreshableUnit.Weekly => NotYet(day.NextDayOfWeek(DayOfWeek.Monday)),
            RefreshableUnit.Monthly => NotYet(day.StartOfNextMonth()),
            RefreshableUnit.Monthly15 => NotYet(day.NextMidMonth()),
            _ => false,
        }).ToDictionary();
        GachaTradeStatusRefreshTime = timeZoneInfo.now();
        GachaTradeItemsStatus = [];

        static bool NotYet(ZonedDateTime boundary) => !GameTimeZoneInfo.HasPassed(boundary);
    }

    void onGameDidLoad()
    {
        NotificationCenter.GameDidLoad -= onGameDidLoad;
        StartRoutine(updatePlayer());
    }

    IEnumerator updatePlayer()
    {
        var second = Wait.Seconds(1);
        while (true)
        {
            FollowClocks();
            EventManager.Instance.FollowPhase();
            PlayerEnergyData.updateEnergy();
            PvpEnergyData.updateEnergy();
            if (--rareAlertsUpdateInterval <= 0)
            {
                rareAlertsUpdateInterval = TicksPerBadgePass;
                alertUpdateFunc();
            }
            yield return second;
        }
    }

    void alertUpdateFunc()
    {
        var now = timeZoneInfo.now();
        var summon = GameConfig.GachaMap.findById(GameConst.RareGachaDescId);
        bool free = summon?.findAnyFreeChance(now) is { } period && !Gacha.isFreeChanceUnused(int.Parse(summon.DescId), now, period);
        if (free) AlertManager.Instance.SetAlert(GachaBadge, GachaBadge, 1);
        else AlertManager.Instance.RemoveAlertById(GachaBadge, 1);
        AlertManager.DropPassedEventAlerts();

        if (Level >= GameConst.NavEventLockedLevel)
            RoutineManager.LoadRoutine(() => AlertManager.RaiseRoutineEventAlert(RoutineManager.GetNonPassedModelCount(), true), false);

        lastAlertUpdated ??= now;
        if (lastAlertUpdated.StartOfDay() >= now.StartOfDay()) return;

        // Once a day, and with the new day's goods: raising these badges a second time would take them down again.
        ShopAndIvyManager.Instance.FilterGoods(_ =>
        {
            if (lastAlertUpdated.isTheSameDay(now)) return;
            lastAlertUpdated = now;
            AlertManager.RaiseHalfPriceItemAlert();
            OfferTodaysGems();
        }, lockScreen: false);
    }

    // What was bought yesterday is on sale again, also in a gem shop that stands open.
    static void OfferTodaysGems()
    {
        if (IapManager.IsOpen) IapManager.Instance.GetAllConfigIdsFromServer(_ =>
        {
            AlertManager.RaiseDailyGoldAlert();
            NotificationCenter.RaiseResetBanner();
        }, lockScreen: false);
    }
}
