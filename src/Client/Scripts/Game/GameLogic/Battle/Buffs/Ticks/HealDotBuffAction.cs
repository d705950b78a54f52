namespace Pembra;

/// <summary>Heals for as long as its unit stands; the item's time is the seconds between two heals.</summary>
public class HealDotBuffAction : TimePerSecAction
{
    float currentTime, dotTime;

    public override bool CanCrossWave() => true;

    public override void OnEnter()
    {
        currentTime = 0;
        dotTime = BuffData.time;
    }

    public override void OnUpdate()
    {
        currentTime += DeltaTime;
        if (currentTime < dotTime) return;

        currentTime = 0;
        Excute();
    }

    public override void Excute() => HealOwner();
}
