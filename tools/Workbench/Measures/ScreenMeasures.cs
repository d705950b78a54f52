/*
 * Drives a real game through its screens in a window and records the time and allocation of each
 * frame. Start prepares the player, and Walk installs the recording frame function, warms the
 * painter up and then opens one screen after another, yielding two readings for each. Screens
 * passes these readings to the measure tool, while WalkTwice drops them and prints peak memory
 * instead. Walk is lazy: it advances only as its readings are taken, and the host and the play
 * have to stay open until it ends.
 */
using System.Diagnostics;
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>A walk through the game in a fresh process: how long each screen's first opening stalls, and what it allocates at rest.</summary>
static class ScreenMeasures
{
    public const string TwoWalks = "two-walks";

    const double LongestStall = 100; // milliseconds; up to here a tap still feels answered at once

    /// <summary>Walks twice as the same player, and prints the most memory taken so far after each round.</summary>
    public static int WalkTwice()
    {
        using var host = new Host("Pembra");
        using var play = Start();
        Round();
        // The first walk taps the button to apply to a guild, so the second is told that the
        // player is in one.
        play.SkipToSecondHalf(EventType.GuildRaid);
        Round(isInGuild: true);
        return 0;

        void Round(bool isInGuild = false)
        {
            // Walk does nothing until it is enumerated; ToList runs it to the end, and the
            // readings are thrown away.
            _ = Walk(host, play, isInGuild).ToList();
            play.Until(() => !BattleManager.Instance.BattleLocked); // as it is while a skill is shown
            // The walk ends inside a battle. Giving up and going home brings the second round to
            // the screen where its first tap is expected.
            play.Tap("pauseToggle").Wait(0.5f).Tap("Give up").Wait(0.5f).Tap("Give up").UntilSees("Not this time").Wait(0.5f).Tap("OK");
            play.Until(() => !BattleManager.Exists).Wait(1).Tap("homeBtn").Wait(2);
            // This is the highest value since the process began, so the second line cannot be
            // lower than the first. Their difference is what the second round added to the peak.
            Console.WriteLine(Process.GetCurrentProcess().PeakWorkingSet64);
        }
    }

    [Measure("screens", NeedsScreen = true, VisitsTwice = true)]
    static IEnumerable<Reading> Screens()
    {
        using var host = new Host("Pembra");
        using var play = Start();
        foreach (var reading in Walk(host, play)) yield return reading;
    }

    static Play Start() => Play.Start(server =>
    {
        CollectionStates.FillBag(server);
        server.Story(9);
        server.Level(20);
        server.OpenPvp();
        server.Edit(player => player.WorldBossDramas = ["5001", "5002", "5003"]);
    });

