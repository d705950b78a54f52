/*
 * Builds rows for made-up players from a fixed roster, scaled to the level and the best card of
 * the player who meets them. Meet groups the roster by the attribute of the monster each entry
 * would show at that level, draws from each group without repeats, and has Describe fill in the
 * row. Nothing is stored here: levels and login times are drawn afresh on each call, while id and
 * name stay with the roster entry.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Simulated players met on the road. Each loves one family of monsters and keeps pace with whoever meets them.</summary>
public sealed class Travellers(GameTables tables, ServerClock clock, Chance chance, Levels levels, Bags bags)
{
    const int FirstId = 1001;   // real players begin at 100,001
    const int LevelsPerRarity = 10, FirstRarity = 3;
    const int SecondsPerDay = 24 * 60 * 60;

    /// <summary>
    /// The position makes the id, from 1001 for the first to 1030 for the last, so moving an entry
    /// changes who it is. Favourite takes the last kind of a family that fits, so the grandest goes
    /// last.
    /// </summary>
    static readonly (string Name, int[] Family)[] Roster =
    [
        ("Marigold", [1, 2, 3]), ("Old Tom Fern", [6, 7]), ("Bramble", [10, 11]), ("MossBoss", [32, 33, 34]), ("Auntie Kale", [37, 38]),
        ("Wren", [49, 50]), ("Clover4", [55, 56]), ("Juniper", [15, 21, 22]), ("Turnip King", [32, 33]), ("Hazel", [1, 2]),
        ("Sunny Side", [4, 5]), ("Capt. Crumb", [13, 17, 18]), ("Goldie", [24, 25]), ("Barnaby", [26, 27]), ("Early Bird", [29, 30]),
        ("Tuppence", [45, 46]), ("Dame Honey", [48]), ("Pancake", [24, 25, 40]), ("Ottoline", [4, 5, 41]), ("Lucky Pip", [26, 27]),
        ("Night Owl", [8, 9]), ("Inky", [14, 19, 20]), ("Mothball", [12, 23]), ("Velvet", [28, 31]), ("NapQueen", [35, 36]),
        ("Dusk", [39, 42]), ("Boo Hoo", [43, 44]), ("Pyjama Sam", [57, 58]), ("Luna Tick", [8, 9]), ("Mr Midnight", [39, 42]),
    ];

    /// <summary>So many of each attribute, a new choice every time.</summary>
    public List<FriendInList> Meet(Account player, int ofEachAttribute)
    {
        int level = levels.Of(player);
        // Without cards this is 1, where Max alone would throw.
        int cardLevel = player.Cards.Values.Select(bags.Level).DefaultIfEmpty(1).Max();
        var met = new List<FriendInList>();
        foreach (var kin in Enumerable.Range(0, Roster.Length).GroupBy(index => Favourite(index, level).Attr))
        {
            var waiting = kin.ToList();
            for (int count = Math.Min(ofEachAttribute, waiting.Count); count > 0; count--)
            {
                int index = chance.Pick(waiting);
                waiting.Remove(index);
                met.Add(Describe(index, level, cardLevel));
            }
        }
        return met;
    }

    // The grandest of the family that a player of this level could own.
    MonsterConfig Favourite(int index, int level)
    {
        var family = Roster[index].Family.Select(kind => bags.Kind($"{kind}")).ToList();
        // At level 25 the limit is 3 + 25 / 10 = 5. If no kind is within it, the first of the
        // family is shown.
        return family.FindLast(kind => kind.Rarity <= FirstRarity + level / LevelsPerRarity) ?? family[0];
    }

    FriendInList Describe(int index, int level, int cardLevel)
    {
        var kind = Favourite(index, level);
        return new()
        {
            UserId = $"{FirstId + index}",
            Name = Roster[index].Name,
            Level = Near(level, tables.UserLevels.MaxLevel),
            Helper = HelperType.Robot,
            LastLoginTime = clock.Now.ToUnixTimeSeconds() - chance.Range(0, SecondsPerDay),
            Avatar = new() { BasicData = new() { DescId = kind.DescId, Level = Near(cardLevel, kind.MaxLevel) } },
        };
    }

    /// <summary>
    /// Clamped, so that a draw of -1 at level 1 still gives 1. A highest below 1 would throw.
    /// </summary>
    int Near(int level, int highest) => Math.Clamp(level + chance.Range(-1, 3), 1, highest);
}
