/*
 * Works out whom a skill or ability reaches from a text such as "enemy;count<2>;min_hp". parse
 * reads the items, then ParseStrategyData takes the known ones out in a fixed order of precedence
 * and turns them into properties. Whatever is left over at the end can serve as the filter, so the
 * order of the Take calls decides the result.
 */
namespace Pembra;

/// <summary>
/// Names must stay in lower case, because parse lowers the text before looking them up.
/// </summary>
public enum TargetStragetyType
{
    none, self_ime, self, enemy, random, type, count,
    min_hp, max_hp, min_hpp, max_hpp, min_atk, max_atk, min_spd, max_spd, hp, self_id, enemy_id, prof,
    monster = 20, leader,
    current_target = 50, range, row, range_front,
}

/// <summary>Whom a skill or ability reaches: a side, a number of units and the filter that chooses them.</summary>
public class TargetStragetyData : BaseEffectData<TargetStragetyType>
{
    public enum TargetSide { SELF_ONLY = 1, SELF, ENEMY }

    public int Count { get; private set; }
    public TargetSide Target { get; private set; }
    public EffectTypeItemData? TypeData { get; private set; }
    public EffectTypeItemData? FilterData { get; private set; }
    public bool IsRangeAttack { get; private set; }
    public bool IsFrontRange { get; private set; }
    public float AttackRange { get; private set; }
    public bool IsMeleeTarget { get; private set; }
    public bool IsAbilityIDTarget { get; private set; }
    public int TargetID { get; private set; }

    public static TargetStragetyData parse(string? data)
    {
        var strategy = new TargetStragetyData();
        // Unknown names are kept under none, so a text can hold one of them; a second throws as a
        // duplicate. A null text throws in Read.
        strategy.Read(data?.ToLowerInvariant(), keepUnknown: true);
        strategy.ParseStrategyData();
        return strategy;
    }

    void ParseStrategyData()
    {
        if (Take(TargetStragetyType.self_ime) != null)
        {
            // Count stays 0 and no filter is set; other items in the text have no effect.
            Target = TargetSide.SELF_ONLY;
            return;
        }

        Target = TargetSide.ENEMY;
        Count = 1;
        // The first match wins, and the items left over are not looked at.
        if (Take(TargetStragetyType.current_target) != null) IsMeleeTarget = true;
        else if (Take(TargetStragetyType.self_id) is { } friend) AimAtKind(TargetSide.SELF, friend);
        else if (Take(TargetStragetyType.enemy_id) is { } enemy) AimAtKind(TargetSide.ENEMY, enemy);
        else AimByFilter();
    }

    void AimAtKind(TargetSide side, EffectTypeItemData kind)
    {
        Target = side;
        IsAbilityIDTarget = true;
        // "self_id<13>" aims at kind 13 on the own side, with Count still 1.
        TargetID = (int)kind.baseValue;
    }

    void AimByFilter()
    {
        // ENEMY is already the default, so its item is just dropped; left in, it could be picked
        // as the filter below.
        if (Take(TargetStragetyType.self) != null) Target = TargetSide.SELF;
        else RemoveData(TargetStragetyType.enemy);

        if (Take(TargetStragetyType.count) is { } count) Count = (int)count.baseValue;
        TypeData = Take(TargetStragetyType.type);
        // Named filters go first, whatever their place in the text; otherwise the first item left
        // is used. That one stays in the list, hence the clone. "enemy;count<2>;min_hp" ends with
        // Count 2 and a min_hp filter, and "enemy" alone with null.
        FilterData = Take(TargetStragetyType.range) ?? Take(TargetStragetyType.range_front) ?? Take(TargetStragetyType.row)
            ?? Take(TargetStragetyType.monster) ?? Take(TargetStragetyType.leader) ?? GetDefaultData()?.clone();

        IsFrontRange = FilterData?.type == (int)TargetStragetyType.range_front;
        IsRangeAttack = IsFrontRange || FilterData?.type == (int)TargetStragetyType.range;
        // IsRangeAttack is true just when FilterData has a range type, so it can't be null here.
        if (IsRangeAttack) AttackRange = FilterData!.baseValue;
    }
}
