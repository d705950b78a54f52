namespace Pembra;

/// <summary>Moves chosen units from a list of candidates to a list of targets. What is still wanted is left to the next link.</summary>
public class TargetStrategy
{
    protected TargetStrategy? linker;
    int count;

    public MonsterComponent Caster { get; set; } = null!;

    /// <summary>The number of targets wanted in all; every link behind this one is told too.</summary>
    public int Count
    {
        get => count;
        set
        {
            count = value;
            linker?.Count = value;
        }
    }

    public void FindTargets(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        for (var link = this; link != null && Wanted(targets) > 0 && source.Count > 0; link = link.linker) link.Execute(source, targets);
    }

    public void LinkFilter(TargetStrategy strategy)
    {
        strategy.Caster = Caster;
        strategy.Count = count;
        linker = strategy;
    }

    public virtual void Execute(List<MonsterComponent> source, List<MonsterComponent> targets) { }

    protected int Wanted(List<MonsterComponent> targets) => count - targets.Count;

    /// <summary>True when there is nothing to choose: nobody is wanted, or everybody is.</summary>
    protected bool CheckTargets(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        int wanted = Wanted(targets);
        if (wanted >= source.Count) SelectedTargets(source, targets);
        return wanted <= 0 || source.Count == 0;
    }

    protected void SelectedTargets(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        while (Wanted(targets) > 0 && source.Count > 0) Take(source[0], source, targets);
    }

    protected static void Take(MonsterComponent unit, List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        source.Remove(unit);
        targets.Add(unit);
    }
}

/// <summary>The first candidates, or nobody when there are too few.</summary>
public class DefaultTargetStrategy : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (Wanted(targets) <= 0 || source.Count < Wanted(targets)) return;

        SelectedTargets(source, targets);
        source.Clear();
    }
}

public class RandomTargetStrategy : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        if (CheckTargets(source, targets)) return;

        while (Wanted(targets) > 0) Take(GetRandomTarget(source), source, targets);
    }

    static MonsterComponent GetRandomTarget(List<MonsterComponent> source) => source[RandomUtil.Range(0, source.Count)];
}
