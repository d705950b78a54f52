/*
 * Keeps one badge count per alert id and announces each change. The static Raise methods work out
 * a number from the player, a manager or the config and pass it to SetAlert, or to RemoveAlertById
 * when a badge has to go; these write the shared dictionary and then call RaiseAlerts, whose
 * listeners can read the counts back. Event badges also depend on badgedEvent, which
 * DropPassedEventAlerts compares with the running event. Auction news comes in with server
 * responses between AfterAwake and BeforeDestroy.
 */
using System.Text.Json;
using Pembra.Rpc;
using static Pembra.EventManager;

namespace Pembra;

/// <summary>The counts behind all badges, each filed under the category that its menu button sums up.</summary>
public class AlertManager : SceneSingleton<AlertManager>
{
    public const string MoreCategory = "moreIconIndicator", EventCategory = "eventIconIndicator", GachaCategory = "gachaIconIndicator";
    public const string HalfPriceItemAlertKey = "itemBuyNumIndicator";
    public const string FriendMessageAlertKey = "friendMessageNumIndicator", FriendRequestAlertKey = "friendReqNumIndicator";

    /// <summary>
    /// A count of 0 written by SetAlert stays as an entry, so ExistsAlertForId is true for it
    /// though it adds nothing to a sum.
    /// </summary>
    readonly Dictionary<string, (string Category, int Count)> alerts = [];
    string? badgedEvent;

    public IReadOnlyDictionary<string, (string Category, int Count)> Alerts => alerts;
    static Player Me => Player.Instance;

    protected override void AfterAwake() => JRPC.Instance.ServerResponseExtra += ReadAuctionNews;

    protected override void BeforeDestroy()
    {
        if (JRPC.Exists) JRPC.Instance.ServerResponseExtra -= ReadAuctionNews;
    }

    /// <summary>An id stays in the category under which it was first written.</summary>
    public void SetAlert(string id, string category, int count)
    {
        alerts[id] = (alerts.TryGetValue(id, out var known) ? known.Category : category, count);
        RaiseAlerts();
    }

    public void AddAlert(string id, string category, int count) => SetAlert(id, category, NumAlertsForId(id) + count);

    /// <summary>Lowers a count; a negative <paramref name="count"/> removes the badge whatever it holds.</summary>
    public void RemoveAlertById(string id, int count = -1)
    {
        if (!alerts.TryGetValue(id, out var alert)) return;
        // With 3 held, a count of 2 leaves 1, while 3 or more takes the entry out, so no zero or
        // negative remainder is stored.
        if (count < 0 || alert.Count - count < 1) alerts.Remove(id);
        else alerts[id] = (alert.Category, alert.Count - count);
        RaiseAlerts();
    }

    public void RemoveAlertByCategory(string category)
    {
        int before = alerts.Count;
        // Dictionary allows Remove while it is being enumerated, but not adding. Listeners are
        // told once, after the loop, and only if something matched.
        foreach (var (id, alert) in alerts)
            if (alert.Category == category) alerts.Remove(id);
        if (alerts.Count < before) RaiseAlerts();
    }

    public int NumAlertsForId(string id) => alerts.GetValueOrDefault(id).Count;

    public int NumAlertsForCategory(string category)
    {
        int sum = 0;
        foreach (var alert in alerts.Values)
            if (alert.Category == category) sum += alert.Count;
        return sum;
    }

    public bool ExistsAlertForId(string id) => alerts.ContainsKey(id);

    public void RaiseAlerts() => NotificationCenter.RaiseAlertManagerUpdate();

    public static void RaiseAchievementAlert() =>
        SetUnderMore("AchieveNumIndicator", AchievementManager.Instance.GetClaimableAchievementCount());

    public static void RaiseMailBoxCountAlert() => SetUnderMore("mailNumIndicator", MailBoxManager.Instance.RewardMessageCount);

    public static void RaiseAnnouncementAlert() => SetUnderMore("announceNumIndicator", Me.RedPointAnnouncements.Count);

    public static void RaiseFriendMessageAlert() => SetUnderMore(FriendMessageAlertKey, Me.FriendMessageCount);

    public static void RaiseFriendRequestAlert(int count) => SetUnderMore(FriendRequestAlertKey, count);

    public static void RaiseGuildAlert()
    {
        SetUnderMore(GuildManager.numGuildRequestsAlertKey, Me.GuildRequest);
        SetUnderMore(GuildManager.unreadChatAlertKey, LocalData.GetLongValue(LocalDataType.Guild_Chat_HighId) < Me.LatestChatMessageId ? 1 : 0);
    }

    public static void RaiseRoutineEventAlert(int num, bool overrideNum)
    {
        const string id = "eventNumIndicator";
        // With 3 on the badge, an overriding 5 gives 5, a plain 2 adds up to 5, -2 leaves 1, and
        // -3 removes it.
        if (overrideNum) Instance.SetAlert(id, EventCategory, num);
        else if (num < 0) Instance.RemoveAlertById(id, -num);
        else Instance.AddAlert(id, EventCategory, num);
    }

    public static void RaiseEventAlert()
    {
        // Old signs go first; in the other order this could remove a raid sign that the event's
        // kind had just put up.
        DropPassedEventAlerts();
        EventManager.Kind.RaiseAlert();
    }

