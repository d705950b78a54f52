using System.Text;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>Paints the sprites of each atlas and packs them into one picture.</summary>
public class AtlasBaker : Baker
{
    /// <summary>Pixels round each sprite that repeat its edge, so that smoothing never reaches a neighbour.</summary>
    const int Padding = 4;

    const int LargestSide = 4096;

    /// <summary>From so many pixels on a coarse screen wants it halved, and only WebP can be read at half its size.</summary>
    const int LargeAtlas = 4_000_000;

    public override Phase Phase => Phase.Art;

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
        var (size, places) = Pack(sprites);
        using var surface = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888));
        var list = new StringBuilder();
        foreach (var sprite in sprites)
        {
            var place = places[sprite];
            using var image = sprite.Render();
            using var stretched = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, SKMatrix.CreateTranslation(place.Left, place.Top));
            using var paint = new SKPaint { Shader = stretched };
            surface.Canvas.DrawRect(SKRectI.Inflate(place, Padding, Padding), paint);

            var border = sprite.Border * sprite.Density;
            list.Append($"{sprite.Name} {place.Left} {place.Top} {place.Width} {place.Height}");
            list.Append($" {(int)border.X} {(int)border.Y} {(int)border.Z} {(int)border.W}\n");
        }
        using var picture = surface.Snapshot();
        if (size.Width * size.Height < LargeAtlas) output.Write($"builtin/Textures/Atlas/{name}@2x.png", picture);
        else output.Write($"builtin/Textures/Atlas/{name}@2x.webp", picture, quality: 92);
        output.Write($"builtin/Textures/Atlas/{name}.atlas", list.ToString());
    }

    /// <summary>Shelves, the tallest sprites first, in a sheet that comes out about square.</summary>
    static (SKSizeI Size, Dictionary<Drawing, SKRectI> Places) Pack(List<Drawing> sprites)
    {
        var cells = sprites.ToDictionary(sprite => sprite, sprite =>
            new SKSizeI((int)sprite.Size.Width * sprite.Density + 2 * Padding, (int)sprite.Size.Height * sprite.Density + 2 * Padding));
        var square = (int)(1.1 * Math.Sqrt(cells.Values.Sum(cell => (double)cell.Width * cell.Height)));
        var width = Math.Min(LargestSide, Math.Max(square, cells.Values.Max(cell => cell.Width)) / 16 * 16 + 16);
        var places = new Dictionary<Drawing, SKRectI>();
        int x = 0, top = 0, bottom = 0;
        foreach (var (sprite, cell) in cells.OrderByDescending(pair => pair.Value.Height))
        {
            if (x + cell.Width > width) (x, top) = (0, bottom);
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
    public override Phase Phase => Phase.Data;
}
