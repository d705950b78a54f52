using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The team of an account that the running client doesn't belong to.</summary>
static class Lineup
{
    public static List<MonsterModel> Of(Account player, List<string> members, MonsterBattleData? helper = null)
    {
        var team = members.ConvertAll(id => Fighter(player, player.Cards[id]));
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

    // The card is described as a helper's would be, with the abilities it has opened and the cards in its slots.
    static MonsterModel Fighter(Account player, Monster card)
    {
        var described = Described(card);
        described.UnlockAbility = [.. Coach.Kind(card.DescId!).AbilityIds.Split(';').Where(IsOpen)];
        described.Entanglements = [.. (card.Entanglements ?? []).Select(id => Described(player.Cards[id]).BasicData!)];
        return MonsterModel.CreateRPCMonster(described);

        bool IsOpen(string id) =>
            AbilityOpenData.Create(GameConfig.MonsterAbilityMap.findById(id)?.UnlockCondition) is { openType: AbilityOpenType.Level } need
            && Coach.Level(card) >= int.Parse(need.openData);
    }

    static MonsterBattleData Described(Monster card) => MonsterModel.CreateRPCConfigData(card.DescId!, Coach.Level(card), card.ExceedTime);
}
