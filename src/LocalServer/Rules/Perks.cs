using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The abilities that act on a battle's rewards and its time limit instead of its units.</summary>
public sealed class Perks(Bags bags)
{
    /// <summary>What the open ones of a team and its assistants add up to, by effect.</summary>
    public Dictionary<DelayEffectType, float> Of(Account player, int team)
    {
        var members = Line(player.Parties);
        List<Monster> cards = [.. members, .. Line(player.Backs)];
        var kinds = cards.ConvertAll(card => card.DescId!);
        HashSet<string> counted = [];
        Dictionary<DelayEffectType, float> perks = [];
        foreach (var card in cards)
        {
            foreach (var ability in bags.OpenAbilities(player, card.DescId!))
            {
                if (DelayEffectData.parse(ability.DelayEffect, ability.EffectRange, false)?.GetDefaultData() is not { } effect) continue;

                var type = (DelayEffectType)effect.type;
                if (!AbilityModel.IsServerEffect(type)) continue;
                if (ability.EffectRange == nameof(AbilityType.entry_leader) && card != members.FirstOrDefault()) continue;
                if (AbilityMonsterActiveModel.Create(ability.Monsters)?.IsAbilityActive(kinds) == false) continue;
                if (counted.Add(ability.DescId) || ability.Overlay) perks[type] = perks.GetValueOrDefault(type) + effect.GetValue();
            }
        }
        return perks;

        List<Monster> Line(Dictionary<int, List<string>> lines) =>
            [.. (lines.GetValueOrDefault(team) ?? []).Select(player.Cards.GetValueOrDefault).OfType<Monster>()];
    }
}
