/*
 * Turns spare cards and magas into growth, and growth back into cards. Merge feeds materials to a
 * monster, MagaEnhance trades five magas for the next one, and Unmerge splits one exceed step off
 * as a new card. Rules and prices come from MergeRules, while cards, magas and levels are changed
 * through Bags. Merge and Unmerge share two counters on the monster: ExceedTime holds its steps,
 * and SliceOffset how many of them can't be split off again.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Monsters grow by eating spare cards, five magas become a better one, and an exceed step can be taken out again.</summary>
sealed class Merges(GameTables tables, Bags bags, Wallets wallets, Chance chance, Deeds deeds)
{
    const double BigSuccessPercent = 10, BigSuccessFactor = 1.5;

    [Method(Methods.Card.Merge_MethodName)]
    public MergeSummary Merge(Account player, string id, List<string>? monsters, Dictionary<string, int>? magas)
    {
        var target = Bags.Card(player, id);
        var kind = bags.Kind(target.DescId!);
        var cards = Bags.SpareCards(player, monsters ?? []);
        // The target would otherwise be raised and then removed along with the other eaten cards.
        if (cards.Contains(target)) throw new GameError(GameErrorCodes.SacrificedMonsterInTeam, "a monster can't eat itself");

        // Cards must stay ahead of magas, because the loop below pairs each material with its card
        // by position.
        List<MergeMaterial> materials =
        [
            .. cards.Select(card => new MergeMaterial(bags.Kind(card.DescId!), bags.Level(card), card.ExceedTime)),
            .. TakeMagas(player, magas ?? []).Select(maga => new MergeMaterial(maga)),
        ];
        if (materials.Count is 0 or > MergeRules.MaxMaterials || !materials.TrueForAll(material => MergeRules.Feeds(kind, material.Kind)))
            throw new GameError(GameErrorCodes.BadRequest, "these are no materials for this monster");

        // Reckoned from the ExceedTime before the meal, so it must precede Absorb.
        var gain = MergeRules.Gain(tables.Const, kind, target.ExceedTime, materials);
        wallets.Pay(player, Currency.Coin, gain.Cost, ChangeReason.Merge);

        // Kept now, since the answer and the deeds report differences.
        int oldLevel = bags.Level(target), oldExceed = target.ExceedTime;
        bool isBig = chance.Percent(BigSuccessPercent);
        // A gain of 1001 becomes 1501 on a big success: the fraction is cut, and the result is
        // held to what an int can carry.
        int experience = (int)Math.Min(int.MaxValue, gain.Experience * (isBig ? BigSuccessFactor : 1));
        List<MergedSacrificialCard> eaten = [];
        // Each Absorb raises ExceedTime, and the next material starts from there. Past the last
        // card the lookup gives null, which marks a maga.
        foreach (var (index, material) in materials.Index()) // the cards come first
            eaten.Add(Absorb(target, kind, material, cards.ElementAtOrDefault(index)));
        // Comes after the steps are added, so the level is set against the new ExceedTime. Adding
        // as long keeps the sum from overflowing.
        bags.SetExperience(player, target, (long)target.Experience + experience);
        foreach (var card in cards)
            bags.RemoveCard(player, card, card.DescId == kind.DescId ? ChangeReason.MergeForBreak : ChangeReason.MergeForXp);
        deeds.Tell(player, Deed.Merged);
        deeds.Tell(player, Deed.Exceeded, target.ExceedTime - oldExceed);
        return new()
        {
            Id = id,
            DescId = kind.DescId,
            TotalExp = experience,
            CostCoin = gain.Cost,
            BigSuccess = isBig,
            MergedCardList = eaten,
            LevelUpDelta = bags.Level(target) - oldLevel,
            Exceed = target.ExceedTime,
            SliceOffset = target.SliceOffset,
        };
    }

    /// <summary>Answers the coins spent.</summary>
    [Method(Methods.Card.MagaEnhance_MethodName)]
    public int MagaEnhance(Account player, string baseMaga, Dictionary<string, int> sacMagas)
    {
        var target = bags.Kind(baseMaga);
        if (!MergeRules.IsEnhanceable(target) || MergeRules.NextMaga(tables, target) is not { } next)
            throw new GameError(GameErrorCodes.BadRequest, "this can't be enhanced");

        // The base goes first, so the sacrifices are counted against what is left: four of the
        // same kind as the base need a stack of five.
        Bags.Take(player.Magas, baseMaga, 1);
        var materials = TakeMagas(player, sacMagas);
        if (materials.Count != MergeRules.MagaMaterials || !materials.TrueForAll(material => MergeRules.Enhances(target, material)))
            throw new GameError(GameErrorCodes.BadRequest, "it takes four magas of the same rarity");

        int cost = MergeRules.MagaCost(tables.Const, target);
        wallets.Pay(player, Currency.Coin, cost, ChangeReason.Merge);
        Bags.Add(player.Magas, next.DescId, 1);
        deeds.Tell(player, Deed.MagaEnhanced);
        return cost;
    }

    [Method(Methods.Card.Unmerge_MethodName)]
    public Unmerge Unmerge(Account player, string monsterId)
    {
        var target = Bags.Card(player, monsterId);
        var kind = bags.Kind(target.DescId!);
        // With three steps and a SliceOffset of 1, two can be split off; then both counters stand
        // at 1 and the next try is refused.
        if (target.SliceOffset >= target.ExceedTime) throw new GameError(GameErrorCodes.BadRequest, "there is no step to split off");

        // Compares the level now with the one left after losing a step, given the places this
        // monster fills: a PvP team, another card's slot, and its own filled slots.
        var obstacle = MergeRules.Obstacle(
            tables.Const, bags.Level(target), MergeRules.LevelAfterUnmerge(tables, kind, target.Experience, target.ExceedTime),
            inPvpTeam: Bags.IsInPvpTeam(player, monsterId),
            sitsInSlot: player.Cards.Values.Any(owner => owner.Entanglements?.Contains(monsterId) == true),
            filledSlots: target.Entanglements?.Count ?? 0);
        if (obstacle != UnmergeObstacle.None)
            throw new GameError(GameErrorCodes.SacrificedMonsterInTeam, $"too young afterwards: {obstacle}");
        // The split-off step comes back as a card of its own and needs a place.
        Bags.RequireRoom(player);

        int cost = MergeRules.UnmergeCost(tables.Const, kind);
        wallets.Pay(player, Currency.GoldApple, cost, ChangeReason.Unmerge);
        target.ExceedTime--;
        // The experience stays the same, but is set again so that it is applied to the lowered
        // ExceedTime.
        bags.SetExperience(player, target, target.Experience);
        var change = new UserPropertiesChange
        {
            Reason = ChangeReason.Unmerge,
            WalletChange = new() { [(int)Currency.GoldApple] = -cost },
            WalletChangeDelta = true,
            Monsters = [bags.AddCard(player, kind.DescId, ChangeReason.Unmerge)],
        };
        return new() { Id = monsterId, Xp = target.Experience, Exceed = target.ExceedTime, ChangeView = change };
    }

    /// <summary>One entry for each maga taken.</summary>
    List<MonsterConfig> TakeMagas(Account player, Dictionary<string, int> counts)
    {
        foreach (var (kind, count) in counts) Bags.Take(player.Magas, kind, count);
        // Two of one kind and one of another become a list of three, so that each piece counts as
        // a material.
        return [.. counts.SelectMany(stack => Enumerable.Repeat(bags.Kind(stack.Key), stack.Value))];
    }

    // A step that came from an exceed card never becomes a monster, not even by way of a twin that ate the card.
    MergedSacrificialCard Absorb(Monster target, MonsterConfig kind, MergeMaterial material, Monster? card)
    {
        int steps = MergeRules.ExceedAfter(kind, target.ExceedTime, material) - target.ExceedTime;
        // An eaten card brings itself plus its own splittable steps: with ExceedTime 2 and
        // SliceOffset 1 that is 2. If it adds 3 steps, one goes to SliceOffset. A maga brings
        // none, so all its steps do.
        int splittable = card is null ? 0 : card.ExceedTime + 1 - card.SliceOffset;
        target.ExceedTime += steps;
        target.SliceOffset += Math.Max(0, steps - splittable);
        return new()
        {
            Id = card?.Id,
            DescId = material.Kind.DescId,
            Exceed = target.ExceedTime,
            Exp = MergeRules.Experience(tables.Const, kind, material),
            ExpForCost = MergeRules.Value(tables.Const, material),
        };
    }
}
