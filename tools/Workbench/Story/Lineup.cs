using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The team of an account that the running client doesn't belong to.</summary>
static class Lineup
{
    public static List<MonsterModel> Of(Play play, Account player, List<string> members, MonsterBattleData? helper = null)
    {
        var profiles = play.Server.Get<Profiles>();
        var team = members.ConvertAll(id => MonsterModel.CreateRPCMonster(profiles.Fighter(player, player.Cards[id])));
        if (helper is null) return team;

        var guest = MonsterModel.CreateRPCMonster(helper);
        guest.IsHelperMonster = guest.IsStrangerMonster = true;
        return [.. team, guest];
    }

    /// <param name="team">The leader first, the helper last.</param>
    public static void Enter(BattleData battle, List<MonsterModel> team)
    {
        battle.SetPlayerTeam(team, 0, ignoreRaceOver: !battle.CanUseRaceOver(), isPve: true);
        battle.CurrentTeamDesIDList = team.ConvertAll(card => card.DescId);
    }
}
