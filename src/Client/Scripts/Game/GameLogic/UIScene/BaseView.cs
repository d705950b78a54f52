namespace Pembra;

/// <summary>
/// A view with a fixed life: <see cref="Init"/> at its creation, its data, <see cref="CreateChildren"/> before its first
/// frame, listeners while it shows, and <see cref="OnExit"/> once, however it goes.
/// </summary>
public class BaseView : BaseGuide
{
    bool isListenered, isExit, hasDisposed;
    protected object? m_data;
    protected bool isCreated;

    public SceneObject rectTransform => Node;

    protected override void Created() => Init();

    protected override void Enabled() => DoConfigListeners(!isExit);

    protected override void Started()
    {
        if (!isExit) OnEnter();
    }

    protected override void Disabled() => DoConfigListeners(false);

    protected override void Destroyed()
    {
        DoExit();
        DoDispose();
    }

    /// <summary>Runs inside the call that creates the view, so before it has its data.</summary>
    public virtual void Init() { }

    public virtual void OnEnter()
    {
        DoConfigListeners(true);
        if (isCreated) return;
        isCreated = true;
        CreateChildren();
    }

    public virtual void CreateChildren() { }

    public virtual void ConfigListeners() { }

    public virtual void RemoveListeners() { }

    public virtual void OnExit() { }

    public object? GetData() => m_data;

    public virtual void SetData(object? data) => m_data = data;

    /// <summary>New data for a view that is shown already.</summary>
    public virtual void ReSetData(object? data) => m_data = data;

    public virtual void Remove() => DoDispose();

    public virtual void Dispose()
    {
        hasDisposed = true;
        DoExit();
        Node.Destroy();
    }

    public void DoDispose()
    {
        if (hasDisposed) return;
        hasDisposed = true;
        Dispose();
    }

    public void DoConfigListeners(bool isAdd)
    {
        if (isListenered == isAdd) return;
        isListenered = isAdd;
        if (isAdd) ConfigListeners();
        else RemoveListeners();
    }

    void DoExit()
    {
        if (isExit) return;
        isExit = true;
        DoConfigListeners(false);
        OnExit();
    }
}
