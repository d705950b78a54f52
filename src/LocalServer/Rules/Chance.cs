/*
 * Draws all its results from one generator, so a given seed repeats them only while the calls keep
 * their order.
 */
namespace Pembra.Server;

#pragma warning disable RS0030 // the server's one generator, apart from the client's

/// <summary>The server's luck: drops, summons, great successes. Never for secrets.</summary>
public sealed class Chance(int? seed)
{
    readonly Random random = seed is { } known ? new Random(known) : new Random();

    /// <summary>Up to but not including <paramref name="end"/>.</summary>
    public int Range(int start, int end) => random.Next(start, end);

    /// <summary>
    /// The draw stays below 100, so 0 never succeeds and 100 always does.
    /// </summary>
    public bool Percent(double percent) => random.NextDouble() * 100 < percent;

    public List<T> Shuffled<T>(IEnumerable<T> choices)
    {
        // Shuffles a copy; the caller's collection keeps its order.
        T[] all = [.. choices];
        random.Shuffle(all);
        return [.. all];
    }

    public T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    public T Pick<T>(IReadOnlyList<T> choices, Func<T, double> weight)
    {
        // With weights 1 and 3, a roll of 2.5 leaves 1.5 after the first, then falls below 0 at
        // the second.
        double roll = random.NextDouble() * choices.Sum(weight);
        foreach (var choice in choices)
        {
            roll -= weight(choice);
            if (roll < 0) return choice;
        }
        // Reached when the weights sum to 0 or rounding leaves a remainder; an empty list throws
        // here.
        return choices[^1];
    }
}
