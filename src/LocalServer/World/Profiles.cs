using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>What others see of a player. It follows the account by itself, so that no list has to read accounts.</summary>
[Document("profile"), Index(nameof(NameKey), nameof(LastLogin))]
[Index(nameof(IsSimulated), nameof(Level), nameof(LastLogin))]
[Index(nameof(Attribute), nameof(AvatarLevel), nameof(IsSimulated), nameof(LastLogin))]
public sealed partial class Profile
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string NameKey => Names.KeyOf(Name);
    public bool IsSimulated { get; set; }
    public int Level { get; set; }
    public long LastLogin { get; set; }
    public int LastEpisode { get; set; }
    public int AlbumCount { get; set; }
    public int Strength { get; set; }

    /// <summary>The captain; none before the first monster.</summary>
    public MonsterBattleData? Avatar { get; set; }
    public int Attribute { get; set; }
    public int AvatarLevel { get; set; }
}

/// <summary>Keeps the profiles, and finds players by them.</summary>
public sealed class Profiles(Store store, GameTables tables, ServerClock clock, Levels levels, Bags bags, Standings standings)
{
    const int MostSorted = 50;

    /// <summary>As the account stood when it was last saved.</summary>
    public Profile? Find(string playerId) => store.Peek<Profile>(playerId);

    /// <summary>Everybody who isn't simulated, oldest first.</summary>
    public List<Profile> Real() => store.PeekAll<Profile>("WHERE IsSimulated = 0 ORDER BY Added");

    /// <summary>
    /// The player with this id, then whoever is called just that, then those whose name holds the words, whatever their case. Of either,
    /// real players come before simulated ones, and first whoever was last about; of very many, only so many are put in order.
    /// </summary>
    public List<Profile> Search(string words, int most)
    {
        string wanted = Names.KeyOf(words);
        if (wanted == "") return [];
        var namesakes = store.PeekAll<Profile>("WHERE NameKey = ?1 ORDER BY LastLogin DESC LIMIT ?2", wanted, MostSorted);
        var real = store.Database.Texts(
            "SELECT DISTINCT id FROM names WHERE ending >= ?1 AND ending < ?1 || char(1114111) LIMIT ?2", wanted, MostSorted);
        var simulated = tables.PersonMap.allValue.Where(person => Names.KeyOf(person.Name).Contains(wanted)).Select(person => person.DescId);
        var found = namesakes.OrderBy(player => player.IsSimulated).Prepend(Find(wanted)).Concat(Latest(real)).Concat(Latest(simulated));
        return [.. found.OfType<Profile>().DistinctBy(player => player.Id).Take(most)];

        IEnumerable<Profile> Latest(IEnumerable<string> ids) =>
            ids.Take(MostSorted).Select(Find).OfType<Profile>().OrderByDescending(player => player.LastLogin);
    }

    /// <summary>So many from each side of a value of an indexed property, the nearest of each side first.</summary>
    /// <param name="besides">The ids of those who are passed over.</param>
    /// <param name="among">Narrows the choice, such as "Attribute = 2"; its properties lead the index.</param>
    /// <param name="seenSince">Passes over the real players who were last about before then.</param>
    public List<Profile> Around(
        string property, long value, int eachSide, IEnumerable<string> besides, string among = "1", long seenSince = 0)
    {
        string others = Json.Write(besides);
        string clause = $"WHERE {among} AND (IsSimulated OR LastLogin >= ?4) AND _id NOT IN (SELECT value FROM json_each(?3)) AND {property}";
        return
        [
            .. store.PeekAll<Profile>($"{clause} >= ?1 ORDER BY {property} LIMIT ?2", value, eachSide, others, seenSince),
            .. store.PeekAll<Profile>($"{clause} < ?1 ORDER BY {property} DESC LIMIT ?2", value, eachSide, others, seenSince),
        ];
    }

    /// <summary>Simulated players look in by themselves, and whenever they do something.</summary>
    public long LastSeen(Profile player) => Math.Max(player.LastLogin, tables.PersonMap.findById(player.Id)?.LastSeen(clock.Seconds) ?? 0);

    /// <summary>A row for any list of players, as a stranger sees it.</summary>
    public FriendInList InList(Profile player) => new()
    {
        UserId = player.Id,
        Name = player.Name,
        Level = player.Level,
        Avatar = player.Avatar,
        Str = player.Strength,
        AlbumCount = player.AlbumCount,
        CurrentEpisode = player.LastEpisode,
        LastLoginTime = LastSeen(player),
    };

    /// <summary>A card as it fights for or against another player.</summary>
    public MonsterBattleData Fighter(Account owner, Monster card)
    {
        var slotted = Bags.Slotted(owner, card);
        return new()
        {
            BasicData = Basics(card),
            UnlockAbility = [.. Abilities(card)],
            Entanglements = slotted.ConvertAll(Basics),
            SaverAbility = [.. slotted.Where(lender => bags.Kind(lender.DescId!).Profession == Profession.Saver).SelectMany(Abilities)],
        };

        IEnumerable<string> Abilities(Monster holder) => bags.OpenAbilities(owner, holder.DescId!).Select(ability => ability.DescId);
    }

    public void Remove(string playerId)
    {
        FileName(playerId, Find(playerId)?.Name ?? "", "");
        store.Remove<Profile>(playerId);
    }

    internal void Follow(Account player)
    {
        var profile = Of(player);
        FileName(player.Id, Find(player.Id)?.Name ?? "", profile.Name);
        store.Put(player.Id, profile);
    }

    Profile Of(Account player)
    {
        var captain = player.Cards.GetValueOrDefault(player.AvatarCardId);
        return new()
        {
            Id = player.Id,
            Name = player.Name == "" ? UserBlobParser.DefaultName : player.Name,
            IsSimulated = player.IsSimulated,
            Level = levels.Of(player),
            LastLogin = Math.Max(player.LastLogin, player.LastCall),
            LastEpisode = player.LastEpisode,
            AlbumCount = player.Album.Count,
            Strength = player.Strength > 0 ? player.Strength : Standings.Cards(player, player.Parties, 0).Sum(bags.Strength),
            Defence = standings.Defence(player),
            IsPvpOn = player.IsPvpOn,
            Avatar = captain is null ? null : Fighter(player, captain),
            Attribute = captain is null ? 0 : bags.Kind(captain.DescId!).Attr,
            AvatarLevel = captain is null ? 0 : bags.Level(captain),
        };
    }

    MonsterBasicData Basics(Monster card) => new() { DescId = card.DescId, Level = bags.Level(card), ExceedTime = card.ExceedTime };

    // A name is filed under each of its endings, so that an index finds any part of it. Those of the simulated players stand in their table.
    void FileName(string playerId, string before, string now)
    {
        if (before == now || tables.PersonMap.HasID(playerId)) return;
        foreach (string ending in Endings(before)) store.Database.Run("DELETE FROM names WHERE ending = ?1 AND id = ?2", ending, playerId);
        foreach (string ending in Endings(now)) store.Database.Run("INSERT OR IGNORE INTO names VALUES (?1, ?2)", ending, playerId);
    }

    static IEnumerable<string> Endings(string name)
    {
        string folded = Names.KeyOf(name);
        return Enumerable.Range(0, folded.Length).Where(i => folded[i] != ' ' && !char.IsLowSurrogate(folded[i])).Select(i => folded[i..]);
    }
}
