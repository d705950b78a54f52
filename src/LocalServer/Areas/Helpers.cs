using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Who offers to join a battle. Only one from the latest offer may be taken along.</summary>
sealed class Helpers(Profiles profiles, Bags bags, Chance chance)
{
    const int Attributes = 3, OfEachAttribute = 2, NearestOfEachSide = 3;

    [Method("friend.getBattleHelperList")]
    public Dictionary<string, FriendInList> GetBattleHelperList(Account player)
    {
        var offer = Strangers(player).ToDictionary(helper => helper.Id, profiles.InList);
        player.OfferedHelpers = offer.ToDictionary(helper => helper.Key, helper => helper.Value.Avatar!.BasicData!.DescId!);
        return offer;
    }

    // Their captains are about as far as the player's best card; a new choice every time.
    IEnumerable<Profile> Strangers(Account player)
    {
        int level = player.Cards.Values.Select(bags.Level).DefaultIfEmpty(1).Max();
        return Enumerable.Range(1, Attributes).SelectMany(attribute => chance
            .Shuffled(profiles.Around(nameof(Profile.AvatarLevel), level + 1, NearestOfEachSide, among: $"Attribute = {attribute}"))
            .Where(helper => helper.Id != player.Id).Take(OfEachAttribute));
    }
}
