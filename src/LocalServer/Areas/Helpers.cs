using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Who offers to join a battle. Only one from the latest offer may be taken along.</summary>
sealed class Helpers(Profiles profiles, People people, Friendships friendships, Guilds guilds, Bags bags, Chance chance)
{
    const int Attributes = 3, OfEachAttribute = 2, NearestOfEachSide = 3;
    const int MostReal = 8, MostFriends = 5, MostGuildMates = 3;

    /// <summary>The screen lists friends, then guild mates, then strangers, and shows so many without scrolling.</summary>
    const int InSight = 4;

    [Method(Methods.Friend.GetBattleHelperList_MethodName)]
    public Dictionary<string, FriendInList> GetBattleHelperList(Account player)
    {
        List<string> friends = friendships.Of(player.Id).ConvertAll(friendship => friendship.FriendId);
        List<string> mates = guilds.Of(player.Id) is { } guild ? guilds.Members(guild).ConvertAll(member => member.PlayerId) : [];
        mates.Remove(player.Id);
        var offer = friendships.Rows(player, [.. Known(friends, mates), .. Strangers(player, besides: [player.Id, .. friends, .. mates])]);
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
        player.HelperAbilities = offer.Where(helper => helper.Value.Helper != HelperType.Stranger)
            .ToDictionary(helper => helper.Key, helper => helper.Value.Avatar!.UnlockAbility ?? []);
        return offer;
    }

    // Simulated ones push no real player out of sight, unless that one has stopped playing.
    List<Profile> Known(List<string> friends, List<string> mates)
    {
        var known = friends.Union(mates).ToLookup(people.PresenceOf);
        List<Profile> helpers = [.. Some(known[Presence.Playing], MostReal)];
        var simulated = Some(known[Presence.Simulated].Intersect(friends), MostFriends)
            .Concat(Some(known[Presence.Simulated].Except(friends), MostGuildMates));
        helpers.AddRange(helpers is [] ? simulated : simulated.Take(InSight - helpers.Count));
        helpers.AddRange(Some(known[Presence.Stopped], InSight - helpers.Count));
        return helpers;
    }

    IEnumerable<Profile> Some(IEnumerable<string> ids, int most) =>
        chance.Shuffled(ids).Select(profiles.Find).OfType<Profile>().Where(helper => helper.Avatar != null).Take(most);

    // Their captains are about as far as the player's best card; a new choice every time.
    IEnumerable<Profile> Strangers(Account player, List<string> besides)
    {
        int level = player.Cards.Values.Select(bags.Level).DefaultIfEmpty(1).Max();
        return Enumerable.Range(1, Attributes).SelectMany(attribute => chance.Shuffled(Near(attribute)).Take(OfEachAttribute));

        List<Profile> Near(int attribute) => profiles.Around(
            nameof(Profile.AvatarLevel), level + 1, NearestOfEachSide, besides, among: $"Attribute = {attribute}", people.PlayingSince);
    }
}
