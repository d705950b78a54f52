using System.Text;
using System.Text.Json;
using static Pembra.LocalNotifications.LocalNotificationModel;

namespace Pembra;

/// <summary>Keeps reminders, as a phone's system would, and shows each when its time comes. None comes once the game is closed.</summary>
public sealed class DesktopReminders
{
    /// <summary>The setting in which a reminder that was opened tells the menu where to go.</summary>
    public const string OpenedKey = "LocalNotifData";

    const int LongestDelay = 5 * 60;

    readonly List<(long Due, string Payload)> waiting = [];

    /// <summary>What was queued, a payload a line.</summary>
    public static string FilePath => Path.Join(Folders.Persistent, "reminders.jsonl");

    public void Queue(string payload)
    {
        waiting.Add((long.Parse(TextOf(JsonElement.Parse(payload), FireDateKey)), payload));
        try
        {
            File.AppendAllBytes(FilePath, Encoding.UTF8.GetBytes(payload + '\n'));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A reminder is kept only in memory: {error.Message}");
        }
    }

    public void CancelAll()
    {
        waiting.Clear();
        SafeFiles.TryDelete(FilePath);
    }

    /// <summary>They are queued in the order of their times. What "ends in ten minutes" is dropped when the machine has slept through them.</summary>
    public void DeliverDue()
    {
        long now = DateTimeUtils.CurrentTimeSeconds();
        while (waiting is [var (due, payload), ..] && due <= now)
        {
            waiting.RemoveAt(0);
            if (now - due <= LongestDelay) Show(JsonElement.Parse(payload));
        }
    }

    static void Show(JsonElement reminder) => Platform.Notifier?.Show(TextOf(reminder, TitleKey), TextOf(reminder, BodyKey), opened: () =>
    {
        string navigation = TextOf(reminder.GetProperty(UserInfoKey), "navigation");
        Settings.SetString(OpenedKey, Json.Write(new { navigation, unix = $"{DateTimeUtils.CurrentTimeSeconds()}" }));
    });

    static string TextOf(JsonElement fields, string key) => fields.TryGetProperty(key, out var value) ? $"{value}" : "";
}
