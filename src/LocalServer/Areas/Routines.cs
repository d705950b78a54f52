/*
 * Lists the routines open to a player, starts their battles and pays for victories. Load and
 * StartBattle draw on the same list, filtered by local time and level, so that what is shown is
 * what can be started. The loot is drawn at the start and paid by FinishBattle, which needs the
 * key handed out then. RoutinePasses holds the count by which passes run out, triple battles open
 * and the daily prize is given.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>How often each routine was won on the day it was last played.</summary>
    public Dictionary<string, Ration> RoutinePasses { get; set; } = [];
}

/// <summary>Small battles on their weekdays, which go by the player's own clock. Each day's first victory has a prize.</summary>
sealed class Routines(
    GameTables tables, ServerClock clock, Calendar calendar, Levels levels, Battles battles, Spoils spoils, RaidBosses raidBosses, Deeds deeds)
{
    [Method(Load_MethodName, IsQuiet = true)]
    public Dictionary<string, RoutineInfo> Load(Account player)
    {
        var now = LocalTime(player);
        // Routines whose passes are used up stay in the list. The refresh time is the player's
        // next local midnight, not the server's.
        return OpenTo(player).ToDictionary(routine => routine.DescId, routine => new RoutineInfo
        {
            Passed = Passes(player, routine).Bought,
            Touched = Passes(player, routine).Bought > 0,
            EndTime = routine.ClosesOn(now).toUnixTime(),
            NextRefreshAt = now.StartOfDay().AddDays(1).toUnixTime(),
        });
    }

    [Method(StartBattle_MethodName)]
    public RoutineStartBattle StartBattle(
        Account player, string id, int teamIndex, bool above = false, bool in3x = false, string helperUId = "", string helperAvatarId = "")
    {
        var routine = OpenTo(player).Find(routine => routine.DescId == id) ?? throw new GameError(GameErrorCodes.EventIsNotActive);
        int passed = Passes(player, routine).Bought;
        if (routine.IsUsedUp(passed)) throw new GameError(GameErrorCodes.EventIsNotActive, "today's passes are used up");
        // The first battle of a day can't be triple; one victory today is enough to allow it.
        if (in3x && passed == 0) throw Battles.OutOfOrder("a triple battle needs a pass of today");

        var waves = tables.GetRoutineBattleConfigs(routine.BattleId);
        var battle = battles.Open(player, new(BattleType.ROUTINE, id)
        {
            Team = teamIndex,
            HelperId = helperUId,
            HelperKind = helperAvatarId,
            Energy = routine.EnergyCost,
            IsTriple = in3x,
            NeedsRoom = true,
            Waves = waves.Count,
            Seconds = waves.Sum(wave => wave.DurationLimitInSecond),
        });
        // Drawn before the answer is built, as the bonus and the waves' rewards in it come from
        // this draw.
        spoils.Draw(player, battle, waves, above, routine.MonsterBossID);
        return new()
        {
            BattleControlView = battle.Control(),
            RaceOverBonusId = battle.BonusId,
            WavesRewards = battle.Booty.Carried,
            SecretKey = battle.Key,
        };
    }

    /// <summary>A battle that began in time is paid, even when its routine has closed since. A triple one is one pass.</summary>
    [Method(SecureFinishBattle_MethodName)]
    public PveFinish FinishBattle(
        Account player, [Key("p1")] string id, [Key("p2")] string key, [Key("p3")] int stars, [Key("p4")] string helperId,
        [Key("p6")] Dictionary<string, List<string>> skillKills, [Key("p8")] int team, [Key("p7")] List<string>? feats)
    {
        // Here 0 means a victory and Battles.Lost a defeat; any other number is refused before the
        // battle is closed.
        if (stars is not (0 or Battles.Lost)) throw new GameError(GameErrorCodes.BadRequest, "a routine gives no stars");
        var battle = battles.Close(player,
            new(BattleType.ROUTINE, Won: stars == 0) { Stage = id, Key = key, Team = team, HelperId = helperId, Feats = feats });
        // A defeat uses up no pass and pays nothing.
        if (stars == Battles.Lost) return new();

        // Looked up in the whole table, not among the open routines, so one that has closed
        // meanwhile is still found.
        var routine = tables.RoutinesTimeMap.findById(id)!;
        // Counted on the day the battle belongs to: one of Monday that ends after midnight takes a
        // pass of Monday.
        var passes = Passes(player, routine, battle.Day);
        // A triple battle adds 1 here, while the deed below is told its full Times.
        player.RoutinePasses[id] = passes with { Bought = passes.Bought + 1 };
        deeds.Tell(player, Deed.RoutineWon, battle.Times);

        // The with above made a copy, so this is still the count before this victory: 0 means the
        // day's first.
        string prize = passes.Bought == 0 ? routine.BattleReward : "";
        var finish = spoils.Pay(player, battle, routine.Coin, routine.Exp, stars, skillKills, prize, ChangeReason.Routine);
        finish.RaidInfoView = raidBosses.Ambush(player);
        return finish;
    }

    /// <summary>
    /// Starts from 0 when nothing is stored or On gives nothing for that day. The new count isn't
    /// stored here; the caller must put it back.
    /// </summary>
    static Ration Passes(Account player, RoutinesTimeConfig routine, DateOnly day) =>
        player.RoutinePasses.GetValueOrDefault(routine.DescId)?.On(day) ?? new(0, day);

    Ration Passes(Account player, RoutinesTimeConfig routine) => Passes(player, routine, clock.DayOf(player));

    /// <summary>
    /// The server's time moved to the player's offset: 330 minutes puts them at five and a half
    /// hours ahead of UTC.
    /// </summary>
    ZonedDateTime LocalTime(Account player) => clock.Zoned.convertTo(TimeSpan.FromMinutes(player.UtcOffsetMinutes));

    /// <summary>
    /// The weekday is judged by the player's local time, then the level is checked.
    /// </summary>
    List<RoutinesTimeConfig> OpenTo(Account player) => calendar.Routines(LocalTime(player)).FindAll(routine => routine.Admits(levels.Of(player)));
}
