/*
 * Turns one image into textured quads in the batch. Draw fills the fields that its helpers read,
 * so no helper may run before it, and the next Draw overwrites them. It fits picture and rectangle
 * to each other, then goes one of three ways: tiles, a pie, or a whole picture that may be cut
 * into nine slices. The pie writes its triangles itself; the other ways end in DrawPiece, which
 * also softens turned edges.
 */
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Cuts an image into quads. Within it, lengths count from the rectangle's top left corner, y down.</summary>
sealed class ImagePainter(Batch batch, TextureShelf textures)
{
    const float WidestFringe = 4; // for an image squashed to nothing

    Image image = null!;
    GpuTexture texture = null!;
    Matrix3x2 place;
    Vector2 size;
    SKRect outline;
    float fringe; // of a turned image whose edge shows: one pixel
    float alpha;
    uint ink;

    /// <param name="box">Carries the rectangle to the surface.</param>
    public void Draw(Image shown, in Matrix3x2 box, float groupAlpha)
    {
        var sprite = shown.Sprite!;
        image = shown;
        place = box;
        size = shown.Node.Size;
        alpha = groupAlpha;
        ink = Ink.Of(image.Color, alpha, image.Glow ? 1 : 0);
        SKRect area = new(0, 0, size.X, size.Y), part = TextureShelf.PartOf(sprite);
        // Contain shrinks the rectangle, Cover trims the picture. For a 200 by 100 rectangle and a
        // 50 by 50 picture, Contain draws 100 by 100 in the middle, and Cover takes the middle 50
        // by 25 of the picture.
        if (image.Fit == ImageFit.Contain) area = Fitted(area, sprite.Size);
        else if (image.Fit == ImageFit.Cover) part = Fitted(part, size);
        outline = area;
        bool showsWholeRim = image.Fit != ImageFit.Cover && image.Kind != ImageKind.Tiled;
        bool hasHardEdge = box.M12 != 0 && !(sprite.HasClearRim && showsWholeRim);
        // The root of the determinant is the box's mean scale, so this is one pixel in rectangle
        // units: batch.Scale 2 and a box scaled by 0.5 give 1. A determinant of 0 gives infinity,
        // which the limit cuts to 4.
        fringe = hasHardEdge ? MathF.Min(WidestFringe, 1 / (batch.Scale * MathF.Sqrt(MathF.Abs(box.GetDeterminant())))) : 0;

        bool isSliced = sprite.Border != default && image.Fit == ImageFit.Stretch;
        bool isWholePicture = !isSliced && image.Kind != ImageKind.Tiled && !sprite.Texture.IsOfAtlas;
        texture = textures.Get(sprite.Texture, isWholePicture ? Shrink(area, part) : 1);
        // A full fill takes the plain way. The comparison with Clockwise relies on the straight
        // directions coming before it in the enum. A sliced bar keeps its whole part, so that its
        // ends stay; otherwise area and part are cut alike, which uncovers the picture instead of
        // squashing it.
        if (image.Kind == ImageKind.Tiled) DrawTiles(part, sprite.Size * image.BorderScale);
        else if (image.Kind != ImageKind.Filled || image.FillAmount == 1) DrawWhole(area, part, isSliced);
        else if (image.FillFrom >= FillFrom.Clockwise) DrawPie(area, part);
        else DrawWhole(Filled(area), isSliced ? part : Filled(part), isSliced);
    }

    /// <summary>The largest box of these proportions in the middle of another.</summary>
    static SKRect Fitted(SKRect outer, Vector2 shape)
    {
        shape *= MathF.Min(outer.Width / shape.X, outer.Height / shape.Y);
        return SKRect.Create(outer.MidX - shape.X / 2, outer.MidY - shape.Y / 2, shape.X, shape.Y);
    }

    /// <summary>
    /// Picture pixels per surface pixel, on the axis that shrinks less: 400 pixels over 100 units
    /// at batch.Scale 2, in an unscaled box, give 2.
    /// </summary>
    float Shrink(SKRect area, SKRect part) => MathF.Min(
        part.Width / (area.Width * new Vector2(place.M11, place.M12).Length()),
        part.Height / (area.Height * new Vector2(place.M21, place.M22).Length())) / batch.Scale;

    SKRect Filled(SKRect box) => image.FillFrom switch
    {
        FillFrom.Left => box with { Right = box.Left + box.Width * image.FillAmount },
        FillFrom.Right => box with { Left = box.Right - box.Width * image.FillAmount },
        FillFrom.Top => box with { Bottom = box.Top + box.Height * image.FillAmount },
        _ => box with { Top = box.Bottom - box.Height * image.FillAmount },
    };

    void DrawWhole(SKRect area, SKRect part, bool isSliced)
    {
        if (isSliced) DrawSlices(area, part);
        else DrawPiece(area, part);
    }

