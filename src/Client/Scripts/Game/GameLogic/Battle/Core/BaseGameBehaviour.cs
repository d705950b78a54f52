namespace Pembra;

/// <summary>Battle logic that belongs to no object in the scene. A container gives it its frames.</summary>
public class BaseGameBehaviour
{
    protected Component? container;

    public SceneObject? Node => container?.Node;

    public virtual void OnInit() { }

    public virtual void OnStart() { }

    public virtual void OnUpdate() { }

    /// <summary>Takes the container's whole object with it, at the end of the frame.</summary>
    public virtual void Destroy()
    {
        container?.StopRoutines();
        container?.Node.Destroy();
        container = null;
    }

    public virtual void OnDestroy() => Dispose();

    public virtual void Dispose() { }

    public void SetConatainer(Component host) => container = host;

    public void Init() => OnInit();

    public Routine? StartRoutine(IEnumerator body) => container?.StartRoutine(body);
}
