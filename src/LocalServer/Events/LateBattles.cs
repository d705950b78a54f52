using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Gives back the energy of battles that still go on when their event closes: nobody can count them any more.</summary>
public sealed class LateBattles(Store store, Profiles profiles, Energies energies) : ITurnListener
{
    public void Close(Turn turn)
    {
        BattleType? type = turn.Event?.EventType switch
        {
            EventType.Raid => BattleType.RAID,
            EventType.Tower => BattleType.TOWER,
            _ => null,
        };
        if (type is null) return;

        foreach (var profile in profiles.Real())
        {
            var player = store.Find<Account>(profile.Id)!;
            bool isLate = player.Battle?.Type == type && player.Battle.StartedAtMilliseconds < turn.Over * 1000;
            if (!isLate) continue;
            energies.Add(player, player.Battle!.Energy);
            player.Battle = null;
        }
    }
}
