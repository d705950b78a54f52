namespace Pembra;

/// <summary>
/// Runs something later, whatever becomes of the caller.
/// Each call gives a handle: stop your own calls by it, never by <see cref="Destory"/>.
/// </summary>
public static class DelayExecute
{
    const float NextFrame = -1;

    static @dummy? _placeholder;

    static @dummy Host => _placeholder.IsAlive() ? _placeholder : _placeholder = new SceneObject("DelayExecute").Add<@dummy>();

    /// <summary>After so many seconds of game time; -1 means in the next frame.</summary>
    public static Routine Perform(float delay, Action fn)
    {
        return Host.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return delay == NextFrame ? null : Wait.Seconds(delay);
            fn();
        }
    }

    /// <summary>Calls at once, and again after each delay for as long as it answers true.</summary>
    public static Routine Repeat(float delay, Func<bool> fn) => Repeat(delay, () => fn() ? Math.Max(0, delay) : -1f);

    /// <summary>Calls at once; each answer is the time until the next call, a negative one the end.</summary>
    public static Routine Repeat(float delay, Func<float> fn)
    {
        return Host.StartRoutine(Steps());

        IEnumerator Steps()
        {
            while (fn() is >= 0 and var pause) yield return Wait.Seconds(pause);
        }
    }

    /// <summary>Drops everyone's pending calls.</summary>
    public static void Destory()
    {
        _placeholder?.StopRoutines();
        _placeholder?.Node.Destroy();
        _placeholder = null;
    }
}

/// <summary>A component that only owns routines.</summary>
public class @dummy : Component;
