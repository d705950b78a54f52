/*
 * Fills, changes and empties the slots of a player's cards, where a slot holds the id of another
 * card of that player. A choice by hand is checked in full before any slot changes, while an
 * automatic one goes through Fill, which picks among free cards. Both end in Place, which takes
 * the cards out of their old slots and writes the owner's new list. Whether a card fits is asked
 * through Objection, with the cards chosen before it as neighbours.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Cards that sit in the slots of others. No card is both in a slot and an owner of filled ones.</summary>
sealed class Entanglements(GameTables tables, Bags bags, Deeds deeds)
{
    [Method(Methods.Card.SaveEntanglements_MethodName)]
    public void SaveEntanglements(Account player, string monsterId, List<string> entanglementIds)
    {
        var owner = Bags.Card(player, monsterId);
        // An empty list passes the checks below and so empties the owner's slots.
        var cards = entanglementIds.ConvertAll(id => Bags.Card(player, id ?? ""));
        if (cards.Contains(owner)) throw new GameError(GameErrorCodes.PleaseReturnToMainPage, "a card in its own slot");
        if (cards.Count > OpenSlots(owner)) throw new GameError(GameErrorCodes.MaxMatesReached);

        foreach (var (place, card) in cards.Index())
            if (Objection(player, card, cards[..place]) is { } code) throw new GameError(code);

        // The owner is about to have filled slots, and such a card may not sit in a slot itself.
        Bags.LeaveSlot(player, owner);
        Place(player, owner, cards);
    }

    /// <summary>When nobody fits, the slots stay as they are.</summary>
    [Method(Methods.Card.AutoSetEntanglements_MethodName)]
    public List<string> AutoSetEntanglements(Account player, string monsterId)
    {
        var owner = Bags.Card(player, monsterId);
        Bags.LeaveSlot(player, owner);
        return Fill(player, owner);
    }

    /// <summary>The first team chooses first, and in a team the leader.</summary>
    [Method(Methods.Card.AutoSetEntanglementsForAllMainTeam_MethodName)]
    public Dictionary<string, List<string>> AutoSetEntanglementsForAllMainTeam(Account player)
    {
        var teams = player.Parties.OrderBy(team => team.Key).Concat(player.PvpParties.OrderBy(team => team.Key));
        Dictionary<string, List<string>> filled = [];
        // Distinct keeps a card's first appearance, so one that is in several teams is filled
        // once. Fill writes its choice at once, and thus a card given to an earlier owner counts
        // as taken for the later ones.
        foreach (string id in teams.SelectMany(team => team.Value).Distinct())
            if (Fill(player, Bags.Card(player, id)) is { Count: > 0 } placed) filled[id] = placed;

        return filled.Count > 0 ? filled : throw new GameError(GameErrorCodes.TeamMemberCannotFindAnyEntanglement);
    }

    [Method(Methods.Card.UnsetEntanglements_MethodName)]
    public void UnsetEntanglements(Account player)
    {
        foreach (var card in player.Cards.Values) card.Entanglements = [];
    }

    void Place(Account player, Monster owner, List<Monster> cards)
    {
        // Counted before the loop and the new list change anything: an owner of a and b who now
        // gets b and c has one newcomer, c.
        int newcomers = cards.Count(card => owner.Entanglements?.Contains(card.Id!) != true);
        foreach (var card in cards)
        {
            Bags.LeaveSlot(player, card);
            card.Entanglements = [];
        }
        owner.Entanglements = cards.ConvertAll(card => card.Id!);
        deeds.Tell(player, Deed.SlotFilled, newcomers);
    }

    int OpenSlots(Monster owner)
    {
        var kind = Kind(owner);
        return kind.Profession == Profession.Saver ? 0 : SlotRules.OpenSlots(kind.Rarity, bags.Level(owner), tables.Const);
    }

    GameErrorCodes? Objection(Account player, Monster card, List<Monster> neighbours) =>
        SlotRules.Objection(tables.Const, Kind(card), bags.Level(card), Bags.IsInTeam(player, card.Id!), neighbours.ConvertAll(Kind));

    /// <summary>Chooses among the owner's own and the free cards; no other owner loses anything.</summary>
    List<string> Fill(Account player, Monster owner)
    {
        var others = player.Cards.Values.Where(card => card != owner).ToList();
        var taken = others.SelectMany(card => card.Entanglements ?? []).ToHashSet();
        // A card with filled slots of its own is passed over, since Place would empty them. The
        // owner's present cards are not in the taken set, so they compete again.
        var candidates = others.Where(card => !taken.Contains(card.Id!) && card.Entanglements is not { Count: > 0 })
            .OrderByDescending(card => SlotRules.IsSameType(Kind(owner), Kind(card)))
            .ThenByDescending(card => bags.Lent(Kind(owner), Kind(card)).Sum(row => row.Str))
            .ThenByDescending(card => card.Experience);

        List<Monster> chosen = [];
        int room = OpenSlots(owner);
        foreach (var card in candidates)
        {
            if (chosen.Count >= room) break;
            if (Objection(player, card, chosen) is null) chosen.Add(card);
        }

        if (chosen.Count > 0) Place(player, owner, chosen);
        return chosen.ConvertAll(card => card.Id!);
    }

    MonsterConfig Kind(Monster card) => bags.Kind(card.DescId!);
}
