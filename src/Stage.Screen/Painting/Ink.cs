namespace Stage.Screen;

static class Ink
{
    /// <summary>A colour as corners carry it: premultiplied. What glows gives up its opacity and so only adds light.</summary>
    public static uint Of(Color color, float alpha, float glow = 0)
    {
        var parts = Vector4.ClampNative(color.Parts, Vector4.Zero, Vector4.One);
        parts = new Vector4(parts.X, parts.Y, parts.Z, 1 - glow) * (parts.W * Math.Clamp(alpha, 0, 1) * 255) + new Vector4(0.5f);
        return (uint)parts.X | (uint)parts.Y << 8 | (uint)parts.Z << 16 | (uint)parts.W << 24;
    }
}