    static IEnumerable<Reading> Walk(Host host, Play play, bool isInGuild = false)
    {
        var painter = host.Painter;
        List<(double Milliseconds, double Bytes)> frames = [];
        Action draw = () => painter.Paint(host.Window);
        // Each frame that the play runs now comes through here. The time and the bytes cover the
        // step and the drawing; showing the window comes later and is in neither. The list's own
        // growth is not counted either, as the bytes are taken before Add.
        play.RunFrame = seconds =>
        {
            long start = Stopwatch.GetTimestamp(), bytes = GC.GetAllocatedBytesForCurrentThread();
            World.Step(seconds, draw);
            // Until here the variable holds the count at the start; from here on it holds the
            // difference.
            bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
            frames.Add((Stopwatch.GetElapsedTime(start).TotalMilliseconds, bytes));
            host.Window.Show();
        };
        // The warm-up is waited for, and the pictures and the rehearsal follow before any screen
        // is opened, so this work does not fall into the first visits. The frames of the wait
        // below are recorded too, but the first Clear in the loop drops them.
        GameClient.WarmUp(typeof(Painter).Assembly).Wait();
        painter.Preload(GameClient.CommonPictures);
        painter.Rehearse(Template.Load(GameClient.Rehearsal), host.Window);
        play.Wait(1.5f);

        (string Name, Action Open, double Bytes)[] walk =
        [
            ("story", () => play.Tap("dramaBtn"), 0),
            ("sections", () => play.Tap(play.Find<ChapterItemRender>().Node), 0),
            ("episodes", () => play.Tap(play.All<SectionItemRender>()[0].Node), 0),
            ("drama", () => play.Tap("The Whole Valley Yawns").Wait(3), 0),
            ("merge", () => play.Tap("SkipDrama").Tap("monsterBtn"), 0),
            ("summons", () => play.OpenSummons(), 0),
            ("summon rates", () => play.Tap("CheckMoreBtn"), 0),
            ("trades", () => play.Back().Wait(0.5f).Tap("TradeTab"), 0),
            ("teams", () => play.Tap("moreBtn").Wait(0.5f).Tap("TeamBtn"), 0),
            ("shop", () => play.Tap("moreBtn").Wait(0.5f).Tap("InventoryBtn"), 0),
            ("gem shop", () => play.UntilStoreOpens().Tap("moreBtn").Wait(0.5f).Tap("AddCashBtn"), 0),
            ("gem log", () => play.Tap("LogTab"), 0),
            ("album", () => play.Tap("moreBtn").Wait(0.5f).Tap("CollectionBtn"), 0),
            ("auction", () => play.Tap("moreBtn").Wait(0.5f).Tap("AuctionBtn"), 0),
            ("own sales", () => play.Tap("SalesTab"), 0),
            ("mail", () => play.Tap("moreBtn").Wait(0.5f).Tap("MailBoxBtn"), 0),
            ("achievements", () => play.Tap("moreBtn").Wait(0.5f).Tap("AchievementBtn"), 0),
            ("news", () => play.Tap("moreBtn").Wait(0.5f).Tap("AnnouncementBtn"), 0),
            ("one piece of news", () => play.Tap("Cell0"), 0),
            ("settings", () => play.Tap("moreBtn").Wait(0.5f).Tap("InfoBtn"), 0),
            ("player settings", () => play.Tap("PlayerInfoBtn"), 0),
            ("game settings", () => play.Back().Wait(0.5f).Tap("GameSettingBtn"), 0),
            ("notifications", () => play.Tap("NotificationTab"), 0),
            ("friends", () => play.Tap("moreBtn").Wait(0.5f).Tap("FriendsBtn"), 0),
            ("player search", () => play.Tap("SearchTab").Tap("RefreshBtn"), 0),
            ("guild lobby", () => play.Tap("moreBtn").Wait(0.5f).Tap("GuildBtn"), 0),
            ("another guild", () => play.Tap("Cell0"), 0),
            ("guild board", () => play.Tap("ApplyGuildBtn"), 0),
            ("guild hall", () => play.Tap("InfoTab"), 0),
            ("guild raid", EnterGuildRaid, 0),
            ("guild raid ranking", () => play.Tap("RankBtn"), 0),
            ("guild raid prizes", () => play.Back().Wait(0.5f).Tap("RewardBtn"), 0),
            ("routines", () => Game.ShowActivity(0), 0),
            ("world boss", () => play.Tap("WorldBossTab"), 0),
            ("endless run", () => play.Tap("EndlessTab"), 0),
            ("profile", () => play.Tap("CaptainBtn"), 0),
            ("a rival", () => play.Tap("Find a rival").Tap("Button2"), 0),
            ("challenge", () => play.Tap("PvPBtn"), 0),
            ("duel records", () => play.Back().Wait(0.5f).Tap("CaptainBtn").Wait(1).Tap("RecordBtn"), 0),
            ("raid", play.EnterRaid, 0),
            ("event ranking", () => play.Tap("RankTab"), 0),
            ("event prizes", () => play.Tap("RewardTab"), 0),
            ("tower", play.EnterTower, 0),
            ("tower chapter", () => play.Tap("EpisodeBtn"), 0),
            ("picker", () => play.Tap("moreBtn").Wait(0.5f).Tap("MonstersBtn"), 0),
            ("details", () => play.Tap("Cell0"), 0),
            ("model", () => play.Tap("modelBtn"), 0),
            ("battle, once loaded", Fight, 500),
        ];
        // Each entry starts on the screen that the one before left open, so moving, adding or
        // removing one can leave the next without the button it taps.
        foreach (var (name, open, bytes) in walk)
        {
            if (isInGuild && name is ("another guild" or "guild board")) continue; // only a player without a guild gets there
            // Cleared before the opening, so that the frames run by the taps and waits within it
            // count towards the longest as well.
            frames.Clear();
            open();
            play.Wait(3);
            double longest = frames.Max(frame => frame.Milliseconds);
            // The mark lets MeasureTool take the smaller value of two processes. It pairs them by
            // their place in the output, so both walks have to yield the same readings in the same
            // order.
            yield return new($"{name}: longest frame of the first visit, ms", longest, LongestStall) { IsLongestFrame = true };
            // Looks at the last 45 frames, when the opening is over, and throws if fewer were
            // recorded. The median is the 23rd in order, so a limit of 0 still holds when up to 22
            // of them allocate.
            yield return new($"{name}: bytes allocated in the median frame", MeasureTool.Median(frames[^45..].Select(frame => frame.Bytes)), bytes);
        }

        void EnterGuildRaid()
        {
            // The current event's drama is finished before the tab is tapped. This needs an event
            // to be running, since a missing config would throw here.
            EventManager.FinishDrama(EventManager.GetCurrentEventConfig(false)!.DramaId, null);
            play.Wait(0.5f).Tap("ActivityTab").Find<GuildRaidMainView>();
        }

        void Fight()
        {
            play.Back().Wait(0.5f).OpenEpisodes("10").StartEpisode("10").PlayOn(play.Shows<BattleStartAnim>);
            // Drops the frames of loading and of the start animation, so the longest frame is
            // sought in the battle alone: these eight seconds and the three that the loop adds.
            frames.Clear();
            play.Wait(8);
        }
    }
}
