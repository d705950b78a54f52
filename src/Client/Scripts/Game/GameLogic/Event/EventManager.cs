namespace Pembra;

public enum EventPhase { Preview, Start, Half, End, killed }

/// <summary>What the manager of one kind of event does for <see cref="EventManager"/>.</summary>
public interface IEventKind
{
    /// <summary>Plays the opening drama if it is due. True: the state is fresh, enter at once; false: synchronise first.</summary>
    void ShowIntroDramaFromBanner(Action<bool> callback);

    /// <summary>False leads to the routines instead.</summary>
    void ShowIntroDramaFromMenu(Action<bool> callback) => callback(false);

    void SyncAndShow();
    void AddDramaRead(string dramaId);
    void SetMyRank(EventRankType rankType, int rank) { }
}

/// <summary>Knows which raid, tower or guild raid is current and how far along it is, and is the one way into its screens.</summary>
public partial class EventManager : SceneSingleton<EventManager>
{
    public const string RaidLiveBossAlertKey = "raidLiveBossIndicator";
    public const string RaidRankRewardAlertKey = "raidRankRewardIndicator";
    public const string RaidBossKilledAlertKey = "raidBossKilledIndicator";
    public const string EventIconAlertCategory = AlertManager.EventCategory;
    public const string PictureKind = "Event";

    const int LastPlainTower = 61, LabelsPerTower = 10000;

    EventSettingsConfig? eventSetting;
    RaidEventManager raid = null!;
    TowerEventManager tower = null!;
    GuildRaidEventManager guildRaid = null!;

    public static string CdnPath => CdnPictures.FolderOf(PictureKind);

    static long Now => GameTimeZoneInfo.Current.unixTimeNowMilli() / 1000;

    static IEventKind Kind => GetCurrentEventType() switch
    {
        EventType.Tower => Instance.tower,
        EventType.GuildRaid => Instance.guildRaid,
        _ => Instance.raid,
    };

    protected override void AfterAwake()
    {
        Directory.CreateDirectory(CdnPath);
        raid = Node.Add<RaidEventManager>();
        tower = Node.Add<TowerEventManager>();
        guildRaid = Node.Add<GuildRaidEventManager>();
    }

    /// <summary>An event that is over stays current until a later one is found.</summary>
    /// <param name="fromSave">The row found last time will do.</param>
    public static EventSettingsConfig? GetCurrentEventConfig(bool fromSave)
    {
        if (!Exists) return null;
        if (fromSave && Instance.eventSetting is { } known) return known;
        foreach (var row in GameConfig.EventSettingsMap.allValue)
            if (PhaseOf(row) is not (EventPhase.Preview or EventPhase.killed)) return Instance.eventSetting = row;
        return Instance.eventSetting;
    }

    public static EventPhase GetCurrentEventPhase(bool fromSave) => PhaseOf(GetCurrentEventConfig(fromSave));

    public static EventPhase PhaseOf(EventSettingsConfig? row)
    {
        long now = Now;
        if (row is null || now < row.EventStartTime.toUnixTime()) return EventPhase.Preview;
        if (now > row.EventKillTime.toUnixTime()) return EventPhase.killed;
        if (now > row.EventEndTime.toUnixTime()) return EventPhase.End;
        return now >= row.EventHalfTime.toUnixTime() ? EventPhase.Half : EventPhase.Start;
    }

    public static bool IsCurrentEventActive(bool fromSave) => GetCurrentEventConfig(fromSave) is { } row
        && Player.Instance.Level >= row.MinUserLevel && PhaseOf(row) is EventPhase.Start or EventPhase.Half or EventPhase.End;

    public static bool IsCurrentEventKilled() => GetCurrentEventPhase(true) == EventPhase.killed;

    public static bool IsCurrentEventBeforeEnd(bool fromSave) => IsCurrentEventActive(fromSave) && GetCurrentEventPhase(true) != EventPhase.End;

