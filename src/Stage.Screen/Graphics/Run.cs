namespace Stage.Screen;

/// <summary>
/// Quads in a row that go to the driver in one step. Software has a short cut for upright quads of one tint, so large ones
/// keep to themselves; small ones are not worth a step of their own.
/// </summary>
struct Run
{
    const float Large = 4000; // square units

    /// <summary>The pixels of a turned picture don't meet the screen's in pairs: left as fine as an upright one, it would show teeth.</summary>
    const float TurnedShrink = 1.41f;

    /// <summary>The one of the texture's copies that suits their size.</summary>
    public GpuTexture Copy;

    /// <summary>None when their corners differ.</summary>
    public uint? Ink;

    public bool IsUpright;
    public float Area;

    public readonly bool IsLarge => Area > Large;

    /// <param name="scale">Pixels to a unit of the surface.</param>
    public static Run Of(ReadOnlySpan<Corner> quad, GpuTexture texture, float scale)
    {
        Vector2 down = quad[1].At - quad[0].At, right = quad[3].At - quad[0].At, texels = new(texture.Width, texture.Height);
        float shrink = texture.Smaller is null ? 0 : MathF.Sqrt(float.MinNative(
            ((quad[1].Uv - quad[0].Uv) * texels).LengthSquared() / down.LengthSquared(),
            ((quad[3].Uv - quad[0].Uv) * texels).LengthSquared() / right.LengthSquared())) / scale;
        bool isUpright = down.X == 0 && right.Y == 0;
        uint ink = quad[0].Ink;
        return new()
        {
            Copy = texture.CopyFor(isUpright ? shrink : shrink * TurnedShrink),
            Ink = ink == quad[1].Ink && ink == quad[2].Ink && ink == quad[3].Ink ? ink : null,
            IsUpright = isUpright,
            Area = MathF.Abs(right.X * down.Y - right.Y * down.X),
        };
    }

    public bool TryJoin(in Run next)
    {
        if (next.Copy != Copy) return false;
        bool isAlike = next.Ink == Ink && next.IsUpright == IsUpright;
        if (!isAlike && (IsQuick || next.IsQuick)) return false;
        Ink = next.Ink == Ink ? Ink : null;
        IsUpright &= next.IsUpright;
        Area += next.Area;
        return true;
    }

    readonly bool IsQuick => IsLarge && IsUpright && Ink != null;
}
