namespace Pembra;

/// <summary>Switches a part of an effect off some battle seconds after each placing of the effect.</summary>
public class DelayedDestroyController : DelayComponent
{
    public float destroyDelay = 2.5f;
    public bool CanUpdate;

    float currentTime;

    public override void Initialize() => attackTimeAfterDely = -1;

    public override void OnUpdate()
    {
        if ((currentTime += DeltaTime) >= destroyDelay) Node.SetActive(false);
    }

    public override void Reset()
    {
        currentTime = 0;
        Node.SetActive(true);
    }
}
