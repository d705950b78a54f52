/*
 * Turns a notification into a JSON payload and passes it to the DesktopReminders held here, which
 * keeps it until it is shown or dropped. Callers queue through QueueNotification, and DeliverDue
 * has to be called again and again for reminders to appear at their times. The field keys are
 * shared: DesktopReminders reads the payload back by the same constants.
 */
namespace Pembra;

/// <summary>The door to whatever shows reminders while the game is away, and the form in which they pass through it.</summary>
public static class LocalNotifications
{
    public record struct LocalNotificationModel(
        string alertAction = "", string alertBody = "", string alertTitle = "", string alertLaunchImage = "",
        int applicationIconBadgeNumber = 0, ZonedDateTime? fireDate = null, bool hasAction = false, string soundName = "",
        string timezone = "", Dictionary<string, string>? userInfo = null, string ticker = "", string id = "")
    {
        public const string FireDateKey = "firedateunixts", TimezoneKey = "timezone";
        public const string RepeatIntervalKey = "repeatInterval", RepeatCalendarKey = "repeatCalendar";
        public const string BodyKey = "alertBody", TitleKey = "alertTitle", ActionKey = "alertAction", HasActionKey = "hasAction";
        public const string ImageKey = "alertLaunchImage", BadgeKey = "applicationIconBadgeNumber", SoundKey = "soundName";
        public const string TickerKey = "ticker", UserInfoKey = "userInfo", IdKey = "id";

        public readonly OrderedDictionary<string, object> ToDictionary()
        {
            OrderedDictionary<string, object> fields = new() { [HasActionKey] = $"{hasAction}" };
            (string Key, string Text)[] texts =
            [
                (FireDateKey, $"{fireDate?.toUnixTime()}"), (BodyKey, alertBody), (ImageKey, alertLaunchImage), (SoundKey, soundName),
                (TitleKey, alertTitle), (TickerKey, ticker), (IdKey, id),
            ];
            // Empty fields are left out, and the null test matters for a default struct, whose
            // texts are null despite the defaults above. A missing fireDate is left out too, yet
            // DesktopReminders.Queue parses that field as a number, so whatever is queued needs a
            // date.
            foreach (var (key, text) in texts)
                if (!string.IsNullOrEmpty(text)) fields[key] = text;
            if (userInfo is { Count: > 0 }) fields[UserInfoKey] = userInfo;
            return fields;
        }

        public readonly string ToJson() => Json.Write(ToDictionary());
    }

    static DesktopReminders reminders = new();

    /// <summary>
    /// A restart swaps in an empty list; the static constructor hooks this up before the first
    /// reminder can be queued.
    /// </summary>
    static LocalNotifications() => GameClient.Restarted += () => reminders = new();

    public static void DeliverDue() => reminders.DeliverDue();

    /// <summary>A desktop puts no number on the game's icon.</summary>
    public static void EnableBadging(bool enable) { }

    public static void CancelAllLocalNotifications() => reminders.CancelAll();

    /// <summary>Takes down those that are showing.</summary>
    public static void ClearNotifications() => Platform.Notifier?.Clear();

    public static void QueueLocalNotification(string payload) => reminders.Queue(payload);

    public static void QueueNotification(LocalNotificationModel notification) => QueueLocalNotification(notification.ToJson());
}
