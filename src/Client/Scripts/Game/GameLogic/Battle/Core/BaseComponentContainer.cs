/*
 * Links a scene component to a plain behaviour, passing on its unpaused frames and its
 * destruction.
 */
namespace Pembra;

/// <summary>Hosts a behaviour that pauses with the battle.</summary>
public class BaseComponentContainer : BaseComponent
{
    BaseGameBehaviour? gameBehaviour;

    public override void OnUpdate() => gameBehaviour?.OnUpdate();

    protected override void Destroyed()
    {
        base.Destroyed();
        gameBehaviour?.OnDestroy();
        gameBehaviour = null;
    }

    public void InitBehaviour(BaseGameBehaviour behaviour)
    {
        gameBehaviour = behaviour;
        // Set before Init, so that OnInit can already use Node and StartRoutine.
        behaviour.SetConatainer(this);
        behaviour.Init();
    }
}
