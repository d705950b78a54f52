namespace Pembra;

/// <summary>Sets where the trail beside it is drawn among the other pictures.</summary>
public class TrailSorter : Component
{
    public int SortIndex = -10;

    protected override void Started() => Node.Get<TrailRenderer>()?.Order = SortIndex;
}

/// <summary>Only notes an order: emitters in the canvas are drawn at their place among its elements anyway.</summary>
public class ParticleSorter : Component
{
    public int SortIndex = -10;

    public int prevSort { get; private set; }

    public void SortToUI() { }
}
