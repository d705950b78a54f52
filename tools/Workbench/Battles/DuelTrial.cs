/*
 * Plays one duel between a player's stored attack team and a rival's defenders, and keeps the
 * result in the object. FindRival gets the opponent from the server, Fight builds the battle data
 * and opens the battle, and the two overrides start it without a tap and catch its end. Fight
 * returns once SendDataToServer has set Won.
 */
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Bench;

/// <summary>A duel on automatic, of which the server hears nothing.</summary>
public sealed class DuelTrial : PVPBattle
{
    /// <summary>
    /// Null while the duel runs, which is what Fight waits on.
    /// </summary>
    public bool? Won { get; private set; }
    public double Seconds { get; private set; }

    /// <summary>Whoever the search offers, with their defenders.</summary>
    public static (string Id, TeamBattleData Team) FindRival(OtherPlayer attacker)
    {
        string id = attacker.Call<PvpMatch>(MakeMatch_MethodName).FriendDetailView!.FriendInList!.UserId!;
        return (id, attacker.Call<TeamBattleData>(PrepareDirectBattle_MethodName, new() { [PrepareDirectBattle_Param_opponentId] = id }));
    }

    public static DuelTrial Fight(Play play, OtherPlayer attacker, (string Id, TeamBattleData Team) rival, int extraLevels, int seed)
    {
        var battle = PVPBattleData.CreatePVPData(rival.Team, new(rival.Id, "", 1));
        battle.EnemyLevel = extraLevels;
        battle.SetServerBattleTime(battle.BattleTime);

        var account = attacker.Account;
        var team = Lineup.Of(play, account, account.PvpParties[Standings.AttackTeam]);
        battle.SetPlayerTeam(team, 0, ignoreRaceOver: true, isPve: false);
        battle.CurrentTeamDesIDList = team.ConvertAll(card => card.DescId);
        var duel = new DuelTrial();
        // The wait may last three times the battle's own time, so 90 seconds of battle would allow
        // 270.
        play.Open(duel, team, battle, seed, BattleType.PVP).Until(() => duel.Won != null, battle.BattleTime * 3, "the duel's end");
        return duel;
    }

    public override void StartBattle()
    {
        manager.SetAutoData(true);
        FinishStartAnim();
    }

    protected override void SendDataToServer(bool isWin, int stars)
    {
        // Takes the place of the report to the server; both results are set in this one call, so a
        // finished duel has its time too.
        Won = isWin;
        Seconds = manager.GetBattleTime();
    }
}
