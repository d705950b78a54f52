/*
 * Rebuilds the reminders for energy, free summons, routines, the raid boss and the world boss when
 * the game is paused. AppPaused clears the old ones, then the methods it calls work out their
 * moments from the player's state and the config. Add passes each to LocalNotificationsManager,
 * which ignores moments already past and queues the rest when it hears of the pause itself.
 * CancelNotifyRoutine has to be called before that pause, and its effect lasts for the day.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Works out afresh what to remind the player of, each time the game goes away. It hears of that before the manager does.</summary>
public class LocalNotificationsHelper : SceneSingleton<LocalNotificationsHelper>
{
    public const string EnergyFullTimeUniqueId = "Energy", FreeRareGachaTimeUniqueId = "FreeGacha";
    public const string RaidBossEscapeUniqueId = "RaidBossEscape", WorldBossCDWillOverUniqueId = "WorldBoss";

    const int MinutesBeforeSummonLapses = 15, MinutesBeforeEscape = 10;

    // Somebody who stays away is reminded less and less often.
    static readonly int[] FreeSummonDays = [0, 1, 2, 4, 6, 13, 20, 27];

    /// <summary>
    /// Entries of earlier days need no removal, since they no longer equal Today.
    /// </summary>
    readonly Dictionary<string, DateTime> passedRoutines = []; // by kind, the latest day

    static LocalNotificationsManager Manager => LocalNotificationsManager.Instance;
    static Player Me => Player.Instance;
    static ZonedDateTime Now => Me.timeZoneInfo.now();
    static DateTime Today => Now.localDateTime.Date;

    protected override void AppPaused(bool paused)
    {
        if (!paused || !Game.CanPauseGameFlag) return;
        var wishes = PushNotificationManager.Instance;
        // Has to come first: the manager ignores an id that is already waiting, so an old time
        // would otherwise win over the new one.
        Manager.RemoveAllLocalNotification(LocalNotificationType.Others);
        if (wishes.IsPnOpened(PushNotificationType.EnergyFull)) RemindOfEnergy();
        if (wishes.IsPnOpened(PushNotificationType.FreeGachaAndRoutine))
        {
            RemindOfFreeSummon();
            NotifyRoutineEvents();
        }
        if (wishes.IsPnOpened(PushNotificationType.BossEscape)) RemindOfRaidBoss();
        // A runtime switch decides this one, not the player's settings.
        if (Runtime.WorldBossCDLn) RemindOfWorldBoss();
    }

    /// <summary>For a routine that the player has passed today. Whoever has been there needs no call to its other grades.</summary>
    public void CancelNotifyRoutine(string routineId) => passedRoutines[KindOf(routineId)] = Today;

    /// <summary>Shortly before each day's window closes, from the next such moment on.</summary>
    public static List<ZonedDateTime> FreeSummonTimes(PeriodInADay window, ZonedDateTime now)
    {
        // For a window that ends at 20:00 this is 19:45 today; from 19:45 on, it moves to
        // tomorrow.
        var first = now.StartOfDay().Add(window.endTime.spanFromZero).AddMinutes(-MinutesBeforeSummonLapses);
        while (first <= now) first = first.AddDays(1);
        return [.. FreeSummonDays.Select(days => first.AddDays(days))];
    }

    // The last digit is the grade.
    static string KindOf(string routineId) => routineId[..^1];

    static void RemindOfEnergy()
    {
        if (Me.GetFullEnergyDate() is { } full) Add(EnergyFullTimeUniqueId, LocManager.DialogString("ln_full_energy"), full);
    }

    static void RemindOfFreeSummon()
    {
        if (GameConfig.GachaMap.findById(GameConst.RareGachaDescId) is not { FreeChancePeriods.periods: [var window, ..] } summon) return;
        // Today's chance may have been taken already.
        bool isUsed = summon.findAnyFreeChance(Now) is { } open && Me.Gacha.isFreeChanceUnused(int.Parse(summon.DescId), Now, open);
        var lapse = Now.StartOfDay().Add(window.endTime.spanFromZero);
        // The index makes the ids FreeGacha0, FreeGacha1 and so on; under one shared id the
        // manager would keep just the first.
        foreach (var (index, time) in FreeSummonTimes(window, Now).Index())
        {
            if (!isUsed || time > lapse)
                Add(FreeRareGachaTimeUniqueId + index, LocManager.DialogString("ln_freechance_rare_gacha"), time, Navigation.Gacha);
        }
    }

    void NotifyRoutineEvents()
    {
        foreach (var (id, time) in RoutineManager.GetLocalNotify())
        {
            // Ids 31 and 32 share the kind 3, so passing one silences both for today. An unknown
            // kind gives the default date, which is not today.
            bool isPassed = passedRoutines.GetValueOrDefault(KindOf(id)) == Today;
            if (!isPassed) Add($"Routine_{id}", LocManager.RoutineNotification(id), time, Navigation.Event);
        }
    }

    static void RemindOfRaidBoss()
    {
        if (!EventManager.IsCurrentEventActive(false) || !RaidEventManager.Exists) return;
        if (RaidEventManager.Instance.RaidModel is not { BossState: RaidBossState.Living } raid) return;
        // A duration of 60 puts the reminder 50 minutes after the boss was found. An unknown level
        // counts as 0, and a duration of 10 or less gives no reminder.
        int minutes = (GameConfig.GetRaidBossConfig($"{raid.CurrentBossLevel}")?.DurationInMinute ?? 0) - MinutesBeforeEscape;
        if (minutes <= 0) return;

        string boss = LocManager.MonsterName(EventManager.GetCurrentEventConfig(false)?.BossId);
        string message = VLoc.T("dialog", "raid_boss_escape_notification", new() { ["level"] = raid.CurrentBossLevel, ["bossName"] = boss });
        Add(RaidBossEscapeUniqueId, message, raid.BossSearchedTime.AddMinutes(minutes));
    }

    static void RemindOfWorldBoss()
    {
        if (Me.LastWorldBossTime is not { } lastBattle || !WorldBossEventManager.Exists) return;
        // Goes on only while battles are being fought, or in the Balance phase when a next config
        // is known.
        if (WorldBossEventManager.Instance.GetCurrentWorldBossConfig()
            is not ({ Phase: WorldBossEventPhase.InBattle } or { Phase: WorldBossEventPhase.Balance, NextComingConfig: not null })) return;

        // If the two constants were 30 and 5, this would fall 25 minutes after the last battle.
        var rested = lastBattle.AddMinutes(GameConst.WorldBossBattleCDTime - GameConst.WorldBossCDLNTime);
        Add(WorldBossCDWillOverUniqueId, LocManager.DialogString("worldboss_cd_time_will_over_pn"), rested);
    }

    static void Add(string id, string message, ZonedDateTime time, Navigation page = Navigation.None) =>
        Manager.AddLocalNotification(LocalNotificationType.Others, id, message, time.ConvertToDeviceTime(), page);
}
