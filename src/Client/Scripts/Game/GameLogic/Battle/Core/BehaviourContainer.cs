namespace Pembra;

/// <summary>Hosts a behaviour that gets every frame, also during a pause: a battle mode.</summary>
public class BehaviourContainer : Component
{
    BaseGameBehaviour? gameBehaviour;

    protected override void Frame() => gameBehaviour?.OnUpdate();

    protected override void Destroyed()
    {
        gameBehaviour?.OnDestroy();
        gameBehaviour = null;
    }

    public void InitBehaviour(BaseGameBehaviour behaviour)
    {
        gameBehaviour = behaviour;
        behaviour.SetConatainer(this);
        behaviour.Init();
    }
}

/// <summary>A container that a scene offers to whoever wants one.</summary>
public class BehaviourHost : BehaviourContainer
{
    public static BehaviourHost? Instance { get; private set; }

    protected override void Created() => Instance = this;

    protected override void Destroyed()
    {
        base.Destroyed();
        if (Instance == this) Instance = null;
    }
}
