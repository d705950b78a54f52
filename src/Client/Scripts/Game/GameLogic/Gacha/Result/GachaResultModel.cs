namespace Pembra;

/// <summary>What one summon brought, for the animation and the result screen.</summary>
public class GachaResultModel
{
    /// <summary>The cards' ids in the order in which they came.</summary>
    public List<string> MonsterRewards = [];

    /// <summary>Their kinds.</summary>
    public List<string> monsters = [];

    public Action? GachaAgainAction;
    public bool isRareGacha, isTenTicketRareGacha;

    /// <summary>It was bought or mailed, and can't be repeated.</summary>
    public bool isCashGacha;

    /// <summary>Those that haven't been sold or merged since.</summary>
    public List<MonsterModel> Cards() => [.. MonsterRewards.Select(MonsterCache.Get).OfType<MonsterModel>()];

    /// <summary>The unlocked copies of kinds of which the player had enough for every limit break before this summon.</summary>
    public List<MonsterModel> Surplus()
    {
        var bag = MonsterCache.Instance;
        var cards = Cards();
        return cards.FindAll(card => !card.IsMaga() && !bag.IsMonsterLocked(card.Id) && HadEnough(card.Config));

        bool HadEnough(MonsterConfig kind)
        {
            if (bag.AllConfigMonsters.GetValueOrDefault(kind.DescId)?.GetExceedTime() >= MonsterModel.ExceedTimeLimit) return true;
            int held = bag.GetMonsterCount(kind).Sum(copy => 1 + copy.GetExceedTime());
            return held - cards.Count(card => card.DescId == kind.DescId) > MonsterModel.ExceedTimeLimit;
        }
    }
}
