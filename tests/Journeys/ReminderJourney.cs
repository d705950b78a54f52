/*
 * Checks which reminders the client leaves behind when it is paused, when they are due and what
 * opening one does. Minimise pauses the game and reads the reminders it has written to a file, one
 * JSON object to a line, as due times by key. The tests then move the clock and let the world
 * doze, with the test class itself as the notifier that collects what would be shown. A test that
 * calls Minimise again resumes the world first.
 */
using System.Text.Json;
using Pembra.Bench;
using Pembra.Rpc;

namespace Pembra.Tests;

public sealed class ReminderJourney : INotifier, IDisposable
{
    /// <summary>
    /// Filled through INotifier.Show and emptied by Clear. The test framework makes a new instance
    /// for each test, so the list starts empty.
    /// </summary>
    readonly List<(string Message, Action Open)> shown = [];

    void INotifier.Show(string title, string message, Action opened) => shown.Add((message, opened));

    void INotifier.Clear() => shown.Clear();

    /// <summary>
    /// The notifier is static and would outlive the test, so it is taken away whether or not the
    /// test had set it.
    /// </summary>
    void IDisposable.Dispose() => Platform.Notifier = null;

    [Fact]
    public void Reminders_wait_while_the_game_is_away_and_one_that_is_opened_leads_to_its_page()
    {
        using var play = Play.Start(server => server.Energy(1));
        var queued = Minimise();
        // The free summon lapses at ten o'clock, and its reminder is due a quarter of an hour
        // earlier, at 9:45.
        long full = Player.Instance.GetFullEnergyDate()!.toUnixTime(), lapse = DateTimeUtils.ToUnixTime(Play.FirstDay.AddHours(9.75));
        Assert.Equal(
            $$$"""{"hasAction":"False","firedateunixts":"{{{full}}}","alertBody":"{{{LocManager.DialogString("ln_full_energy")}}}","alertLaunchImage":"ic_stat_ic_notification","alertTitle":"Pembra","ticker":"Pembra","id":"1","userInfo":{"trackerClass":"Energy","creativeId":"","trackData":"","navigation":"0"}}""",
            File.ReadLines(DesktopReminders.FilePath).First());
        // Distances in days from the first call. Dividing by a double keeps fractions, so a call
        // that is an hour off does not pass as a whole day.
        Assert.Equal([0, 1, 2, 4, 6, 13, 20, 27], queued.Where(one => one.Key.StartsWith("FreeGacha")).Select(one => (one.Value - lapse) / 86400.0));

        play.SkipTo(full);
        World.Doze(); // without a notifier it passes unseen
        Platform.Notifier = this;
        play.SkipTo(lapse);
        World.Doze();
        // Single gives back the one notice that was shown, and calling its action stands for the
        // player's click.
        Assert.Single(shown, notice => notice.Message.Contains("free summon")).Open();
        World.SetPaused(false);
        play.Tap("StartBtn").Until(() => Game.Exists && Game.Instance.CurrentState == GameState.GAME_GACHA, 30);
        // Back in the game, the file must be gone and the notices cleared, so that nothing is
        // called twice.
        Assert.False(File.Exists(DesktopReminders.FilePath));
        Assert.Empty(shown);
    }

    [Theory]
    [InlineData(0, "4", GameState.GAME_DRAMA)]
    [InlineData(600, "4", GameState.GAME_HOME)]     // stale
    [InlineData(0, "7", GameState.GAME_HOME)]       // leads nowhere
    [InlineData(0, "soon", GameState.GAME_HOME)]
    public void A_tapped_notification_opens_its_page_once(int age, string page, GameState opened)
    {
        using var play = Play.Launch();
        // Written before StartBtn is tapped, since the entry has to be there when the game opens.
        // The age is taken off the present time: 600 seconds is already too old.
        Settings.SetString("LocalNotifData", $$"""{"unix": "{{DateTimeUtils.CurrentTimeSeconds() - age}}", "navigation": "{{page}}"}""");
        play.Tap("StartBtn").Until(() => Game.Exists && Game.Instance.CurrentState == opened, seconds: 30);
        // The entry is emptied in all four cases, also when it led nowhere, so the next start does
        // not follow it.
        Assert.Equal("", Settings.GetString("LocalNotifData"));
    }

