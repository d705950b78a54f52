using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Who offers to join a battle. Only one from the latest offer may be taken along.</summary>
sealed class Helpers(Travellers travellers)
{
    const int OfEachAttribute = 2;

    [Method("friend.getBattleHelperList")]
    public Dictionary<string, FriendInList> GetBattleHelperList(Account player)
    {
        var offer = travellers.Meet(player, OfEachAttribute).ToDictionary(helper => helper.UserId!);
        player.OfferedHelpers = offer.ToDictionary(helper => helper.Key, helper => helper.Value.Avatar!.BasicData!.DescId!);
        return offer;
    }
}
