using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>The ways into the screens behind "My monsters", and taps on cards.</summary>
static class CollectionTaps
{
    public static Play OpenMyMonsters(this Play play) => play.OpenMore().Tap("MonstersBtn").Wait(1.5f);

    public static Play FromDrawer(this Play play, string button) => play.Tap("BatchViewBtn").Tap(button).Wait(0.7f);

    /// <summary>The card of that monster on the topmost list that shows it.</summary>
    public static Play TapCard(this Play play, string id)
    {
        SceneObject? Card() => play.All<MonsterSDItemRender3>().Find(shown => shown.Model?.Id == id && play.CanTap(shown.Node))?.Node;
        return play.Until(() => Card() != null).Tap(Card()!).Wait(0.5f);
    }

    /// <summary>Every card with all that both ends know of it, the magas and the wallet.</summary>
    public static void AssertSameCollection(this Play play)
    {
        var server = play.Account;
        var bag = MonsterCache.Instance;
        var wallet = Player.Instance.Wallet;
        var owners = server.Cards.Values.SelectMany(owner => owner.Entanglements!.Select(id => (id, owner.Id))).ToDictionary();
        Assert.Equal(
            server.Cards.Values.Select(card => Line(
                card.Id!, card.DescId!, card.Experience, card.ExceedTime, card.SliceOffset, card.Entanglements!,
                owners.GetValueOrDefault(card.Id!))).Order(),
            bag.MonstersList.Select(card => Line(
                card.Id, card.DescId, card.Exp, card.ExceedTime, card.SliceOffset, card.GetSlotIDList(), card.SlotOwnerID)).Order());
        Assert.Equal(server.Magas, bag.MagatamasList.CountBy(maga => maga.DescId).ToDictionary());
        Assert.All(server.Wallet, balance => Assert.Equal(balance.Value, wallet[balance.Key]));

        static string Line(string id, string kind, long experience, int exceed, int offset, List<string> slots, string? owner) =>
            $"{id}: {kind}, {experience} xp, +{exceed}/{offset}, [{string.Join(' ', slots)}], in {owner}";
    }
}
