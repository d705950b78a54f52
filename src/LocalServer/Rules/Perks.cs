using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The abilities that act on a battle's rewards and its time limit instead of its units.</summary>
public sealed class Perks(GameTables tables, Bags bags)
{
    /// <summary>What the open ones of a team, its assistants and its helper add up to, by effect.</summary>
    public Dictionary<DelayEffectType, float> Of(Account player, int team, string helperId)
    {
        var members = Line(player.Parties);
        List<Monster> cards = [.. members, .. Line(player.Backs)];
        var kinds = cards.ConvertAll(card => card.DescId!);
        Dictionary<DelayEffectType, float> perks = [];
        HashSet<string> counted = [];
        foreach (var card in cards)
            foreach (var ability in bags.OpenAbilities(player, card.DescId!)) Count(ability, isLeader: card == members.FirstOrDefault());

        counted.Clear(); // the helper's count even where the team has the same
        foreach (string id in player.HelperAbilities.GetValueOrDefault(helperId) ?? [])
            if (tables.MonsterAbilityMap.findById(id) is { } ability) Count(ability, isLeader: false);
        return perks;

        void Count(MonsterAbilityConfig ability, bool isLeader)
        {
            if (DelayEffectData.parse(ability.DelayEffect, ability.EffectRange, false)?.GetDefaultData() is not { } effect) return;

            var type = (DelayEffectType)effect.type;
            if (!AbilityModel.IsServerEffect(type)) return;
            if (ability.EffectRange == nameof(AbilityType.entry_leader) && !isLeader) return;
            if (AbilityMonsterActiveModel.Create(ability.Monsters)?.IsAbilityActive(kinds) == false) return;
            if (counted.Add(ability.DescId) || ability.Overlay) perks[type] = perks.GetValueOrDefault(type) + effect.GetValue();
        }

        List<Monster> Line(Dictionary<int, List<string>> lines) =>
            [.. (lines.GetValueOrDefault(team) ?? []).Select(player.Cards.GetValueOrDefault).OfType<Monster>()];
    }
}
