namespace Pembra;

/// <summary>Adapts its object to a tall screen when it is created, and then removes itself.</summary>
public abstract class FitLScreenComponent : Component
{
    protected override void Created()
    {
        Fit();
        DestroyComponent();
    }

    /// <summary>Does nothing on a screen that is not tall.</summary>
    protected abstract void Fit();
}