    [Fact]
    public void What_a_sleeping_machine_has_missed_is_not_called_afterwards()
    {
        using var play = Play.Start();
        Platform.Notifier = this;
        long lapse = Minimise()["FreeGacha0"];
        // The machine wakes an hour after the first call was due, which is too late to show it.
        // The next stop is exactly at the second call, one day after the first.
        play.SkipTo(lapse + 3600);
        World.Doze();
        Assert.Empty(shown);
        play.SkipTo(lapse + 86400);
        World.Doze();
        Assert.Single(shown);
    }

    [Fact]
    public void Only_what_is_wanted_and_still_to_come_is_queued()
    {
        using var play = Play.Start(server => server.Level(20)).SkipToEvent(EventType.Raid);
        // The boss is looked for by a call past the client's screens, so the restart is needed
        // before the client can know when it escapes.
        var boss = play.Me().Call<RaidSearching>(Methods.Event.LookForRaidBoss_MethodName).RaidInfo!.Boss!;
        play.Restart();
        long escape = boss.CurrentBossOpenAtEpochSec + GameConfig.GetRaidBossConfig("1")!.DurationInMinute * 60;
        // The reminder is due ten minutes before the escape, which is the boss's opening time plus
        // its duration in seconds.
        Assert.Equal(escape - 10 * 60, Minimise()["RaidBossEscape"]);
        World.SetPaused(false);

        string routine = RoutineManager.GetLocalNotify().Keys.First();
        Assert.Contains($"Routine_{routine}", Minimise());
        World.SetPaused(false);
        LocalNotificationsHelper.Instance.CancelNotifyRoutine(routine);
        Assert.DoesNotContain($"Routine_{routine}", Minimise());
        World.SetPaused(false);

        // With each kind switched off, the boss that is still alive may not leave a reminder
        // either.
        foreach (var kind in Enum.GetValues<PushNotificationType>()) PushNotificationManager.Instance.ChangePnSetting(kind, false);
        Assert.Empty(Minimise());
    }

    [Fact]
    public void A_grade_of_the_Night_Market_that_was_won_calls_off_the_reminder_for_that_evening()
    {
        using var play = DailyTaps.Start(cardLevel: 60, server => server.Level(30)).SkipTime(TimeSpan.FromHours(6.5)).OpenDaily();
        Assert.Contains("Routine_61", Minimise());
        World.SetPaused(false);
        play.Swipe("ItemList", 0, 400).Wait(2).Tap("Night Market II").TakeTeam().Settle();
        Assert.DoesNotContain("Routine_61", Minimise());
        World.SetPaused(false);
        // The win counts for that evening alone, so a day later the same reminder has to be back.
        play.SkipTime(TimeSpan.FromDays(1)).Step();
        Assert.Contains("Routine_61", Minimise());
    }

