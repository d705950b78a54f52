using Pembra.Rpc;
using Pembra.Server;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Bench;

/// <summary>How fair the search for a rival is: sound teams fight whoever it offers, on automatic.</summary>
static class DuelMeasure
{
    const int Teams = 60, DuelsPerTeam = 3;

    static readonly int[] Levels = [40, 55, 70];
    static readonly Profession[] Company = [Profession.Melee, Profession.Melee, Profession.Cure, Profession.Ranged, Profession.Ranged];

    [Measure("duels")]
    static IEnumerable<Reading> WinRate()
    {
        using var play = Play.Start();
        var chance = new Chance(1);
        List<DuelTrial> duels = [];
        for (int team = 0; team < Teams; team++)
        {
            var attacker = play.NewPlayer("Duellist", console => GiveSoundTeam(console, Levels[team % Levels.Length], chance));
            for (int i = 0; i < DuelsPerTeam; i++) duels.Add(Fight(play, attacker, chance));
        }
        double won = 100.0 * duels.Count(duel => duel.Won == true) / duels.Count;
        yield return new("duels that a sound team wins, %", won, 45, AtLeast: true);
        yield return new("duels that a sound team wins, %", won, 70);
        yield return new("seconds of the median duel", MeasureTool.Median(duels.Select(duel => duel.Seconds)), 90);
    }

    static void GiveSoundTeam(ServerConsole console, int level, Chance chance)
    {
        var kinds = chance.Shuffled(GameConfig.MonsterMap.allValue.Where(kind => kind.Album && kind.Rarity >= 4 && kind.MaxLevel >= level));
        foreach (var profession in Company)
        {
            var member = kinds.First(kind => kind.Profession == profession);
            kinds.Remove(member);
            console.Monster(member.DescId, level);
        }
        console.OpenPvp();
    }

    static DuelTrial Fight(Play play, OtherPlayer attacker, Chance chance)
    {
        string rival = attacker.Call<PvpMatch>(MakeMatch_MethodName).FriendDetailView!.FriendInList!.UserId!;
        var defenders = attacker.Call<TeamBattleData>(PrepareDirectBattle_MethodName, new() { [PrepareDirectBattle_Param_opponentId] = rival });
        var battle = PVPBattleData.CreatePVPData(defenders, new(rival, "", 1));
        battle.EnemyLevel = chance.Range(0, Standings.MostExtraLevels + 1);
        battle.SetServerBattleTime(battle.BattleTime);

        var account = attacker.Account;
        var team = Battles.Team(account, BattleType.PVP, Standings.AttackTeam)
            .ConvertAll(card => MonsterModel.CreateRPCMonster(play.Server.Get<Profiles>().Fighter(account, card)));
        battle.SetPlayerTeam(team, 0, ignoreRaceOver: true, isPve: false);
        battle.CurrentTeamDesIDList = team.ConvertAll(card => card.DescId);

        var duel = new DuelTrial();
        play.Open(duel, team, battle, chance.Range(0, int.MaxValue), BattleType.PVP);
        play.Until(() => duel.Won != null, battle.BattleTime * 3, "the duel's end");
        return duel;
    }

    sealed class DuelTrial : PVPBattle
    {
        public bool? Won { get; private set; }
        public double Seconds { get; private set; }

        public override void StartBattle()
        {
            manager.SetAutoData(true);
            FinishStartAnim();
        }

        protected override void SendDataToServer(bool isWin, int stars) => (Won, Seconds) = (isWin, manager.GetBattleTime());
    }
}
