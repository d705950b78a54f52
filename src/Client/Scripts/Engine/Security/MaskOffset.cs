namespace Pembra;

/// <summary>Offsets for the masked numbers. They have a generator of their own, so that arithmetic never moves the game's dice.</summary>
static class MaskOffset
{
    [ThreadStatic] static uint state;

    public static int Next() => Draw(2000) - 1000;

    public static int NextNonZero() => Next() is not 0 and var offset ? offset : 1 + Draw(99);

    static int Draw(uint count)
    {
        if (state == 0) state = (uint)Guid.NewGuid().GetHashCode() | 1;
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)(state % count);
    }
}
