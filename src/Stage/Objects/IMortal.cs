using System.Diagnostics.CodeAnalysis;

namespace Stage;

/// <summary>An object or a component: what can be destroyed while others still hold it.</summary>
public interface IMortal
{
    bool IsDestroyed { get; }

    void DestroyNow();
}

public static class Mortals
{
    /// <summary>False for none and for what has been destroyed. Every late callback asks it.</summary>
    public static bool IsAlive([NotNullWhen(true)] this IMortal? mortal) => mortal is { IsDestroyed: false };

    /// <summary>An answer that comes too late for its owner does nothing.</summary>
    public static Action WhileAlive(this IMortal owner, Action action) => () =>
    {
        if (owner.IsAlive()) action();
    };
}
