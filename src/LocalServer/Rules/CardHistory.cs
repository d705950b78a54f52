using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    // Newest first; written by CardHistory.
    public List<RecentMonster> CardsCome { get; set; } = [];
    public List<RecentMonster> CardsGone { get; set; } = [];
}

/// <summary>Remembers the last cards that came to a player and the last that left.</summary>
public sealed class CardHistory(ServerClock clock)
{
    const int Length = 50;

    /// <summary>A card that comes back starts afresh in both lists.</summary>
    public void Came(Account player, Monster card, ChangeReason reason)
    {
        player.CardsGone.RemoveAll(entry => entry.MonsterId == card.Id);
        player.CardsCome.RemoveAll(entry => entry.MonsterId == card.Id);
        Note(player, player.CardsCome, new() { MonsterId = card.Id, ComingReason = reason });
    }

    public void Left(Account player, Monster card, ChangeReason reason)
    {
        var arrival = player.CardsCome.Find(entry => entry.MonsterId == card.Id);
        if (arrival != null)
        {
            arrival.AwayReason = reason;
            arrival.Monster = card;
        }
        Note(player, player.CardsGone,
            new() { MonsterId = card.Id, Monster = card, AwayReason = reason, ComingReason = arrival?.ComingReason ?? default });
    }

    void Note(Account player, List<RecentMonster> list, RecentMonster entry)
    {
        if (player.IsSimulated) return; // nobody would read it
        entry.Time = clock.Seconds;
        list.Insert(0, entry);
        if (list.Count > Length) list.RemoveAt(Length);
    }
}
