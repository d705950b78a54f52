using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra;

/// <summary>The routines that are open now. The server is asked every few hours; between, the table and the known passes tell.</summary>
public class RoutineManager : SceneSingleton<RoutineManager>
{
    public const float SYNC_SERVER_HOURS = 3;
    const int ReminderMinutes = 15;

    // Also of those that are used up and no longer listed, or they would come back as new.
    Dictionary<string, RoutineInfo> infos = [];
    ZonedDateTime? lastSyncToServer;
    bool arePassesUnknown;

    public List<RoutineBattleData> models { get; private set; } = [];

    static ZonedDateTime Now => Player.Instance.timeZoneInfo.now();

    /// <param name="lockScreen">False for a load in the background, which fails in silence.</param>
    public static void LoadRoutine(Action callback, bool lockScreen) => Instance.Load(callback, lockScreen);

    public static List<RoutineBattleData> GetModels() => Instance.models;

    public static int GetNonPassedModelCount() => GetModels().Count(model => model.Info.Passed == 0);

    /// <summary>False when the routine is not listed.</summary>
    public static bool UpdateEventPassTimes(string descId)
    {
        if (GetModels().Find(model => model.MainConfig.DescId == descId) is not { } routine) return false;
        routine.Info.Passed++;
        LocalNotificationsHelper.Instance.CancelNotifyRoutine(descId);
        return true;
    }

    /// <summary>It has closed and opened anew since this battle began, and a pass belongs to the day of its start.</summary>
    public static bool HasReopened(RoutineBattleData played) =>
        GetModels().Exists(model => model.MainConfig == played.MainConfig && model.Info.EndTime > played.Info.EndTime);

    public static void RemoveOverTimeEvent(string descId) => GetModels().RemoveAll(model => model.MainConfig.DescId == descId);

    /// <summary>By routine, when to remind the player that it is about to close; in the device's time.</summary>
    public static Dictionary<string, ZonedDateTime> GetLocalNotify()
    {
        var now = Now;
        return GameConfig.RoutinesTimeMap
            .Where(row => row.FireNotification && row.EndTime != "" && Player.Instance.Level >= row.RequirePlayerLevel && row.IsHeldOn(now))
            .Select(row => (row.DescId, Moment: row.ClosesOn(now).AddMinutes(-ReminderMinutes)))
            .Where(reminder => now < reminder.Moment)
            .ToDictionary(reminder => reminder.DescId, reminder => reminder.Moment.ConvertToDeviceTime());
    }

    // The end of a routine's dated period caps its day; one that is never shut in between lasts until then.
    static void compareEndTime(RoutineInfo info, RoutinesTimeConfig row)
    {
        var period = row.Period(Now.zoneOffset);
        if (info.EndTime <= 0 || row.End1 == "" || !period.contains(Now)) return;
        bool isNeverShut = row.EndTime == "" && row.Weekdays.Split(',').Length == 7;
        info.EndTime = isNeverShut ? period.end.toUnixTime() : Math.Min(info.EndTime, period.end.toUnixTime());
    }

    void Load(Action callback, bool lockScreen)
    {
        bool isFresh = lastSyncToServer != null && (long)(Now - lastSyncToServer).TotalSeconds <= (long)(SYNC_SERVER_HOURS * 3600);
        if (isFresh && !(lockScreen && arePassesUnknown))
        {
            setModels(Recompute());
            callback();
            return;
        }

        var before = lastSyncToServer;
        lastSyncToServer = Now;
        arePassesUnknown = true;
        if (!lockScreen) JRPC.CallUnReliable<Dictionary<string, RoutineInfo>>(Load_MethodName).Subscribe(Take, _ => { });
        else JRPC.Call(Load_MethodName, null, (success, answer) =>
        {
            if (success) Take(answer.DataAsObject<Dictionary<string, RoutineInfo>>());
            else lastSyncToServer = before;
        });

        void Take(Dictionary<string, RoutineInfo> open)
        {
            arePassesUnknown = false;
            setModels(open);
            callback();
        }
    }

    Dictionary<string, RoutineInfo> Recompute()
    {
        var now = Now;
        return GameConfig.RoutinesTimeMap.Where(row => row.Admits(Player.Instance.Level) && row.IsOpen(now)).ToDictionary(
            row => row.DescId,
            row => infos.GetValueOrDefault(row.DescId) is { } known && known.EndTime >= now.toUnixTime()
                ? known
                : new() { EndTime = row.ClosesOn(now).toUnixTime() });
    }

    void setModels(Dictionary<string, RoutineInfo> open)
    {
        infos = open;
        models = [];
        foreach (var (id, info) in open)
        {
            if (GameConfig.GetRoutinesTimeConfig(id) is not { } row) continue;
            compareEndTime(info, row);
            if (info.Passed > 0) LocalNotificationsHelper.Instance.CancelNotifyRoutine(id);
            if (info.EndTime >= 0 && !row.IsUsedUp(info.Passed)) models.Add(RoutineBattleData.Create(id, info));
        }
        models = [.. models.OrderBy(model => model.BattleNumber)];
    }
}
