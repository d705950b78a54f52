/*
 * Sells bag enlargements in a fixed order: the player's count of past purchases picks the next row
 * of the table.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Gold buys room for more monsters.</summary>
sealed class Cardbag(GameTables tables, Wallets wallets, Deeds deeds)
{
    [Method(Methods.Card.ImproveCardBagCapacity_MethodName)]
    public int ImproveCardBagCapacity(Account player)
    {
        // Rows are numbered from 1, so a player with no enlargements gets row 1; no further row
        // means the limit.
        var offer = tables.CardbagMap.findById($"{player.BagEnlargements + 1}");
        if (offer is null || player.BagCapacity >= tables.Const.MaxCardbagCapacityLimit)
            throw new GameError(GameErrorCodes.CardCapacityReachedLimit);

        wallets.Pay(player, Currency.Gold, offer.Cash, ChangeReason.ImproveCardBag);
        player.BagEnlargements++;
        deeds.Tell(player, Deed.BagEnlarged);
        return player.BagCapacity += offer.Improvement;
    }
}
