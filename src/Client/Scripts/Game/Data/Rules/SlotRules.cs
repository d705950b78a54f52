namespace Pembra;

/// <summary>How many entanglement slots a card has and when they open, for client and server alike.</summary>
public static class SlotRules
{
    const int LevelsBetweenSlots = 10, SaversPerOwner = 1;

    /// <summary>Slots by rarity, from a text such as "4_2;5_3". The last word on a rarity holds; what is no number is skipped.</summary>
    public static Dictionary<int, int> ParseCounts(string setting)
    {
        Dictionary<int, int> counts = [];
        foreach (string entry in setting.Split(';'))
        {
            if (entry.Split('_') is [var first, var second, ..] && int.TryParse(first, out int rarity)
                && int.TryParse(second, out int count))
                counts[rarity] = count;
        }
        return counts;
    }

    /// <param name="index">Counted from 1.</param>
    public static int OpeningLevel(int index, int firstLevel) => firstLevel + LevelsBetweenSlots * (index - 1);

    public static int OpenSlots(int rarity, int level, Tunables constants) =>
        Enumerable.Range(1, Math.Max(0, ParseCounts(constants.MonsterSlotLVConfig).GetValueOrDefault(rarity)))
            .Count(index => level >= OpeningLevel(index, constants.MonsterMainSlotLV));

    /// <summary>Why the card can't sit beside these.</summary>
    public static GameErrorCodes? Objection(
        Tunables constants, MonsterConfig card, int level, bool isInTeam, IReadOnlyCollection<MonsterConfig> neighbours)
    {
        if (level < constants.MonsterSlotMinLV) return GameErrorCodes.LevelTooLowAsEntanglement;
        if (neighbours.Any(other => other.DescId == card.DescId)) return GameErrorCodes.EntanglementShouldBeUnique;
        if (isInTeam) return GameErrorCodes.TeamMemberCannotBeEntanglements;
        if (IsSaver(card) && neighbours.Count(IsSaver) >= SaversPerOwner) return GameErrorCodes.EntanglementSaverNumberOveract;
        return null;
    }

    /// <summary>Such a card lends more.</summary>
    public static bool IsSameType(MonsterConfig owner, MonsterConfig placed) =>
        placed.Attr == owner.Attr && (IsSaver(placed) || placed.Profession == owner.Profession);

    static bool IsSaver(MonsterConfig card) => card.Profession == Profession.Saver;
}
