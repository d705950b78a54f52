/*
 * Turns a strategy name or a skill's target data into a chain of one or two links, ready for
 * FindTargets. Each route ends in Chain, which gives the links their caster and count. The first
 * link chooses first, and the second sees only the candidates and places that are left.
 */
namespace Pembra;

/// <summary>Builds the chains of strategies by which attacks, skills and abilities choose their targets.</summary>
public static class TargetStrategyManager
{
    public const string BASIC_SMART_ATTACK = "BasicSmartAttack";
    public const string BASIC_ATTACK = "BasicAttack";
    public const string BASIC_HP = "lhpp";

    /// <summary>
    /// Built without a caster and with a count of 0, at which FindTargets chooses nobody; Count has
    /// to be set before use.
    /// </summary>
    public static TargetStrategy GetCommonAttackStrategy(string type) => GetTargetStrategy(type, null!, 0);

    /// <summary>
    /// An unknown name falls back to the first candidates in list order, or nobody if there are
    /// fewer than wanted.
    /// </summary>
    public static TargetStrategy GetTargetStrategy(string strategy, MonsterComponent caster, int count) => strategy switch
    {
        BASIC_ATTACK => Chain(caster, count, new BasicAttackTypeTargetStrategy()),
        BASIC_SMART_ATTACK => Chain(caster, count, new TypeTargetStrategy(), new BasicAttackTargetStrategy()),
        BASIC_HP => Chain(caster, count, new LowHPPercentTargetStrategy()),
        _ => Chain(caster, count, new DefaultTargetStrategy()),
    };

    public static TargetStrategy GetNearestTargetStrategy(MonsterComponent caster) => Chain(caster, 1, new NearestTargetStrategy());

    public static TargetStrategy GetSkillTargetStrategy(MonsterComponent caster, TargetStragetyData data)
    {
        // The filter stands alone without TypeData; otherwise it comes second, behind the choice
        // by attribute.
        var filter = GetFilterStagety(data.FilterData);
        if (data.TypeData is not { } types) return Chain(caster, data.Count, filter);

        var byAttribute = new TypeSelectedTargetStrategy();
        byAttribute.SetTypes([.. new[] { types.baseValue, types.lvValue, types.time }.Select(number => (MonsterAttribute)(int)number)]);
        return Chain(caster, data.Count, byAttribute, filter);
    }

    /// <summary>
    /// Missing filter data makes the switch value null, which ends in the random choice. Both range
    /// types share one class, because it reads the front flag from the caster's current skill.
    /// </summary>
    public static TargetStrategy GetFilterStagety(EffectTypeItemData? filterData) => (TargetStragetyType?)filterData?.type switch
    {
        TargetStragetyType.min_hp => new LowHPTargetStrategy(),
        TargetStragetyType.max_hp => new HighHPTargetStrategy(),
        TargetStragetyType.min_hpp => new LowHPPercentTargetStrategy(),
        TargetStragetyType.max_hpp => new HighHPPercentTargetStrategy(),
        TargetStragetyType.min_atk => new LowAttackTargetStrategy(),
        TargetStragetyType.max_atk => new HighAttackTargetStrategy(),
        TargetStragetyType.min_spd => new LowSpeedTargetStrategy(),
        TargetStragetyType.max_spd => new HighSpeedTargetStrategy(),
        TargetStragetyType.prof => new ProfessionTargetStrategy(filterData!),
        TargetStragetyType.monster => new MonsterTargetStrategy(filterData!.targetList),
        TargetStragetyType.leader => new LeaderTargetStrategy(),
        TargetStragetyType.range or TargetStragetyType.range_front => new MeleeRangeTargetStrategy(),
        TargetStragetyType.row => new MeleeRowTargetStrategy(),
        _ => new RandomTargetStrategy(),
    };

    static TargetStrategy Chain(MonsterComponent caster, int count, TargetStrategy head, TargetStrategy? next = null)
    {
        // Caster and count must be on the head before LinkFilter, which copies both to the next
        // link.
        head.Caster = caster;
        head.Count = count;
        if (next != null) head.LinkFilter(next);
        return head;
    }
}
