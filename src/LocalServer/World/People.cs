using Pembra.Rpc;

namespace Pembra.Server;

[Index(nameof(IsSimulated))]
public sealed partial class Account
{
    public bool IsSimulated { get; set; }

    /// <summary>When a simulated player moved in; they have been growing since.</summary>
    public long SettledAt { get; set; }
}

/// <summary>Who gives way to whom, where there isn't room for all: the lower to the higher.</summary>
public enum Presence
{
    /// <summary>Real, and not seen for two weeks.</summary>
    Stopped,
    Simulated,
    Playing,
}

/// <summary>
/// The simulated players: accounts like any other, made from the table "person". Once a day, and after any longer pause, they are
/// brought to where the clock says they stand. What they do to others, they do through the areas' own methods.
/// <para>One rule holds wherever they meet real players: they fill gaps, and make room. A place, a turn, a victory or the lead of a guild
/// that players have founded goes to them only while no real player is there to take it. Most who ever tried the game came for one evening,
/// so ask <see cref="StillPlays"/> before anybody makes room. What somebody owns, such as an office or a guild's door, stays theirs however
/// long they are away: there ask <see cref="IsReal"/>.</para>
/// </summary>
public sealed class People(Store store, GameTables tables, ServerClock clock, Profiles profiles, Levels levels, Bags bags, Energies energies)
{
    const int Day = 24 * 60 * 60, AwayAfter = 2 * Day, StoppedAfter = 14 * Day;
    const int FirstRarity = 3, LevelsPerRarity = 10, TopRarity = 5;
    const int LevelOfLastEpisode = 45;
    const int CoinsPerLevel = 3000, GoldPerLevel = 20, ApplesPerLevel = 10;

    static readonly Profession[] Company = [Profession.Melee, Profession.Cure, Profession.Ranged, Profession.Melee, Profession.Ranged];

    long? timeOfDeed;

    /// <summary>The time of what is being done: now, or earlier while one of them catches up on what they did meanwhile.</summary>
    public long Time => timeOfDeed ?? clock.Seconds;

    /// <summary>Their rows; a row's id is the player's.</summary>
    public IEnumerable<PersonConfig> All => tables.PersonMap.allValue;

    /// <summary>None for a real player.</summary>
    public PersonConfig? Find(string playerId) => tables.PersonMap.findById(playerId);

    public bool IsReal(string playerId) => Find(playerId) is null;

    /// <summary>None for somebody unknown.</summary>
    public long? LastSeen(string playerId) => profiles.Find(playerId)?.LastLogin;

    /// <summary>Whether a real player has been seen in the last two weeks, or since two weeks before an earlier time.</summary>
    public bool StillPlays(string playerId, long? at = null) => IsReal(playerId) && LastSeen(playerId) >= (at ?? clock.Seconds) - StoppedAfter;

    /// <summary>Whoever has been seen since then still plays.</summary>
    public long PlayingSince => clock.Seconds - StoppedAfter;

    public Presence PresenceOf(string playerId)
    {
        if (!IsReal(playerId)) return Presence.Simulated;
        return StillPlays(playerId) ? Presence.Playing : Presence.Stopped;
    }

    /// <summary>
    /// Whether a real player has been about in the last two days, or since two days before an earlier time. The simulated ones do nothing to
    /// anybody else until they are back.
    /// </summary>
    public bool IsAbout(string playerId, long? at = null) => IsReal(playerId) && LastSeen(playerId) >= (at ?? clock.Seconds) - AwayAfter;

    /// <summary>The ids of all who are.</summary>
    public List<string> WhoIsAbout() => store.Columns<Profile, string>(
        "_id", "WHERE IsSimulated = 0 AND LastLogin >= ?1", row => row.GetString(0), clock.Seconds - AwayAfter);

    /// <summary>Lets one of them do something with a full bar of energy. False, with nothing changed, when the rules refuse it.</summary>
    /// <param name="time">When they did it, where that was a while ago.</param>
    public bool Act(string personId, Action<Account> deed, long? time = null) => store.Try(() => ActSurely(personId, deed, time));

    /// <summary>For what the rules can't refuse. Where many act in one call it is far quicker, as nothing has to be kept for a way back.</summary>
    public void ActSurely(string personId, Action<Account> deed, long? time = null)
    {
        var person = store.Find<Account>(personId) is { IsSimulated: true } found ? found : throw new GameError(GameErrorCodes.AccountNotExist);
        energies.Set(person, energies.Max(person));
        var outer = timeOfDeed;
        timeOfDeed = time ?? outer;
        try
        {
            person.LastLogin = Math.Max(person.LastLogin, Time);
            deed(person);
        }
        finally
        {
            timeOfDeed = outer;
        }
    }

