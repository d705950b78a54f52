using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Cards, magas and items: how they come, how they go, and what the album remembers of them.</summary>
public sealed class Bags(GameTables tables, CardHistory history, Deeds deeds)
{
    const int MostExceeds = 4;
    const int SlotWorth = 3; // a card's screen counts the health or attack that a slot adds, and half as much again as its share

    /// <summary>One of the player's own cards; any other id refuses the call.</summary>
    public static Monster Card(Account player, string id) =>
        player.Cards.GetValueOrDefault(id) ?? throw new GameError(GameErrorCodes.PleaseReturnToMainPage, "no such card");

    /// <summary>Cards to be used up or sold. One that is foreign, named twice, locked, in a team or the captain refuses the call.</summary>
    public static List<Monster> SpareCards(Account player, List<string> ids)
    {
        var cards = ids.ConvertAll(id => Card(player, id ?? ""));
        if (cards.Distinct().Count() < cards.Count) throw new GameError(GameErrorCodes.BadRequest, "a card named twice");

        return cards.TrueForAll(card => IsSpare(player, card)) ? cards : throw new GameError(GameErrorCodes.SacrificedMonsterInTeam);
    }

    public static bool IsSpare(Account player, Monster card) => !card.Locked && card.Id != player.AvatarCardId && !IsInTeam(player, card.Id!);

    public static bool SitsInSlot(Account player, Monster card) =>
        player.Cards.Values.Any(owner => owner.Entanglements?.Contains(card.Id!) == true);

    public static List<Monster> Slotted(Account player, Monster owner) =>
        [.. (owner.Entanglements ?? []).Select(player.Cards.GetValueOrDefault).OfType<Monster>()];

    public static bool IsInTeam(Account player, string id) =>
        Holds(player.Parties, id) || Holds(player.Backs, id) || IsInPvpTeam(player, id);

    public static bool IsInPvpTeam(Account player, string id) => Holds(player.PvpParties, id) || Holds(player.PvpBacks, id);

    public static int Used(Account player) => player.Cards.Count + player.Magas.Values.Sum();

    public static bool IsFull(Account player) => Used(player) >= player.BagCapacity;

    /// <summary>Refuses the call when not one more card fits.</summary>
    public static void RequireRoom(Account player)
    {
        if (IsFull(player)) throw new GameError(GameErrorCodes.CardCapacityReachedLimit);
    }

    /// <summary>Refuses the call when the reward text holds cards and not one more fits.</summary>
    public static void RequireRoomFor(Account player, string rewards)
    {
        bool holdsCards = Pembra.BattleReward.ParseList(rewards).Exists(reward => reward.Type is RewardType.Monster or RewardType.Gacha10);
        if (holdsCards && IsFull(player)) throw new GameError(GameErrorCodes.NoEnoughCardBagCapacityForClaim);
    }

    public MonsterConfig Kind(string descId) =>
        tables.MonsterMap.findById(descId) ?? throw new GameError(GameErrorCodes.BadRequest, $"no monster of the kind {descId}");

    public int MaxLevel(Monster card) => MonsterModel.GetCardLevelLimit(Kind(card.DescId!).MaxLevel, card.ExceedTime);

    public int Level(Monster card) => Math.Min(MaxLevel(card), tables.CardLevels.LevelOf(card.Experience));

    /// <summary>Never refuses for lack of room: that is checked before a battle or a summon, not after it.</summary>
    public Monster AddCard(Account player, string descId, ChangeReason reason, int level = 1)
    {
        var card = new Monster { Id = $"{++player.LastCardId}", DescId = descId, Entanglements = [] };
        player.Cards[card.Id] = card;
        SetExperience(player, card, tables.CardLevels.Ranges[level].First);
        history.Came(player, card, reason);
        return card;
    }

    /// <summary>Stops at the card's level cap and keeps the album up to date; set a new exceed count first.</summary>
    public void SetExperience(Account player, Monster card, long experience)
    {
        int highest = Math.Min(MaxLevel(card), tables.CardLevels.MaxLevel);
        card.Experience = (int)Math.Min(experience, tables.CardLevels.Ranges[highest].First);
        if (!Kind(card.DescId!).Album) return;

        int level = Level(card);
        var best = player.Album.GetValueOrDefault(card.DescId!) ?? new Album();
        player.Album[card.DescId!] = new Album { Level = Math.Max(best.Level, level), Exceed = Math.Max(best.Exceed, card.ExceedTime) };
        if (best.Level == 0) deeds.Tell(player, Deed.AlbumReached, player.Album.Count);
        if (best.Level < level) deeds.Tell(player, Deed.CardLevelReached, level);
    }

