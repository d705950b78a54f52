namespace Stage;

/// <summary>The one generator that the game's rules share. Only the host seeds it, so that a run can be repeated.</summary>
public static class Dice
{
    const int FloatSteps = 1 << 24;
    static Random random = new();

    /// <summary>Chance that is only seen, such as sparks and shakes: drawing from it never changes a battle.</summary>
    public static Random Looks { get; } = new(1);

    /// <summary>From 0 to 1, both included.</summary>
    public static float Value => random.Next(FloatSteps + 1) / (float)FloatSteps;

    public static void Seed(int seed) => random = new Random(seed);

    /// <summary>From <paramref name="min"/> up to, but without, <paramref name="max"/>; an empty range gives its start.</summary>
    public static int Range(int min, int max) => max >= min ? random.Next(min, max) : random.Next(max, min) + 1;

    /// <summary>Below <paramref name="count"/>, for the network and for samples: on any thread, and never changing a battle.</summary>
    public static int Noise(int count) => Random.Shared.Next(count);

    /// <summary>Both ends included.</summary>
    public static float Range(float min, float max) => min + (max - min) * Value;
}
