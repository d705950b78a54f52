namespace Pembra.Content;

/// <summary>Chance that falls the same way each time, so that every build sounds the same.</summary>
struct Chance(uint seed)
{
    uint state = seed * 2654435761u + 0x9E3779B9u | 1;

    public double Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return state / 4294967296.0;
    }

    /// <summary>From -1 to 1; a row of them is white noise.</summary>
    public double Sway() => Next() * 2 - 1;
}