    /// <summary>A manager's state is worth keeping only while this holds for its event.</summary>
    public static bool IsCurrent(string? eventId) => eventId != null && eventId == GetCurrentEventConfig(true)?.DescId;

    public static EventType GetCurrentEventType() =>
        GetCurrentEventConfig(true) is { EventType: EventType.Tower or EventType.GuildRaid } row ? row.EventType : EventType.Raid;

    public static int GetCurrentEventAssetID() => GetCurrentEventConfig(false) is { } row ? ConfigNumber.Parse(row.AssetsId) : -1;

    public static bool IsEventLoopTower() => GetCurrentEventConfig(false) is { } row && ConfigNumber.Parse(row.DescId) > LastPlainTower;

    public static string GetTowerEventLabelID(string desID) => $"{ConfigNumber.Parse(desID) + GetCurrentEventAssetID() * LabelsPerTower}";

    public static string TowerChapterTitle(string desID) => IsEventLoopTower()
        ? LocManager.TowerChapterTitle("NewTowerChapter", GetTowerEventLabelID(desID))
        : LocManager.TowerChapterTitle("TowerChapter", desID);

    public static string TowerEpisodeTitle(string desID) => IsEventLoopTower()
        ? LocManager.TowerEpisodeTitle("NewTowerEpisode", GetTowerEventLabelID(desID))
        : LocManager.TowerEpisodeTitle("TowerEpisode", desID);

    public static string GetBossName() => GetCurrentEventConfig(true) is { } row ? LocManager.MonsterName(row.BossId) : "";

    public static Vector2 GetEventNamePos() => GetCurrentEventConfig(true)?.EventNamePosition.Split(';') is [var x, var y, ..]
        ? new(ConfigNumber.Parse<float>(x), ConfigNumber.Parse<float>(y))
        : default;

    /// <summary>The way in from a banner.</summary>
    public static void ShowEventScreen()
    {
        var phase = GetCurrentEventPhase(false);
        if (phase == EventPhase.Preview) return;
        if (phase == EventPhase.killed) ShowOverNotice();
        else ShowIntroDramaFromBanner(isFresh =>
        {
            if (isFresh) EnterEventScreen();
            else SyncAndShowEventScreen();
        });
    }

    public static GenericDialog ShowOverNotice() => Notices.Closable("title_notice", "raid_pass_kill_time", "btn_ok");

    public static void ShowIntroDramaFromBanner(Action<bool> callback)
    {
        if (IsCurrentEventActive(false)) Kind.ShowIntroDramaFromBanner(callback);
        else callback(false);
    }

    public static void ShowIntroDramaFromMenu(Action<bool> callback)
    {
        if (IsCurrentEventActive(false)) Kind.ShowIntroDramaFromMenu(callback);
        else callback(false);
    }

    public static void ShowIntroDramaFromTab(Action<bool> callback)
    {
        if (IsCurrentEventActive(false) && GetCurrentEventType() == EventType.GuildRaid) Instance.guildRaid.ShowIntroDramaFromTab(callback);
        else callback(false);
    }

    public static void EnterEventScreen()
    {
        var type = GetCurrentEventType();
        if (type == EventType.GuildRaid) GuildScreen.Show(GuildScreen.ActivityTab);
        else EventAssetsLoadingUI.CheckEventAssetsDownload(_ => EnterRaidTowerScreen(type));
    }

    public static void EnterRaidTowerScreen(EventType eType)
    {
        if (eType == EventType.Tower) TowerEventScreen.Show(TowerEventToggleView.MAIN_VIEW);
        else if (eType == EventType.Raid) RaidBossEventScreen.Show(RaidBossEventToggleView.MAIN_VIEW);
    }

    public static void SyncAndShowEventScreen() => Kind.SyncAndShow();

    public static void PlayEventMusic(bool force) => EventAssetsHelper.PlayEventHomeMusic(force);
}
