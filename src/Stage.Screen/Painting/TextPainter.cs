/*
 * Draws a laid-out text letter by letter, as quads cut from a glyph atlas and handed to the batch.
 * Draw picks how finely glyphs are made, keeps that with the text and its matrix in fields, and
 * calls DrawCoat for up to three coats, back to front. DrawCoat skips letters out of sight;
 * DrawLetter fetches each glyph and places it. Both rely on the fields that Draw has just set.
 */
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Draws a text in three coats: shadow, outline, letters.</summary>
sealed class TextPainter(Batch batch) : IDisposable
{
    const float SmallGlyph = 30, LargestGlyph = 256;

    readonly GlyphAtlas atlas = new(batch);
    Text text = null!;
    TextLayout layout = null!;
    Matrix3x2 place;
    float fineness;     // pixels of the atlas to a unit of the text
    bool snaps;         // the atlas's pixels are the screen's

    /// <param name="toSurface">Carries the object's own space to the surface.</param>
    public void Draw(Text shown, in Matrix3x2 toSurface, float alpha)
    {
        text = shown;
        layout = shown.Shown;
        place = toSurface;
        // A flip of y makes the determinant negative, and without Abs its root would be NaN.
        float scale = MathF.Sqrt(MathF.Abs(place.GetDeterminant()));
        if (scale < 0.01f) return;

        // Scales are rounded to a few steps, or a text that swells would fill the atlas with sizes it passes only once.
        snaps = place.M12 == 0 && MathF.Abs(place.M11 - 1) < 0.001f && MathF.Abs(place.M22 + 1) < 0.001f;
        // Scale 2 has the logarithm 1.71; less 0.2 and rounded up that is step 2, so glyphs are
        // made at 1.5² = 2.25. The 0.2 lets them be stretched by some 8 % before the next step.
        fineness = batch.Scale * (snaps ? 1 : MathF.Pow(1.5f, Math.Clamp(MathF.Ceiling(MathF.Log(scale, 1.5f) - 0.2f), -2, 3)));
        if (text.FontSize * fineness > LargestGlyph)
        {
            fineness = LargestGlyph / text.FontSize;
            snaps = false;
        }

        // Beneath fading letters the lower coats would shine through, so they fade sooner.
        alpha *= text.Alpha;
        if (text.Shadow != default) DrawCoat(text.Shadow, text.Outline, text.ShadowColor, alpha * alpha);
        if (text.Outline > 0) DrawCoat(default, text.Outline, text.OutlineColor, alpha * alpha);
        DrawCoat(default, 0, null, alpha);
    }

    public void Dispose() => atlas.Dispose();

    void DrawCoat(Vector2 offset, float swell, Color? coat, float alpha)
    {
        var letters = layout.Letters;
        int revealed = (int)(letters.Length * Math.Clamp(text.Revealed, 0, 1));
        float glow = text.Glow ? 1 : 0;
        uint ink = Ink.Of(coat ?? text.Color with { A = 1 }, alpha, glow);
        var seen = batch.Clip;
        // Atlas pixels run down and the text's y runs up, hence the negated second row. The
        // translation stays zero because DrawLetter adds the pen.
        var axes = new Matrix3x2(place.M11, place.M12, -place.M21, -place.M22, 0, 0) * (1 / fineness);
        float reach = (MathF.Abs(axes.M11) + MathF.Abs(axes.M12) + MathF.Abs(axes.M22)) * fineness;
        foreach (ref readonly var line in layout.Lines)
        {
            var origin = text.Origin(line) + offset - new Vector2(0, line.Baseline);
            for (int i = line.Start; i < Math.Min(line.End, revealed); i++)
            {
                ref readonly var letter = ref letters[i];
                var pen = Vector2.Transform(origin + new Vector2(letter.X, 0), place);
                float margin = (letter.Size + swell) * reach;
                if (!SKRect.Inflate(seen, margin, margin).Contains(pen.X, pen.Y)) continue;
                // Only the top coat takes a letter's own colour; shadow and outline stay uniform.
                DrawLetter(letter, pen, axes, swell, coat is null && letter.Color is { } own ? Ink.Of(own, alpha, glow) : ink);
            }
        }
    }

    void DrawLetter(in PlacedLetter letter, Vector2 pen, in Matrix3x2 axes, float swell, uint ink)
    {
        float size = letter.Size * fineness;
        int phase = 0;
        if (snaps)
        {
            int phases = size < SmallGlyph ? GlyphAtlas.Phases : 1;
            // The pen goes to a whole pixel and the rest into the glyph's phase. With 4 phases,
            // pixel 10.3 gives 41 steps: x 10, phase 1. Floor keeps the phase from turning
            // negative left of zero.
            float steps = MathF.Round(pen.X * fineness * phases), x = MathF.Floor(steps / phases);
            phase = (int)(steps - x * phases);
            pen = new Vector2(x, MathF.Round(pen.Y * fineness)) / fineness;
        }
        var face = letter.Letter.Face;
        float weight = size * (letter.Bold ? face.BoldWeight : face.ExtraWeight);
        var (part, corner) = atlas.Get(letter.Letter, size, swell * face.OutlineShare * fineness + weight, phase);
        if (part.IsEmpty) return;
        // Stretches a unit square to the glyph's size in atlas pixels, then carries it to the
        // surface.
        var quad = new Matrix3x2(part.Width, 0, 0, part.Height, corner.X, corner.Y) * axes;
        quad.Translation += pen;
        batch.Draw(atlas.Texture, part, quad, ink);
    }
}
