/*
 * Splits an atlas by pixel count: Pack and WriteSheet shelve the small sprites onto one sheet, and
 * the large ones are written as pictures of their own. Both kinds end up in one dictionary of
 * places, from which Bake writes a text index with a line for each sprite. Rendering has to come
 * before that index, because Drawing.Render sets the HasClearRim that Line reads. LateAtlasBaker
 * inherits all of this and changes only the phase, by which Jobs chooses its atlases.
 */
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Paints the sprites of each atlas and packs them into one picture, all but the large ones.</summary>
public class AtlasBaker : Baker
{
    /// <summary>Pixels round each sprite that repeat its edge, so that smoothing never reaches a neighbour.</summary>
    const int Padding = 4;

    /// <summary>
    /// Limits width and height alike. Being a multiple of 16, it keeps a capped width on the same
    /// grid as the others.
    /// </summary>
    const int LargestSide = 4096;

    /// <summary>From so many pixels on, a sprite is a picture of its own, and a sheet is no longer kept without loss.</summary>
    const int LargeSprite = 130_000, LargeSheet = 4_000_000;

    const int Quality = 92;

    public override Phase Phase => Phase.Art;

    /// <summary>
    /// One sprite with a portrait moves its whole atlas to the later phase, so an atlas is never
    /// baked by both classes.
    /// </summary>
    public override IEnumerable<Job> Jobs(Workshop shop) =>
        from drawing in Sketchbook.Of(shop).Drawings
        where drawing.Atlas != null
        group drawing by drawing.Atlas! into atlas
        where atlas.Any(sprite => sprite.Portraits.Any()) == (Phase != Phase.Art)
        select new Job(atlas.Key, output => Bake(atlas.Key, [.. atlas], output))
        {
            Recipe = string.Join('\n', atlas.Select(sprite => sprite.Recipe)),
            Files = [shop.Source("package-lock.json"), .. atlas.SelectMany(sprite => sprite.Portraits).Select(portrait => portrait.File).Distinct()],
            Slow = true,
        };

    static void Bake(string name, List<Drawing> sprites, Output output)
    {
        string path = $"builtin/{Atlas.Folder}{name}";
        // Size is in canvas units, so the density counts twice: 180 by 180 units at density 2 make
        // 129,600 pixels and go on the sheet, 181 by 181 make 131,044 and do not.
        var small = sprites.FindAll(sprite => sprite.Size.Width * sprite.Size.Height * sprite.Density * sprite.Density < LargeSprite);
        var places = small.Count > 0 ? WriteSheet(path + "@2x", small, output) : [];
        foreach (var sprite in sprites.Except(small))
        {
            using var image = sprite.Render();
            output.WritePicture($"{path}/{sprite.Name}@2x", image, Quality);
            places[sprite] = image.Info.Rect;
        }
        output.Write(path + ".atlas", string.Concat(sprites.Select(sprite => Line(sprite, places[sprite]))));
    }

    static string Line(Drawing sprite, SKRectI place)
    {
        // From canvas units to pixels, as the place already is: a border of 12 at density 2 is
        // written as 24.
        var border = sprite.Border * sprite.Density;
        return $"{sprite.Name} {place.Left} {place.Top} {place.Width} {place.Height} "
            + $"{(int)border.X} {(int)border.Y} {(int)border.Z} {(int)border.W} {(sprite.HasClearRim ? 1 : 0)}\n";
    }

    static Dictionary<Drawing, SKRectI> WriteSheet(string path, List<Drawing> sprites, Output output)
    {
        var (size, places) = Pack(sprites);
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888));
        foreach (var (sprite, place) in places)
        {
            using var image = sprite.Render();
            // The shader clamps, so the wider rectangle drawn below fills the padding with the
            // sprite's outermost pixels.
            using var stretched = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKMatrix.CreateTranslation(place.Left, place.Top));
            using var paint = new SKPaint { Shader = stretched };
            surface.Canvas.DrawRect(SKRectI.Inflate(place, Padding, Padding), paint);
        }
        using var picture = surface.Snapshot();
        if (size.Width * size.Height < LargeSheet) output.Write(path + ".png", picture);
        else output.WritePicture(path, picture, Quality);
        return places;
    }

    /// <summary>Shelves, the tallest sprites first, in a sheet that comes out about square.</summary>
    static (SKSizeI Size, Dictionary<Drawing, SKRectI> Places) Pack(List<Drawing> sprites)
    {
        // The cast comes before the density, as in Drawing.Render, so that cell and image agree:
        // 10.5 units at density 2 give 20 pixels, and 28 with padding.
        var cells = sprites.ToDictionary(sprite => sprite, sprite =>
            new SKSizeI((int)sprite.Size.Width * sprite.Density + 2 * Padding, (int)sprite.Size.Height * sprite.Density + 2 * Padding));
        var square = (int)(1.1 * Math.Sqrt(cells.Values.Sum(cell => (double)cell.Width * cell.Height)));
        // Goes up to the next multiple of 16, 1000 to 1008, and so past the widest cell. Only the
        // cap can leave a cell too wide.
        var width = Math.Min(LargestSide, Math.Max(square, cells.Values.Max(cell => cell.Width)) / 16 * 16 + 16);
        var places = new Dictionary<Drawing, SKRectI>();
        int x = 0, top = 0, bottom = 0;
        foreach (var (sprite, cell) in cells.OrderByDescending(pair => pair.Value.Height))
        {
            if (x + cell.Width > width)
            {
                x = 0;
                top = bottom;
            }
            // The first cell of a shelf is its tallest, so the next shelf can start right at this
            // bottom.
            bottom = Math.Max(bottom, top + cell.Height);
            if (cell.Width > width || bottom > LargestSide)
                throw new ContentException(sprite.Place, $"no atlas holds \"{sprite.Name}\": \"{sprite.Atlas}\" has no room for it");
            places[sprite] = SKRectI.Inflate(SKRectI.Create(x, top, cell.Width, cell.Height), -Padding, -Padding);
            x += cell.Width;
        }
        return (new(width, bottom), places);
    }
}

/// <summary>Packs those that show a monster, once the monsters are baked.</summary>
public sealed class LateAtlasBaker : AtlasBaker
{
    /// <summary>
    /// Turns round the test in the inherited Jobs, which then takes just the atlases with
    /// portraits.
    /// </summary>
    public override Phase Phase => Phase.Data;
}