    [Theory]
    [InlineData(9.5, "1234567")]    // half an hour before the chance lapses
    [InlineData(9.9, "01234567")]   // today's call is past, and the first one is tomorrow's
    public void A_free_summon_that_was_taken_is_not_called_for(double hours, string calls)
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromHours(hours));
        play.Console.Call(Methods.Gacha.GachaV2_MethodName, new() { ["gachaId"] = "3", ["multi"] = 1, ["free"] = true });
        play.Restart();
        // The last character of a key is its number, which is enough while the numbers have one
        // digit.
        Assert.Equal(calls, string.Concat(Minimise().Keys.Where(key => key.StartsWith("FreeGacha")).Select(key => key[^1]).Order()));
    }

    [Fact]
    public void The_world_boss_calls_five_minutes_before_the_team_is_rested()
    {
        using var play = Play.Start(server => server.Level(20));
        // Goes forward by six hours at a time, at most 25 days, until a world boss can be fought.
        // The limit keeps the test from running for ever if that phase does not come.
        for (int i = 0; i < 100 && WorldBossEventManager.Instance.GetCurrentWorldBossConfig().Phase != WorldBossEventPhase.InBattle; i++)
            play.SkipTime(TimeSpan.FromHours(6));
        var fought = Player.Instance.timeZoneInfo.now();
        // The last attack is set to this very moment, so the rest ends after WorldBossBattleCDTime
        // minutes and the call is due five minutes before that.
        play.Console.Edit(player => player.LastWorldBossAttack = player.LastWorldBossAttack with { At = fought.toUnixTime() });
        play.Restart();
        Assert.Equal(fought.AddMinutes(GameConst.WorldBossBattleCDTime - 5).toUnixTime(), Minimise()["WorldBoss"]);
    }

    [Fact]
    public void The_desktop_s_notifier_gets_the_words_as_they_are_and_reports_a_click()
    {
        if (OperatingSystem.IsWindows()) return;
        using var folder = new TempFolder();
        string program = Path.Join(folder.Folder, "notifier");
        // A small script takes the notifier's place: it writes each argument on a line of its own
        // to a file and answers as a click would.
        File.WriteAllText(program, "#!/bin/sh\nprintf '%s\\n' \"$@\" > \"$0.heard\"\necho default\n");
        File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);

        bool opened = false, raised = false;
        var notifier = new Stage.Screen.DesktopNotifier(program, () => raised = true);
        // The message begins like an option and contains a command for the shell. It has to arrive
        // unchanged, which is also why the two dashes must stand before the title.
        notifier.Show("Pembra", "--help; $(date)", () => opened = true);
        Assert.True(SpinWait.SpinUntil(() =>
        {
            // The click is noticed only when Poll is called, so it is called until both actions
            // have run or a minute is over.
            notifier.Poll();
            return opened && raised;
        }, TimeSpan.FromMinutes(1)));
        // Just the last three lines are compared, so options may stand before the dashes.
        Assert.Equal(["--", "Pembra", "--help; $(date)"], File.ReadAllLines(program + ".heard")[^3..]);
    }

    /// <summary>
    /// With an end at 00:10 the call falls on 23:55 of the day before. At 00:05 on the 10th that
    /// moment is past, so the next call comes at 23:55 on the 10th. A call due exactly now also
    /// moves to the next day.
    /// </summary>
    [Theory]
    [InlineData("1210", "10 09:00", "10 11:55")]
    [InlineData("1230", "10 09:00", "10 12:15")]
    [InlineData("1230", "10 12:15", "11 12:15")]
    [InlineData("0010", "10 00:05", "10 23:55")] // on the day before the window
    [InlineData("0010", "10 23:58", "11 23:55")]
    public void The_free_summon_is_called_a_quarter_of_an_hour_before_it_lapses(string end, string now, string first)
    {
        var times = LocalNotificationsHelper.FreeSummonTimes(PeriodsInAday.Parse($"[0000,{end}]").periods[0], At(now));
        Assert.Equal(At(first).localDateTime, times[0].localDateTime);

        static ZonedDateTime At(string dayAndTime) => ZonedDateTime.ParseWithServerZone($"2027-03-{dayAndTime}");
    }

    /// <summary>When each reminder is due, by its key.</summary>
    static Dictionary<string, long> Minimise()
    {
        World.SetPaused(true);
        // No file means that nothing was queued, which gives an empty result and not an error.
        string[] payloads = File.Exists(DesktopReminders.FilePath) ? File.ReadAllLines(DesktopReminders.FilePath) : [];
        // The due time is stored as text and therefore parsed. Two reminders with the same key
        // would make ToDictionary throw, so the keys have to be unique.
        return payloads.Select(payload => JsonElement.Parse(payload)).ToDictionary(
            fields => $"{fields.GetProperty("userInfo").GetProperty("trackerClass")}", fields => long.Parse($"{fields.GetProperty("firedateunixts")}"));
    }
}
