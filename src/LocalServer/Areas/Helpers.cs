using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Who offers to join a battle. Only one from the latest offer may be taken along.</summary>
sealed class Helpers(Profiles profiles, Friendships friendships, Guilds guilds, Bags bags, Chance chance)
{
    const int Attributes = 3, OfEachAttribute = 2, NearestOfEachSide = 3;
    const int MostFriends = 5, MostGuildMates = 3;

    [Method(Methods.Friend.GetBattleHelperList_MethodName)]
    public Dictionary<string, FriendInList> GetBattleHelperList(Account player)
    {
        List<string> friends = friendships.Of(player.Id).ConvertAll(friendship => friendship.FriendId);
        List<string> mates = guilds.Of(player.Id) is { } guild ? guilds.Members(guild).ConvertAll(member => member.PlayerId) : [];
        var offer = friendships.Rows(player,
            [.. Some(friends, MostFriends), .. Some(mates.Except([player.Id, .. friends]), MostGuildMates), .. Strangers(player)]);
        foreach (var (id, helper) in offer)
        {
            helper.Helper = (friends.Contains(id), mates.Contains(id)) switch
            {
                (true, true) => HelperType.FriendAndGuilder,
                (true, false) => HelperType.Friend,
                (false, true) => HelperType.Guilder,
                _ => HelperType.Stranger,
            };
        }
        player.OfferedHelpers = offer.ToDictionary(helper => helper.Key, helper => helper.Value.Avatar!.BasicData!.DescId!);
        return offer;
    }

    IEnumerable<Profile> Some(IEnumerable<string> ids, int most) =>
        chance.Shuffled(ids).Select(profiles.Find).OfType<Profile>().Where(helper => helper.Avatar != null).Take(most);

    // Their captains are about as far as the player's best card; a new choice every time.
    IEnumerable<Profile> Strangers(Account player)
    {
        int level = player.Cards.Values.Select(bags.Level).DefaultIfEmpty(1).Max();
        return Enumerable.Range(1, Attributes).SelectMany(attribute => chance
            .Shuffled(profiles.Around(nameof(Profile.AvatarLevel), level + 1, NearestOfEachSide, among: $"Attribute = {attribute}"))
            .Where(helper => helper.Id != player.Id).Take(OfEachAttribute));
    }
}
