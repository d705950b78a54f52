/*
 * Fights the daily battles of a simulated player: routines, the world boss, the endless run and
 * duels. Each method first checks level, rest and energy, and returns false if there is nothing to
 * do. Otherwise it announces the battle to the server, has the ring fight it, and reports the
 * result with the key from the start. The resting table, shared by all four, is what keeps an
 * outing from being repeated too soon.
 */
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>What is there every day, a battle at a time. Each answers whether there was one to fight.</summary>
sealed class DailyOutings(Keeper keeper, Ring ring)
{
    // A score is measured again when the team has had so many days to grow.
    const int WorldBossDays = 5, EndlessDays = 7;

    /// <summary>
    /// Twenty hours, not 24: an outing at 21:00 is open again from 17:00 the next day.
    /// </summary>
    static readonly TimeSpan NextSitting = TimeSpan.FromHours(1), NextDay = TimeSpan.FromHours(20);

    /// <summary>
    /// Until when each outing rests, by name; routines have an entry for each grade.
    /// </summary>
    readonly Dictionary<string, DateTimeOffset> resting = [];

    static Tunables Rules => GameConfig.Tables.Const;

    /// <summary>Of each kind the highest grade that the team is up to, and first those whose prize of the day still waits.</summary>
    public bool Routine()
    {
        double team = new Coach(keeper.Account).TeamLevel();
        var open = keeper.Call<Dictionary<string, RoutineInfo>>(Methods.Routine.Load_MethodName);
        // Grades are grouped by the first character of their id, and the hardest that the team can
        // face stands for its kind. A used-up one drops out afterwards, without an easier grade in
        // its place. Of the rest, the least passed today goes first.
        var routine = open.Keys.Select(id => GameConfig.GetRoutinesTimeConfig(id)!)
            .Where(row => row.MonsterBosslevel <= team && !IsResting($"routine {row.DescId}"))
            .GroupBy(row => row.DescId[0], (_, grades) => grades.MaxBy(row => row.MonsterBosslevel)!)
            .Where(row => !row.IsUsedUp(open[row.DescId].Passed)).MinBy(row => open[row.DescId].Passed);
        if (routine is null || !ring.Afford(routine.EnergyCost)) return false;

        string id = routine.DescId;
        // The party is chosen before the start, because the server is told there who helps.
        var party = ring.Muster(routine.MonsterBossID);
        var start = keeper.Call<RoutineStartBattle>(Methods.Routine.StartBattle_MethodName,
            new() { ["id"] = id, ["teamIndex"] = 0, ["helperUId"] = party.HelperId, ["helperAvatarId"] = party.Team[^1].DescId });
        bool won = ring.Fight(Pastime.Routine, seed => ring.Waves(RoutineBattleData.Create(id, open[id]), party, seed), $"routine {id}").Won;
        keeper.Call(Methods.Routine.SecureFinishBattle_MethodName, new()
        {
            ["p1"] = id, ["p2"] = start.SecretKey, ["p3"] = won ? 0 : Battles.Lost, ["p4"] = party.HelperId, ["p6"] = new { }, ["p8"] = 0,
        });
        // A lost grade rests, which lets an easier one of its kind come up next time. A won one
        // may be fought again until it is used up.
        if (!won) resting[$"routine {id}"] = keeper.Now + NextDay;
        return true;
    }

