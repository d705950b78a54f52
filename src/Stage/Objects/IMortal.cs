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
}
