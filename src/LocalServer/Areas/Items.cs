/*
 * Uses up items from a player's bag for their effect. Use checks kind and stock, then Recover
 * turns energy items into energy, while Revive pays the rising price of reviving in the open
 * battle.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Items that are used by hand: those that give energy, and those that revive a team.</summary>
sealed class Items(GameTables tables, Energies energies)
{
    const int MostAtOnce = 99;

    [Method(Methods.Item.Use_MethodName)]
    public void Use(Account player, string id, int count)
    {
        var item = tables.ItemsMap.findById(id);
        if (item?.Type is not (ItemType.GutsRecovery or ItemType.ReviveItem))
            throw new GameError(GameErrorCodes.BadRequest, "no item that is used by hand");
        // A count of zero or less can pass here; Recover stops it with CheckCount, and Revive by
        // demanding the exact price.
        if (count > player.Items.GetValueOrDefault(id)) throw new GameError(GameErrorCodes.NoEnoughItem);

        if (item.Type == ItemType.GutsRecovery) Recover(player, item, count);
        else Revive(player, item, count);
    }

    /// <summary>For what is used or bought at once.</summary>
    public static void CheckCount(int count)
    {
        if (count is < 1 or > MostAtOnce) throw new GameError(GameErrorCodes.BadRequest, $"a count goes from 1 to {MostAtOnce}");
    }

    void Recover(Account player, ItemsConfig item, int count)
    {
        CheckCount(count);

        Bags.Take(player.Items, item.DescId, count);
        if (item.Recovery(count) is var (amount, isPercent)) energies.Add(player, amount, isPercent);
    }

    void Revive(Account player, ItemsConfig item, int count)
    {
        var battle = player.Battle ?? throw new GameError(GameErrorCodes.PreconditionFail, "no battle is open");
        var costs = tables.Const.reviveTimes;
        // The price follows the revives already made, and the last entry repeats: a table of 1, 2,
        // 4 would charge 1, 2, 4, 4.
        int cost = costs[Math.Min(battle.Revives, costs.Count - 1)];
        if (count != cost) throw new GameError(GameErrorCodes.BadRequest, $"this revive costs {cost}");

        Bags.Take(player.Items, item.DescId, count);
        // Moves the next revive in this battle on to the next price.
        battle.Revives++;
    }
}
