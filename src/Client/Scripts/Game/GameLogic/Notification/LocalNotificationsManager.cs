/*
 * Holds reminders sorted by time and passes them to LocalNotifications while the player is away.
 * An item waits in notificationItems; on pause or quit HandOver moves the items to
 * activeNotifications and queues them, and on return TakeBack moves them back and cancels what was
 * queued. notificationTracker finds an item by type and id in either state. Insert keeps the order
 * on which DropPassed and the hand-over rely.
 */
namespace Pembra;

/// <summary>
/// The value is the index into notificationTracker, so a new type goes before End and needs a
/// dictionary of its own there.
/// </summary>
public enum LocalNotificationType { Others, End }

/// <summary>The reminders to come, in the order of their times. They are handed over when the game goes away, and taken back when it returns.</summary>
public class LocalNotificationsManager : SceneSingleton<LocalNotificationsManager>
{
    public class NotificationItem(
        LocalNotificationType itemType, string uniqueId, string message, ZonedDateTime originalTriggerTime, Navigation navigation, string trackData)
    {
        const string creativeId = "";

        static int lastNumber;

        public readonly LocalNotificationType itemType = itemType;
        public readonly string uniqueId = uniqueId;
        public readonly ZonedDateTime originalTriggerTime = originalTriggerTime;
        /// <summary>
        /// The list is sorted by this, so it may change only while the item is outside
        /// notificationItems, as in TakeBack.
        /// </summary>
        public ZonedDateTime triggerTime = originalTriggerTime;
        readonly int number = ++lastNumber;

        static NotificationItem() => GameClient.Restarted += () => lastNumber = 0;

        public void Queue()
        {
            string title = LocManager.DialogString("app_name");
            LocalNotifications.QueueNotification(new(
                alertBody: message, alertTitle: title, ticker: title, alertLaunchImage: "ic_stat_ic_notification", fireDate: triggerTime,
                id: $"{number}", userInfo: new()
                {
                    ["trackerClass"] = itemType == LocalNotificationType.Others ? uniqueId : "unknown",
                    ["creativeId"] = creativeId,
                    ["trackData"] = trackData,
                    ["navigation"] = $"{(int)navigation}",
                }));
        }

        public override string ToString() =>
            $"triggerTime: {triggerTime}\noriginalTriggerTime: {originalTriggerTime}\nmessage: {message}\nuniqueId: {uniqueId}\nsubtype: {itemType}";
    }

    static readonly Comparer<NotificationItem> NotificationItemComparer =
        Comparer<NotificationItem>.Create((one, other) => one.triggerTime.toUnixTime().CompareTo(other.triggerTime.toUnixTime()));

    readonly Dictionary<string, NotificationItem>[] notificationTracker = [[]]; // one for each type
    readonly List<NotificationItem> notificationItems = [], activeNotifications = [];
    bool paused;

    static ZonedDateTime Now => GameTimeZoneInfo.Current.now();

    protected override void AfterAwake() => World.Dozing += LocalNotifications.DeliverDue;

    protected override void Started() => ClearNotifications();

    protected override void BeforeDestroy() => World.Dozing -= LocalNotifications.DeliverDue;

    protected override void AppPaused(bool paused)
    {
        if (!Game.CanPauseGameFlag) return;
        this.paused = paused;
        if (paused) HandOver();
        else TakeBack();
    }

    protected override void AppQuitting()
    {
        // After a pause the items are in activeNotifications already, and a second HandOver would
        // clear them there.
        if (!paused) HandOver();
    }

    /// <summary>Ignores a reminder that is past, has no words, or is waiting already.</summary>
    public void AddLocalNotification(
        LocalNotificationType type, string uniqueId, string message, ZonedDateTime triggerTime, Navigation navigation, string trackData = "")
    {
        // Passed items go first, or one with the same id would still block the new one.
        DropPassed();
        if (triggerTime < ZonedDateTime.UtcNow() || message == "" || notificationItems.Exists(item => item.uniqueId == uniqueId)) return;
        var item = new NotificationItem(type, uniqueId, message, triggerTime, navigation, trackData);
        notificationTracker[(int)type][uniqueId] = item;
        Insert(item);
    }

    public void RemoveLocalNotification(LocalNotificationType type, string uniqueId)
    {
        if (!notificationTracker[(int)type].Remove(uniqueId, out var item)) return;
        // The item may be in either list, and Remove does nothing where it is not. A payload
        // already queued is not recalled by this.
        notificationItems.Remove(item);
        activeNotifications.Remove(item);
    }

    public void RemoveAllLocalNotification(LocalNotificationType type)
    {
        notificationTracker[(int)type].Clear();
        notificationItems.Clear();
        activeNotifications.Clear();
    }

    public void ClearNotifications()
    {
        LocalNotifications.CancelAllLocalNotifications();
        LocalNotifications.ClearNotifications();
    }

    void HandOver()
    {
        LocalNotifications.EnableBadging(false);
        // The order counts: past items go before the copy is made, and the rest are queued
        // earliest first, because DesktopReminders looks only at the head of its list.
        DropPassed();
        activeNotifications.Clear();
        activeNotifications.AddRange(notificationItems);
        notificationItems.Clear();
        activeNotifications.ForEach(item => item.Queue());
    }

    void TakeBack()
    {
        foreach (var item in activeNotifications)
        {
            item.triggerTime = item.originalTriggerTime;
            Insert(item);
        }
        activeNotifications.Clear();
        DropPassed();
        // Without this the queued copies would still be shown, and the next HandOver would queue
        // the same items again.
        ClearNotifications();
    }

    void Insert(NotificationItem item)
    {
        int place = notificationItems.BinarySearch(item, NotificationItemComparer);
        // When no item has the same time, BinarySearch returns the complement of the place: 25
        // among 10, 20 and 30 gives -3, and ~-3 is 2.
        notificationItems.Insert(place < 0 ? ~place : place, item);
    }

    void DropPassed()
    {
        while (notificationItems is [var first, ..] && first.triggerTime <= Now)
        {
            notificationItems.RemoveAt(0);
            notificationTracker[(int)first.itemType].Remove(first.uniqueId);
        }
    }
}