    [Job("people.grow", Every = Day, Order = -2)]
    public void Grow()
    {
        var kinds = All.SelectMany(person => person.Family).Distinct().Select(bags.Kind).ToList();
        foreach (var person in All)
        {
            var known = store.Find<Account>(person.DescId);
            var player = known ?? new Account { Id = person.DescId, IsSimulated = true, SettledAt = clock.Seconds };
            int level = Math.Min(tables.UserLevels.MaxLevel, person.LevelAfter((clock.Seconds - player.SettledAt) / (double)Day));
            if (known is null || level > levels.Of(player)) Raise(player, person, level, kinds);
            player.Name = person.Name;
            PayAllowance(player);
            if (known is null) store.Add(player.Id, player);
            else profiles.Follow(player); // a later game's profiles may say more than the stored one
            store.SaveAndForget();
        }
        foreach (var player in store.PeekAll<Account>("WHERE IsSimulated = 0")) profiles.Follow(player);
    }

    // A good player's cards gain two levels for each of their own, until only limit breaks lead on.
    static int CardLevel(int playerLevel) => playerLevel <= 35 ? 2 * playerLevel : 70 + (playerLevel - 35) * 30 / 65;

    void Raise(Account player, PersonConfig person, int level, List<MonsterConfig> kinds)
    {
        int rarity = Math.Min(TopRarity, FirstRarity + level / LevelsPerRarity);
        var family = person.Family.ConvertAll(bags.Kind);
        List<MonsterConfig> team = [family.FindLast(kind => kind.Rarity <= rarity) ?? family[0]];
        var wanted = Company.ToList();
        if (!wanted.Remove(team[0].Profession)) wanted.RemoveAt(wanted.Count - 1);
        int grandMembers = 1 + level / LevelsPerRarity;
        foreach (var profession in wanted)
        {
            int grandest = team.Count < grandMembers ? rarity : rarity - 1;
            team.Add(kinds.Where(kind => kind.Profession == profession && kind.Rarity <= grandest && !team.Contains(kind))
                .MaxBy(kind => kind.Rarity + 1.5 * Liking(person, kind))!);
        }

        int best = CardLevel(level) + (int)(person.Whim(0) * 3) - 1; // give or take one
        var cards = team.Select((kind, place) => Train(player, kind, best - best * place / 20)).ToList();
        FillSlots(player, person, cards, kinds);
        var ids = cards.ConvertAll(card => card.Id!);
        player.Parties[0] = ids[..^1];
        player.PvpParties[0] = [.. ids];
        player.PvpParties[1] = [.. ids];
        player.AvatarCardId = ids[0];
        player.Strength = cards[..^1].Sum(card => bags.Strength(player, card));
        player.AttackStrength = cards.Sum(card => bags.Strength(player, card));
        player.DefenceStrength = player.AttackStrength;
        player.Xp = tables.UserLevels.Ranges[level].First;
        player.LastEpisode = Math.Min(level + 7, LevelOfLastEpisode) * tables.MainEpisodeMap.Count / LevelOfLastEpisode;
        player.BagCapacity = tables.Const.FirstLevelCardbagCapacity;
    }

    void FillSlots(Account player, PersonConfig person, List<Monster> team, List<MonsterConfig> kinds)
    {
        foreach (var card in player.Cards.Values) card.Entanglements = [];
        int level = tables.Const.MonsterSlotMinLV;
        var spares = kinds.FindAll(kind => kind.MaxLevel >= level && !team.Exists(card => card.DescId == kind.DescId));
        foreach (var card in team)
        {
            var owner = bags.Kind(card.DescId!);
            var lenders = spares.OrderByDescending(kind => SlotRules.IsSameType(owner, kind)).ThenByDescending(kind => Liking(person, kind))
                .Take(SlotRules.OpenSlots(owner.Rarity, bags.Level(card), tables.Const)).ToList();
            card.Entanglements = lenders.ConvertAll(kind => Train(player, kind, level).Id!);
            spares.RemoveAll(lenders.Contains);
        }
    }

    static double Liking(PersonConfig person, MonsterConfig kind) => person.Whim(ConfigNumber.Parse(kind.DescId));

    Monster Train(Account player, MonsterConfig kind, int level)
    {
        var card = player.Cards.Values.FirstOrDefault(card => card.DescId == kind.DescId) ?? bags.AddCard(player, kind.DescId, ChangeReason.UserInit);
        bags.SetLevel(player, card, Math.Clamp(level, 1, tables.CardLevels.MaxLevel));
        return card;
    }

    // What a day of play brings them; they never hoard more.
    void PayAllowance(Account player)
    {
        int level = levels.Of(player);
        player.Wallet[Currency.Coin] = level * CoinsPerLevel;
        player.Wallet[Currency.Gold] = level * GoldPerLevel;
        player.Wallet[Currency.GoldApple] = level * ApplesPerLevel;
    }
}
