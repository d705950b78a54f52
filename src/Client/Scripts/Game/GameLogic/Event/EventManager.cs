/*
 * Decides which configured event is current, works out its phase from the clock and passes event
 * work to the IEventKind for its type. The row found last is saved in eventSetting, and most
 * questions are answered from it, while a call with fromSave false searches the table again. The
 * way in runs from ShowEventScreen through an intro drama to a sync or straight to the kind's
 * screen. Dramas, rankings and reward claims go through here too, and they share the open drama
 * and MyRanks through Instance.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra;

/// <summary>
/// Preview also stands for having no event at all. End is the time between an event's end and its
/// kill time.
/// </summary>
public enum EventPhase { Preview, Start, Half, End, killed }

/// <summary>Knows which raid, tower or guild raid is current and how far along it is, and is the one way into its screens.</summary>
public class EventManager : SceneSingleton<EventManager>
{
    public const string RaidLiveBossAlertKey = "raidLiveBossIndicator";
    public const string RaidRankRewardAlertKey = "raidRankRewardIndicator";
    public const string RaidBossKilledAlertKey = "raidBossKilledIndicator";
    public const string EventIconAlertCategory = AlertManager.EventCategory;
    public const string PictureKind = "Event";

    /// <summary>
    /// Towers with an id up to 61 use the plain labels. The second number is the space between the
    /// labels of two towers, so a desID has to stay below 10000 to keep them apart.
    /// </summary>
    const int LastPlainTower = 61, LabelsPerTower = 10000;
    public const float BlackTime = 0.5f;

    /// <summary>
    /// Kind is looked up when the question is asked, so it reaches the kind that is current at that
    /// moment.
    /// </summary>
    readonly PatientQuestion news = new(ended => Kind.FetchStanding(ended));

    EventSettingsConfig? eventSetting;
    /// <summary>
    /// Empty until AfterAwake; Kind can't be read before that.
    /// </summary>
    Dictionary<EventType, IEventKind> kinds = [];
    DramaScreen? currentDrama;

    public static string CdnPath => CdnPictures.FolderOf(PictureKind);

    /// <summary>The player's standing as the last list of each ranking told it.</summary>
    public Dictionary<EventRankType, MyRankModel> MyRanks { get; } =
        new() { [EventRankType.Half1] = new(), [EventRankType.Half2] = new(), [EventRankType.All] = new() };

    /// <summary>The kind of the current event, or of the last; the raid while there has been none.</summary>
    public static IEventKind Kind => Instance.kinds[GetCurrentEventType()];

    protected override void AfterAwake()
    {
        Directory.CreateDirectory(CdnPath);
        var raid = Node.Add<RaidEventManager>();
        var tower = Node.Add<TowerEventManager>();
        var guildRaid = Node.Add<GuildRaidEventManager>();
        // Raid has to be among these, as GetCurrentEventType falls back to it.
        kinds = new()
        {
            [EventType.Raid] = raid,
            [EventType.Tower] = tower,
            [EventType.GuildRaid] = guildRaid,
        };
    }

    /// <summary>An event that is over stays current until a later one is found.</summary>
    /// <param name="fromSave">The row found last time will do.</param>
    public static EventSettingsConfig? GetCurrentEventConfig(bool fromSave)
    {
        if (!Exists) return null;
        // A saved row is returned even after its event was killed, and a newer event goes
        // unnoticed until someone asks with false.
        if (fromSave && Instance.eventSetting is { } known) return known;
        // The first row in its start, half or end phase wins, so the table's order decides between
        // events that overlap.
        foreach (var row in GameConfig.EventSettingsMap.allValue)
            if (PhaseOf(row) is not (EventPhase.Preview or EventPhase.killed)) return Instance.eventSetting = row;
        return Instance.eventSetting;
    }

    /// <summary>To be called every second: a half that has ended may have brought a rank reward, and only the server knows.</summary>
    public void FollowPhase()
    {
        var phase = GetCurrentEventPhase(true);
        // Asks while the standing held by the kind is from another phase than the clock's. Without
        // a standing there is nothing to compare, and nothing is asked.
        news.AskWhile(phase is EventPhase.Half or EventPhase.End && Kind.Standing is { } known && known.Phase != phase);
    }

    public static EventPhase GetCurrentEventPhase(bool fromSave) => PhaseOf(GetCurrentEventConfig(fromSave));

    public static EventPhase PhaseOf(EventSettingsConfig? row)
    {
        if (row is null || !GameTimeZoneInfo.HasPassed(row.EventStartTime)) return EventPhase.Preview;
        // The latest limit is tested first, because an event past its kill time is past its end
        // time as well.
        if (IsOver(row.EventKillTime)) return EventPhase.killed;
        if (IsOver(row.EventEndTime)) return EventPhase.End;
        return GameTimeZoneInfo.HasPassed(row.EventHalfTime) ? EventPhase.Half : EventPhase.Start;

        // End and kill times name the last second that still counts: an end at 1000 is tested as
        // 1001. The start and half times are tested as they are.
        static bool IsOver(ZonedDateTime lastSecond) => GameTimeZoneInfo.HasPassed(lastSecond.toUnixTime() + 1);
    }

    /// <summary>
    /// The end phase still counts as active, and a player below the event's level has no active
    /// event. The phase needs testing here because a saved row may have been killed.
    /// </summary>
    public static bool IsCurrentEventActive(bool fromSave) => GetCurrentEventConfig(fromSave) is { } row
        && Player.Instance.Level >= row.MinUserLevel && PhaseOf(row) is EventPhase.Start or EventPhase.Half or EventPhase.End;

    public static bool IsCurrentEventKilled() => GetCurrentEventPhase(true) == EventPhase.killed;

    /// <summary>
    /// The first call may replace the saved row, so the second reads the phase of that same row.
    /// </summary>
    public static bool IsCurrentEventBeforeEnd(bool fromSave) => IsCurrentEventActive(fromSave) && GetCurrentEventPhase(true) != EventPhase.End;

    /// <summary>A manager's state is worth keeping only while this holds for its event.</summary>
    public static bool IsCurrent(string? eventId) => eventId != null && eventId == GetCurrentEventConfig(true)?.DescId;

    /// <summary>
    /// A row whose type has no kind is treated as a raid, which keeps the lookup in Kind from
    /// failing.
    /// </summary>
    public static EventType GetCurrentEventType() =>
        GetCurrentEventConfig(true) is { } row && KindOf(row.EventType) != null ? row.EventType : EventType.Raid;

    /// <summary>None for a type that this version doesn't know.</summary>
    public static IEventKind? KindOf(EventType type) => Instance.kinds.GetValueOrDefault(type);

    /// <summary>
    /// Searches the table again; -1 means that no event has been found.
    /// </summary>
    public static int GetCurrentEventAssetID() => GetCurrentEventConfig(false) is { } row ? ConfigNumber.Parse(row.AssetsId) : -1;

    /// <summary>
    /// Id 61 is still plain, 62 is not.
    /// </summary>
    public static bool IsEventLoopTower() => GetCurrentEventConfig(false) is { } row && ConfigNumber.Parse(row.DescId) > LastPlainTower;

    /// <summary>
    /// With desID 12 and asset id 7 this gives 12 + 7 * 10000 = "70012".
    /// </summary>
    public static string GetTowerEventLabelID(string desID) => $"{ConfigNumber.Parse(desID) + GetCurrentEventAssetID() * LabelsPerTower}";

    public static string TowerChapterTitle(string desID) => IsEventLoopTower()
        ? LocManager.TowerChapterTitle("NewTowerChapter", GetTowerEventLabelID(desID))
        : LocManager.TowerChapterTitle("TowerChapter", desID);

    public static string TowerEpisodeTitle(string desID) => IsEventLoopTower()
        ? LocManager.TowerEpisodeTitle("NewTowerEpisode", GetTowerEventLabelID(desID))
        : LocManager.TowerEpisodeTitle("TowerEpisode", desID);

    public static string GetBossName() => GetCurrentEventConfig(true) is { } row ? LocManager.MonsterName(row.BossId) : "";

    /// <summary>
    /// "120;-40" becomes (120, -40). Parts after the second are ignored; with fewer than two, or
    /// without an event, the position is (0, 0).
    /// </summary>
    public static Vector2 GetEventNamePos() => GetCurrentEventConfig(true)?.EventNamePosition.Split(';') is [var x, var y, ..]
        ? new(ConfigNumber.Parse<float>(x), ConfigNumber.Parse<float>(y))
        : default;

    /// <summary>The way in from a banner.</summary>
    public static void ShowEventScreen()
    {
        // The fresh search also saves the row that the steps below read.
        var phase = GetCurrentEventPhase(false);
        if (phase == EventPhase.Preview) return;
        if (phase == EventPhase.killed) ShowOverNotice();
        else ShowIntroDramaFromBanner(isFresh =>
        {
            // True means that the kind's data is fresh and the screen can open at once; false
            // makes it sync first.
            if (isFresh) EnterEventScreen();
            else SyncAndShowEventScreen();
        });
    }

    public static GenericDialog ShowOverNotice() => Notices.Closable("title_notice", "event_over_notice", "btn_ok");

    public static void ShowIntroDramaFromBanner(Action<bool> callback)
    {
        // An event that isn't active for this player plays no intro, and the caller goes on at
        // once with false.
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
        if (IsCurrentEventActive(false)) Kind.ShowIntroDramaFromTab(callback);
        else callback(false);
    }

    public static void EnterEventScreen()
    {
        // Taken before the download, so the screen opened is that of the event that was entered,
        // even if another becomes current meanwhile.
        var type = GetCurrentEventType();
        // The result of the download is ignored: the screen opens after a failed one too.
        if (Kind.LoadsBundlesItself) EnterRaidTowerScreen(type);
        else EventAssetsLoadingUI.CheckEventAssetsDownload(_ => EnterRaidTowerScreen(type));
    }

    /// <summary>
    /// Does nothing for a type without a kind.
    /// </summary>
    public static void EnterRaidTowerScreen(EventType eType) => KindOf(eType)?.ShowScreen();

    public static void SyncAndShowEventScreen() => Kind.SyncAndShow();

    /// <summary>After a refusal: a drama or a battle may have left no screen to stay on.</summary>
    public static void StayOrGoHome()
    {
        if (Game.Instance.CurrentScene?.CurrentScreen is null) Game.ShowHome();
    }

    public static void PlayEventMusic(bool force) => EventAssetsHelper.PlayEventHomeMusic(force);

    // An event's dramas: each stays on the screen until the server has noted it as watched.
    public static void OpenIntroDrama(Action<bool> callback, bool updated) => OpenEventDrama(callback, updated, GetCurrentEventConfig(true)!.DramaId);

    public static void OpenEndDrama(Action<bool> callback, bool updated) =>
        OpenEventDrama(callback, updated, GetCurrentEventConfig(true)!.DramaEndId);

    /// <summary>
    /// Fades to the drama, plays it, and then hands <paramref name="updated"/> to the callback. While one is on, news from others may ask for
    /// it again, and whoever asked first goes on for all.
    /// </summary>
    public static void OpenEventDrama(Action<bool> callback, bool updated, string dramaId)
    {
        // A request made while a drama is open is dropped together with its callback.
        if (Instance.currentDrama.IsAlive()) return;

        // Read now rather than after the fade, so that assets and dramaId come from the same
        // event. A current event has to exist by this point.
        string assets = GetCurrentEventConfig(true)!.AssetsId;
        BlackOutUI.Create().setData(BlackTime, 0, 1, () =>
        {
            // The home screen is cleared behind the black. If the server later refuses the drama,
            // StayOrGoHome has to bring home back.
            if (Game.Instance.CurrentScene is { CurrentScreen: HomeScreen } home) home.ClearStack();
            DramaLoader.CheckEventDrama(assets, dramaId, Kind.DramaType, Play);
        }, null);

        // currentDrama is set only in OpenDrama, so two requests can both pass the first check
        // while fading or loading. The second check lets just one of them open. A failed load
        // offers a reload of the game instead.
        void Play(bool loaded)
        {
            if (!loaded) Notices.Insistent("title_notice", "battle_download_error_label", "reboot_label").SetButtonCallbacks(Game.Reload);
            else if (!Instance.currentDrama.IsAlive()) OpenDrama(dramaId, _ => FinishDrama(dramaId, Watched));
        }

        void Watched()
        {
            // A saved 1 is put back to 0 before the caller goes on; other values stay.
            foreach (var triple in (LocalDataType[])[LocalDataType.Raid_Multi_Energy, LocalDataType.Tower_Multi_Energy])
                if (LocalData.Get<int>(triple) == 1) LocalData.SaveData(triple, 0);
            callback(updated);
        }
    }

    public static void OpenDrama(string dramaId, Action<bool> finishAction)
    {
        var drama = DramaModel.Create(Kind.DramaType, dramaId, null, newEpisode: true, null, finishAction, black: false, delay: true);
        // The menu stays hidden until RemoveDrama shows it again.
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        Instance.currentDrama = DramaScreen.CreateDrama(drama);
    }

    /// <summary>When the server refuses, the drama stays unwatched and nothing is called back.</summary>
    public static void FinishDrama(string dramaId, Action? callback) =>
        JRPC.Request(RecordWatchedDrama_MethodName, new() { [RecordWatchedDrama_Param_dramaId] = dramaId }, _ =>
        {
            // The callback comes last, when the drama is marked as read and its screen is on the
            // way out, so it can open the next screen.
            Kind.AddDramaRead(dramaId);
            Instance.RemoveDrama();
            callback?.Invoke();
        }, lockScreen: callback != null, dismissed: Instance.AbandonDrama);

    /// <summary>
    /// The friends' list is the fallback for types other than the halves and the total.
    /// </summary>
    public static void GetEventRanks(EventRankType rankType, Action<List<EventRankModel>> callback) => GetRanks(rankType, rankType switch
    {
        EventRankType.Half1 => GetFirstHalfRankingList_MethodName,
        EventRankType.Half2 => GetSecondHalfRankingList_MethodName,
        EventRankType.All => GetTotalRankingList_MethodName,
        _ => GetFriendsEventRankInfo_MethodName,
    }, null, callback, null);

    /// <param name="offset">The first place wanted, from 1.</param>
    public static void GetEventRanksByOffset(int offset, EventRankType rankType, Action<List<EventRankModel>> callback, Action? failed = null) =>
        GetRanks(rankType, rankType switch
        {
            EventRankType.Half1 => GetFirstHalfRankingListWithOffset_MethodName,
            EventRankType.Half2 => GetSecondHalfRankingListWithOffset_MethodName,
            _ => GetTotalRankingListWithOffset_MethodName,
        }, new() { [GetTotalRankingListWithOffset_Param_startOffset] = offset }, callback, failed);

    /// <summary>
    /// Gives the places around the player in order of rank, without touching MyRanks. An answer
    /// without data gives an empty list.
    /// </summary>
    public static void GetEventRankSurrounds(EventRankType rankType, Action<List<EventRankModel>> callback) => JRPC.Request(rankType switch
    {
        EventRankType.Half1 => GetMyFirstHalfRankingSurround_MethodName,
        EventRankType.Half2 => GetMySecondHalfRankingSurround_MethodName,
        _ => GetMyTotalRankingSurround_MethodName,
    }, null, answer => callback([.. Rows(answer.DataAsObject<List<PlayerInRankingList>?>()).OrderBy(row => row.Rank)]));

    /// <summary>
    /// Name and rewardType are different enums matched by their numbers, which therefore have to
    /// stay in step.
    /// </summary>
    public static List<EventRankingsConfig> GetRankRewardConfig(EventRewardType rewardType) =>
        GameConfig.EventRankingsMap.Where(row => (int)row.Name == (int)rewardType && IsCurrent(row.EventId));

    /// <param name="rank">From 1.</param>
    public static EventRankingsConfig? GetEventRankingsConfig(EventRewardType rewardType, long rank) =>
        GetRankRewardConfig(rewardType).Find(row => row.Covers(rank));

    /// <summary>Claims the reward that is due in this state, by its kind's own call, and notes which one is due next.</summary>
    /// <param name="report">Gets the bucket and the tier, for usage tracking.</param>
    public static void ClaimRankReward(
        EventStateModel state, string method, Action<EventRewardType, string?> report, Action<UserPropertiesChange?> callback)
    {
        // Kept in locals, since the answer replaces RankRewardStat before the callback runs.
        var bucket = EventStateModel.BucketOf(state.RankRewardStat);
        // RankIn starts at 0 while the table starts at 1: a stored 4 is looked up as rank 5.
        // Without a matching row the tier is null.
        string? tier = GetEventRankingsConfig(bucket, state.RankIn(bucket) + 1)?.Tier;
        JRPC.Request(method, null, answer =>
        {
            var claim = answer.DataAsObject<EventRankRewardStat>();
            report(bucket, tier);
            // Set before the callback, so that a view refreshed there shows the next reward due.
            state.RankRewardStat = claim.Stat;
            callback(claim.Reward);
        });
    }

    void AbandonDrama()
    {
        // The drama goes first, then the check for a screen to stay on.
        RemoveDrama();
        StayOrGoHome();
    }

    void RemoveDrama()
    {
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        // The menu is shown again in every case, but fading and destroying need a drama that is
        // still there.
        if (!currentDrama.IsAlive()) return;
        BlackOutUI.Create().SetFadeOut(BlackTime, null);
        currentDrama.DelayDestroy();
        // Lets the next OpenEventDrama pass its check.
        currentDrama = null;
    }

    static void GetRanks(
        EventRankType rankType, string method, Dictionary<string, object?>? parameters, Action<List<EventRankModel>> callback, Action? failed) =>
        JRPC.Request(method, parameters, answer =>
        {
            // Friends come as a bare list, ordered by score from the highest down, with no
            // standing to store.
            if (rankType == EventRankType.Friend)
                callback([.. Rows(answer.DataAsObject<List<PlayerInRankingList>?>()).OrderByDescending(row => row.Score)]);
            else
            {
                var page = answer.DataAsObject<RankingInfo>();
                // MyRanks and the kind are updated before the callback, so both are current when
                // the rows are shown.
                Instance.MyRanks[rankType] = new(page.MyRank, page.MyLevel, page.MyScore, page.DeltaScore, page.NextRank);
                Kind.SetMyRank(rankType, page.MyRank);
                callback([.. Rows(page.Ranks).OrderBy(row => row.Rank)]);
            }
        }, failed: failed);

    /// <summary>
    /// A missing list is treated as an empty one, so callers needn't check for null.
    /// </summary>
    static IEnumerable<EventRankModel> Rows(List<PlayerInRankingList>? rows) => (rows ?? []).Select(EventRankModel.Of);
}