    void DrawSlices(SKRect area, SKRect part)
    {
        // Corners too large for the rectangle shrink and stay round; a nearly empty bar squeezes only its ends.
        var border = image.Sprite!.Border;
        var edge = border * image.BorderScale / image.Sprite.Texture.Density;
        // Measured on the full size, not the filled area, so that the corners keep their shape
        // while a bar fills.
        edge *= MathF.Min(Squeeze(size.X, edge.X + edge.Z), Squeeze(size.Y, edge.Y + edge.W));
        // A bar filled to 10 whose ends need 20 each gets 10 / 40 = 0.25: the ends take 5 each,
        // and DrawPiece drops the middle column, which has no width left.
        float across = Squeeze(area.Width, edge.X + edge.Z), down = Squeeze(area.Height, edge.Y + edge.W);

        ReadOnlySpan<float> xs = [area.Left, area.Left + edge.X * across, area.Right - edge.Z * across, area.Right];
        ReadOnlySpan<float> ys = [area.Top, area.Top + edge.Y * down, area.Bottom - edge.W * down, area.Bottom];
        ReadOnlySpan<float> us = [part.Left, part.Left + border.X, part.Right - border.Z, part.Right];
        ReadOnlySpan<float> vs = [part.Top, part.Top + border.Y, part.Bottom - border.W, part.Bottom];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                DrawPiece(new(xs[column], ys[row], xs[column + 1], ys[row + 1]), new(us[column], vs[row], us[column + 1], vs[row + 1]));

        static float Squeeze(float room, float needed) => needed > room ? room / needed : 1;
    }

    void DrawTiles(SKRect part, Vector2 tile)
    {
        part.Inflate(-0.5f, -0.5f); // else the atlas's empty margin shows as seams
        // With a tile of zero size the loops would not end.
        tile = Vector2.Max(tile, new(4));
        for (float y = 0; y < size.Y; y += tile.Y)
            for (float x = 0; x < size.X; x += tile.X)
            {
                // The last tile is cropped, and its picture by the same share: a width of 100 with
                // tiles of 40 ends in a 20 that shows half.
                var cut = Vector2.Min(tile, size - new Vector2(x, y));
                var cutPart = SKRect.Create(part.Left, part.Top, part.Width * cut.X / tile.X, part.Height * cut.Y / tile.Y);
                DrawPiece(SKRect.Create(x, y, cut.X, cut.Y), cutPart);
            }
    }

    /// <summary>A triangle for each eighth of the turn, since those end on the rectangle's sides and corners.</summary>
    void DrawPie(SKRect area, SKRect part)
    {
        // An amount of 0.3 gives triangles that end at 0.125, 0.25 and 0.3. The step is exact in
        // binary, so the sum does not drift off the corners.
        for (float turn = 0; turn < image.FillAmount; turn += 0.125f)
        {
            var quad = batch.Quad(texture);
            quad[0] = CornerAt(area, part, new(0.5f));
            quad[1] = CornerAt(area, part, OnRim(turn));
            quad[2] = quad[3] = CornerAt(area, part, OnRim(MathF.Min(turn + 0.125f, image.FillAmount)));
        }
    }

    Vector2 OnRim(float turn)
    {
        // Dividing by the larger of sine and cosine pushes the point from a circle out to the unit
        // square. Turn 0 is the top middle, (0.5, 0); a clockwise eighth is the top right corner,
        // (1, 0).
        var (sin, cos) = MathF.SinCos(turn * (image.FillFrom == FillFrom.Clockwise ? MathF.Tau : -MathF.Tau));
        return new Vector2(0.5f) + new Vector2(sin, -cos) / (2 * MathF.Max(MathF.Abs(sin), MathF.Abs(cos)));
    }

    void DrawPiece(SKRect area, SKRect part)
    {
        // This must come before Soften, which divides by width and height.
        if (area.Width <= 0 || area.Height <= 0) return;
        if (fringe > 0) Soften(area, part);
        if (image.BottomColor is null)
        {
            batch.Draw(texture, part, new Matrix3x2(area.Width, 0, 0, area.Height, area.Left, area.Top) * place, ink);
            return;
        }
        var quad = batch.Quad(texture);
        // The corners go round the rim: (0, 0), (0, 1), (1, 1), (1, 0).
        for (int corner = 0; corner < 4; corner++) quad[corner] = CornerAt(area, part, new(corner >> 1, (corner ^ corner >> 1) & 1));
    }

    /// <summary>A turned edge would show steps. It fades out over one more pixel.</summary>
    void Soften(SKRect area, SKRect part)
    {
        float across = fringe / area.Width, down = fringe / area.Height;
        // Exact equality works for whole and sliced images because their outer edges are copied
        // from the outline. Inner seams and the moving edge of a partial fill differ from it and
        // stay hard.
        if (area.Left == outline.Left) Fade(new(0, 0), new(0, 1), new(-across, 0));
        if (area.Right == outline.Right) Fade(new(1, 0), new(1, 1), new(across, 0));
        if (area.Top == outline.Top) Fade(new(0, 0), new(1, 0), new(0, -down));
        if (area.Bottom == outline.Bottom) Fade(new(0, 1), new(1, 1), new(0, down));

        void Fade(Vector2 from, Vector2 to, Vector2 outwards)
        {
            var quad = batch.Quad(texture);
            quad[0] = CornerAt(area, part, from);
            quad[1] = CornerAt(area, part, to);
            quad[2] = CornerAt(area, part, to + outwards) with { Ink = 0 };
            quad[3] = CornerAt(area, part, from + outwards) with { Ink = 0 };
        }
    }

    Corner CornerAt(SKRect area, SKRect part, Vector2 share)
    {
        var at = new Vector2(area.Left + area.Width * share.X, area.Top + area.Height * share.Y);
        var uv = new Vector2(part.Left + part.Width * share.X, part.Top + part.Height * share.Y) * texture.Texel;
        // Measured on the full height, so that one gradient runs through all slices or tiles.
        var color = image.BottomColor is { } bottom ? Color.Lerp(image.Color, bottom, at.Y / size.Y) : image.Color;
        return new(Vector2.Transform(at, place), uv, Ink.Of(color, alpha, image.Glow ? 1 : 0));
    }
}
