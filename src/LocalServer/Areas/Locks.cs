using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>A locked card can be neither sold nor used up. Each call changes the cards it names and leaves the others.</summary>
sealed class Locks
{
    [Method(Methods.Card.LockMonsters_MethodName)]
    public bool LockMonsters(Account player, List<string> monsterIds) => Set(player, monsterIds, locked: true);

    [Method(Methods.Card.UnlockMonsters_MethodName)]
    public bool UnlockMonsters(Account player, List<string> monsterIds) => Set(player, monsterIds, locked: false);

    static bool Set(Account player, List<string> ids, bool locked)
    {
        foreach (var card in ids.ConvertAll(id => Bags.Card(player, id ?? ""))) card.Locked = locked;
        return true;
    }
}