    /// <summary>Breaks the card's limit as often as that level takes, and as far as it can be broken.</summary>
    public void SetLevel(Account player, Monster card, int level)
    {
        while (MaxLevel(card) < level && card.ExceedTime < MostExceeds) card.ExceedTime++;
        SetExperience(player, card, tables.CardLevels.Ranges[level].First);
    }

    /// <summary>As the card's own screen shows it, without slots.</summary>
    public int Strength(Monster card)
    {
        var kind = Kind(card.DescId!);
        var level = Level(card);
        double skillPoints = tables.MonsterSkillMap.findById(kind.SkillId) is { } skill
            ? CardRules.SkillPoints(skill, level, skill.SkillBasePointSub > 0, tables.Const.TeamStrTargetMultiplier)
            : 0;
        return CardRules.Strength(
            CardRules.AtLevel(kind.BaseAtk, kind.MaxAtk, level, kind.MaxLevel),
            CardRules.AtLevel(kind.BaseHp, kind.MaxHp, level, kind.MaxLevel), skillPoints);
    }

    /// <summary>With what the cards in its slots lend it.</summary>
    public int Strength(Account player, Monster card)
    {
        var owner = Kind(card.DescId!);
        double share = 0;
        foreach (var lender in Slotted(player, card).Select(slotted => Kind(slotted.DescId!)))
        {
            double bonus = SlotRules.IsSameType(owner, lender) ? 1 + tables.Const.MonsterSlotSameTypeRate : 1;
            share += Lent(owner, lender).Sum(row => row.StrPercentage * (string.IsNullOrEmpty(row.Target) ? bonus : 1));
        }
        return (int)(Strength(card) * (1 + SlotWorth * share));
    }

    /// <summary>What a kind gives this owner from a slot.</summary>
    public IEnumerable<MonsterEntanglementConfig> Lent(MonsterConfig owner, MonsterConfig lender) => (lender.EntanglementIds ?? [])
        .Select(tables.MonsterEntanglementMap.findById).OfType<MonsterEntanglementConfig>()
        .Where(row => string.IsNullOrEmpty(row.Target) || row.Target.Split(';').Contains(owner.DescId));

    /// <summary>An ability opens for the whole kind, by the best level in the album or by a side story.</summary>
    public IEnumerable<MonsterAbilityConfig> OpenAbilities(Account player, string kind) => (Kind(kind).AbilityIds ?? "").Split(';')
        .Select(tables.MonsterAbilityMap.findById).OfType<MonsterAbilityConfig>()
        .Where(ability => AbilityOpenData.Create(ability.UnlockCondition) is { openType: AbilityOpenType.Level } byLevel
            ? player.Album.GetValueOrDefault(kind)?.Level >= int.Parse(byLevel.openData)
            : IsOpenedByStory(player, ability));

    /// <summary>Follows from the story alone, so an ability that comes later is also open to those who were through before.</summary>
    public List<string> AbilitiesOfStories(Account player) =>
        [.. tables.MonsterAbilityMap.Where(ability => IsOpenedByStory(player, ability)).Select(ability => ability.DescId)];

    /// <summary>The card also leaves the slot that it sat in, and those in its own slots are free again.</summary>
    public void RemoveCard(Account player, Monster card, ChangeReason reason)
    {
        player.Cards.Remove(card.Id!);
        LeaveSlot(player, card);
        card.Entanglements = [];
        history.Left(player, card, reason);
    }

    public static void LeaveSlot(Account player, Monster card)
    {
        foreach (var owner in player.Cards.Values) owner.Entanglements?.Remove(card.Id!);
    }

    /// <summary>For <see cref="Account.Items"/> and <see cref="Account.Magas"/>.</summary>
    public static void Add(Dictionary<string, int> stock, string id, int count) => stock[id] = checked(stock.GetValueOrDefault(id) + count);

    /// <summary>Refuses the call when the stock is short.</summary>
    public static void Take(Dictionary<string, int> stock, string id, int count)
    {
        if (count < 0) throw new GameError(GameErrorCodes.BadRequest, "a count below 0");
        int left = stock.GetValueOrDefault(id) - count;
        if (left < 0) throw new GameError(GameErrorCodes.NoEnoughItem);
        if (left > 0) stock[id] = left;
        else stock.Remove(id);
    }

    bool IsOpenedByStory(Account player, MonsterAbilityConfig ability) =>
        AbilityOpenData.Create(ability.UnlockCondition) is { openType: AbilityOpenType.SubStory, openData: var story }
        && player.SubSections.GetValueOrDefault(story) >= tables.SubSectionToSubEpisode[story].High;

    static bool Holds(Dictionary<int, List<string>> teams, string id) => teams.Values.Any(line => line.Contains(id));
}
