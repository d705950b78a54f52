namespace Pembra;

/// <summary>A timed part of an effect: shows its children after a delay, and may deal a piece of the attack.</summary>
public class DelayComponent : BaseComponent
{
    public float delayTime = 1;
    /// <summary>Above 0, the time of <see cref="attackCallback"/>.</summary>
    public float attackTimeAfterDely = -1;

    float currentTime;
    bool delayDone, invokeDone;

    public int attackIndex { get; set; }
    public MonsterComponent? target { get; set; }
    public Action<int, MonsterComponent?>? attackCallback { get; set; }
    public bool HasDelayAttack => attackTimeAfterDely > 0;

    public override void OnUpdate()
    {
        currentTime += DeltaTime;
        if (!delayDone && currentTime >= delayTime) ShowChildren(true);
        if (invokeDone || !HasDelayAttack || currentTime < attackTimeAfterDely) return;

        var attack = attackCallback;
        invokeDone = true;
        attackCallback = null;
        attack?.Invoke(attackIndex, target);
    }

    public virtual void Reset()
    {
        currentTime = 0;
        invokeDone = false;
        ShowChildren(false);
    }

    void ShowChildren(bool shown)
    {
        delayDone = shown;
        for (int i = 0; i < Node.Children.Count; i++) Node.Children[i].SetActive(shown);
    }
}

public class TimeRemoveComponent : DelayComponent
{
    public float destoryTime = 1;
}