    /// <summary>Once a day, which is enough for its rankings.</summary>
    public bool WorldBoss()
    {
        if (keeper.Level < Rules.WorldBossUserMinLevel || IsResting("world boss")) return false;
        if (!keeper.Calendar.WorldBoss().IsRunning(keeper.Now.ToUnixTimeSeconds())) return false;
        var boss = keeper.Call<WorldBossInfo>(Methods.Wb.WbInfo_MethodName);
        // A boss without health left is already beaten, and no energy is asked for.
        if (boss.CurBossHp == 0 || !ring.Afford(Rules.WorldBossCostEnergy)) return false;

        var party = ring.Muster(bossId: null);
        var start = keeper.Call<WorldBossBeforeTap>(Methods.Wb.StartTapWorldBoss_MethodName,
            new() { ["l"] = boss.CurBossLevel, ["pi"] = 0, ["helperUId"] = party.HelperId });
        var outcome = ring.Fight(Pastime.WorldBoss,
            seed => ScoreTrials.WorldBoss(ring.Play, boss.CurBossLevel, boss.BossId!, party.Team, seed), "world boss", WorldBossDays);
        keeper.Call(Methods.Wb.EndTapWorldBoss_MethodName,
            new() { ["secretKey"] = start.SecretKey, ["hurtPoint"] = outcome.Score, ["helperUId"] = party.HelperId });
        // Set whatever the score, unlike in Routine, where a win leaves the way open.
        resting["world boss"] = keeper.Now + NextDay;
        return true;
    }

    /// <summary>Once a day, when half the energy is gone.</summary>
    public bool EndlessRun()
    {
        // Above half the energy the run waits, which leaves the first half to other outings.
        if (keeper.Level < Rules.EndlessOpenLevel || keeper.Energy > keeper.MostEnergy / 2 || IsResting("endless")) return false;
        // The price is asked from the server, and last, so that the call is spared when another
        // condition already fails.
        if (keeper.Energy < keeper.Call<EndlessMainPage>(Methods.Routine.GetEndlessMainPage_MethodName).Cost) return false;

        var party = ring.Muster(bossId: null);
        var start = keeper.Call<EndlessBattleStart>(Methods.Routine.EndlessStartBattle_MethodName,
            new() { ["teamIndex"] = 0, ["helperUId"] = party.HelperId });
        var run = ring.Fight(Pastime.EndlessRun, seed => ScoreTrials.Endless(ring.Play, party.Team, seed), "endless", EndlessDays);
        // Reports the stage after the score, so a score of 12 sends 13; the duration loses its
        // fraction of a second.
        keeper.Call(Methods.Routine.EndlessFinishBattle_MethodName,
            new() { ["descId"] = run.Score + 1, ["sk"] = start.Key, ["duration"] = (int)run.Seconds });
        resting["endless"] = keeper.Now + NextDay;
        return true;
    }

    public bool Duel()
    {
        if (!GameConfig.Tables.HasFinished(PVPManager.UnlockChapter, keeper.Account.LastEpisode) || IsResting("duel")) return false;

        var team = new Coach(keeper.Account).DuelTeam();
        // An empty team means that no duel can be fought.
        if (team is [] || !ring.Afford(Rules.PvpEnergyCost)) return false;

        // The team is stored with the server before the duel starts there, with no one on the back
        // seats.
        keeper.Call(Methods.User.UpdatePartyAll_MethodName,
            new() { ["pvpParties"] = Keeper.First(team), ["pvpBacks"] = Keeper.First([]) });
        var rival = DuelTrial.FindRival(keeper.Self);
        var start = keeper.Call<PvpBattleStart>(Methods.Pvp.StartDirectBattle_MethodName, new() { ["opponentId"] = rival.Id });
        // Won may also be undecided; anything but a clear win is reported as a loss. A duel has no
        // score, hence the 0.
        bool won = ring.Fight(Pastime.Duel, seed => new(DuelTrial.Fight(ring.Play, keeper.Self, rival, start.RandomBuff, seed).Won == true, 0)).Won;
        keeper.Call(Methods.Pvp.FinishDirectBattle_MethodName,
            new() { ["key"] = start.Key, ["battleResult"] = won ? BattleResultType.Win : BattleResultType.Lose });
        // A loss costs an hour's rest, while a win lets the next duel follow at once.
        if (!won) resting["duel"] = keeper.Now + NextSitting;
        return true;
    }

    /// <summary>
    /// An unknown name yields the earliest possible time, and so is not resting.
    /// </summary>
    bool IsResting(string what) => resting.GetValueOrDefault(what) > keeper.Now;
}
