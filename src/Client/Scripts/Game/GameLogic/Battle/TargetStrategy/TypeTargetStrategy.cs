namespace Pembra;

/// <summary>Those the caster's attribute beats, then its equals, then the rest. A group that is too large goes to the next link.</summary>
public class TypeTargetStrategy : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (CheckTargets(source, targets)) return;

        foreach (var group in TakeGroups(Caster, source))
        {
            if (!AddMonsterByType(group, source, targets)) return;
        }
    }

    /// <summary>Empties the source into groups by attribute, the best for the caster first.</summary>
    public static List<List<MonsterComponent>> TakeGroups(MonsterComponent caster, List<MonsterComponent> source)
    {
        var groups = source.GroupBy(unit => MonsterManager.CompareMonsterType(caster, unit)).OrderByDescending(group => group.Key)
            .Select(group => group.ToList()).ToList();
        source.Clear();
        return groups;
    }

    // True while further groups are wanted.
    bool AddMonsterByType(List<MonsterComponent> group, List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (group.Count > Wanted(targets) && linker != null)
        {
            source.AddRange(group);
            return false;
        }
        SelectedTargets(group, targets);
        return Wanted(targets) > 0;
    }
}

/// <summary>One random unit of the attribute that suits the caster best.</summary>
public class BasicAttackTypeTargetStrategy : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (!CheckTargets(source, targets)) targets.Add(RandomUtil.GetRandomMonster(TypeTargetStrategy.TakeGroups(Caster, source)[0])!);
    }
}

/// <summary>Leaves the next link only candidates of certain attributes; when there are none, it may choose one of all.</summary>
public class TypeSelectedTargetStrategy : TargetStrategy
{
    List<MonsterAttribute> m_types = [];

    public void SetTypes(List<MonsterAttribute> types) => m_types = types;

    public bool isInType(MonsterAttribute attribute) => m_types.Contains(attribute);

    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (source.Exists(unit => isInType(unit.Data.Attribute))) source.RemoveAll(unit => !isInType(unit.Data.Attribute));
        else Count = 1;
    }
}