    /// <summary>Takes down what an earlier event has left, and the sign of a boss whose time is up.</summary>
    public static void DropPassedEventAlerts()
    {
        string? current = IsCurrentEventActive(false) ? GetCurrentEventConfig(true)!.DescId : null;
        // badgedEvent starts as null, so the first call during an event clears these signs, as
        // does a change of event or its end. While the event stays the same, only a dead boss's
        // sign goes.
        if (current != Instance.badgedEvent)
        {
            foreach (string id in (string[])[RaidLiveBossAlertKey, RaidRankRewardAlertKey, RaidBossKilledAlertKey]) Instance.RemoveAlertById(id);
        }
        else if (!RaidEventManager.Instance.IsBossAlive) FlagEvent(RaidLiveBossAlertKey, false);
        Instance.badgedEvent = current;
    }

    public static void RaiseRaidEventAlert()
    {
        bool active = IsCurrentEventActive(false);
        var raid = active ? RaidEventManager.Instance.RaidModel : null;
        // The event runs but its model is not there yet, so the badges stay as they are. With no
        // event, raid is null too, and the two patterns below take their badges down.
        if (active && raid is null) return;
        FlagEvent(RaidLiveBossAlertKey, RaidEventManager.Instance.IsBossAlive);
        FlagEvent(RaidRankRewardAlertKey, raid is { RankRewardStat: not EventRankRewardGrantedStat.None });
        FlagEvent(RaidBossKilledAlertKey, raid is { BossState: RaidBossState.Killed } && raid.KillerId != Me.PlayerId);
    }

    /// <summary>
    /// Uses the same rank reward key as the raid event. During an event, a null model leaves the
    /// badge untouched.
    /// </summary>
    public static void RaiseTowerEventAlert()
    {
        if (!IsCurrentEventActive(false)) FlagEvent(RaidRankRewardAlertKey, false);
        else if (TowerEventManager.Instance.TowerModel is { } tower)
            FlagEvent(RaidRankRewardAlertKey, tower.RankRewardStat != EventRankRewardGrantedStat.None);
    }

    public static void RaiseFreeGachaNumAlert()
    {
        var price = GameConfig.GachaMap.findById(GameConst.FreeGachaDescId)?.PriceCurrency;
        // Whole draws that the wallet can pay for: 25 held at a price of 10 gives 2. A missing
        // price, or one below 1, gives 0 and avoids a division by zero.
        int affordable = price is { Count: >= 1 } ? Me.Wallet[price.Type] / price.Count : 0;
        Instance.SetAlert("freeGachaNumIndicator", "", affordable);
        Instance.SetAlert("gachaNumIndicator", "", affordable);
    }

    /// <summary>
    /// The offer is tested first because canShowHalfPriceAlert uses up the day's single yes, which
    /// would otherwise be spent with nothing on offer.
    /// </summary>
    public static void RaiseDailyGoldAlert() =>
        SetUnderMore("cashBuyNumIndicator", IsGoldOnOffer() && canShowHalfPriceAlert(LocalDataType.Half_Price_Ver1) ? 1 : 0);

    public static void ClearDailyGoldAlert() => SetUnderMore("cashBuyNumIndicator", 0);

    public static void RaiseHalfPriceItemAlert()
    {
        int left = ShopAndIvyManager.Instance.ActiveGoodsIds.GetValueOrDefault(GameConst.HalfPriceDailyItem);
        // Only a count of 1 asks the daily question: it shows 1 on the first call of a day and 0
        // after that, while 0 or 2 are shown as they are.
        SetUnderMore(HalfPriceItemAlertKey, left == 1 && !canShowHalfPriceAlert(LocalDataType.Half_Price_Ver2) ? 0 : left);
    }

    public static void ClearHalfPriceItemAlert() => SetUnderMore(HalfPriceItemAlertKey, 0);

    /// <summary>True for the first question of a day.</summary>
    public static bool canShowHalfPriceAlert(LocalDataType slot)
    {
        int day = Me.timeZoneInfo.now().localDateTime.DayOfYear;
        bool first = LocalData.Get<int>(slot) != day;
        // Asking already writes the day, so the next call for this slot gets false.
        LocalData.SaveData(slot, day);
        return first;
    }

    static bool IsGoldOnOffer()
    {
        if (!IapManager.Exists || IapManager.Instance is not { Initialized: true } store) return false;
        return store.ActiveItemsConfig.Any(item =>
            item.Value.DescId == GameConst.DailyGoldItemDescId || store.activePromitions.GetValueOrDefault(item.Key) is { Notify: true });
    }

    // A monster was sold or won, or a bid was topped.
    static void ReadAuctionNews(Dictionary<string, JsonElement> extra)
    {
        // An id absent from the response leaves its badge alone. Compared as text, the number 1
        // and the string "1" both count; anything else sets 0.
        foreach (string id in (string[])[nameof(ClientEventType.MySale), nameof(ClientEventType.MyBid)])
            if (extra.TryGetValue(id, out var news)) SetUnderMore(id, $"{news}" == "1" ? 1 : 0);
    }

    static void SetUnderMore(string id, int count) => Instance.SetAlert(id, MoreCategory, count);

    static void FlagEvent(string id, bool on)
    {
        // Writes 1 rather than adding, so repeated calls do not pile up, and taking 1 away later
        // removes the entry.
        if (on) Instance.SetAlert(id, EventCategory, 1);
        else Instance.RemoveAlertById(id, 1);
    }
}
