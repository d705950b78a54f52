/*
 * Writes the game's drawings onto one picture, in rows. The two commands differ only in which
 * drawings belong and how large they may get; Sheet turns them into options, filters the
 * sketchbook by pattern and passes the rest to Write. Write first lays out all boxes, since the
 * height of the surface follows from them, and then draws each image into the box of the same
 * index.
 */
using System.CommandLine;
using System.Text.RegularExpressions;
using Pembra.Content;
using SkiaSharp;

namespace Pembra.Bench;

/// <summary>Sprites or pictures side by side, each above its name.</summary>
static class ContactSheets
{
    const int Width = 1900, Gap = 14, Caption = 22;

    [Tool]
    static Command Sprites() => Sheet("sprites", "the sprites of all atlases", 1.25f, 150, drawing => drawing.Atlas != null);

    [Tool]
    static Command Scenery() => Sheet("scenery", "all backgrounds and other single pictures", 0.8f, 400, drawing => drawing.Asset != null);

    static Command Sheet(string name, string what, float zoom, float height, Func<Drawing, bool> belongs)
    {
        var png = new Option<FileInfo>("--png") { Description = "The file to write.", Required = true };
        var only = new Option<string>("--only") { Description = "A pattern for names, atlases or source files." };
        var scale = new Option<float>("--zoom") { Description = "Makes everything larger.", DefaultValueFactory = _ => 1 }.Within(0.1, 8);
        var command = new Command(name, $"Writes a contact sheet of {what}.") { png, only, scale };
        command.SetAction(given =>
        {
            // Without --only the pattern is empty and matches every drawing.
            var pattern = new Regex(given.GetValue(only) ?? "");
            // Name, atlas and source file are joined to one text, so a pattern may match any of
            // them.
            var drawings = Sketchbook.Of(BakeConsole.ProjectShop()).Drawings.Where(belongs)
                .Where(drawing => pattern.IsMatch($"{drawing.Name} {drawing.Atlas} {Path.GetFileName(drawing.Place.File)}"))
                .ToList();
            if (drawings.Count == 0) throw new FormatException($"No name, atlas or file matches \"{pattern}\".");
            Write(drawings, zoom * given.GetValue(scale), height * given.GetValue(scale), given.GetRequiredValue(png).FullName);
            Console.WriteLine($"{drawings.Count} drawings.");
        });
        return command;
    }

    static void Write(List<Drawing> drawings, float zoom, float tallest, string file)
    {
        using var typeface = SKTypeface.FromFile(FontBaker.FileOf("Rounded"));
        using var font = new SKFont(typeface, 12);
        var boxes = new List<SKRect>();
        float x = Gap, top = Gap, bottom = Gap;
        foreach (var drawing in drawings)
        {
            // The strictest of three limits wins: zoom, height, and a width of one and a half
            // heights. With zoom 1.25 and height 150, a drawing of 100 by 200 gets 0.75 and
            // becomes 75 by 150.
            var scale = MathF.Min(zoom, MathF.Min(tallest / drawing.Size.Height, tallest * 1.5f / drawing.Size.Width));
            // A long name can be wider than its picture, and would run into the next one.
            var room = MathF.Max(drawing.Size.Width * scale, font.MeasureText(Path.GetFileName(drawing.Name)));
            if (x + room > Width)
            {
                x = Gap;
                top = bottom + Gap;
            }
            boxes.Add(SKRect.Create(x, top, drawing.Size.Width * scale, drawing.Size.Height * scale));
            // The lowest edge so far, caption included. A first row with a picture 150 high ends
            // at 14 + 150 + 22 = 186, and the next starts at 200.
            bottom = MathF.Max(bottom, boxes[^1].Bottom + Caption);
            x += room + Gap;
        }

        using var surface = SKSurface.Create(new SKImageInfo(Width, (int)bottom + Gap));
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.Clear(SKColor.Parse("#6F86A6"));
        // Pictures are made in parallel but come back in the order of the list, which the index
        // into boxes relies on.
        foreach (var (index, image) in drawings.AsParallel().AsOrdered().Select(Picture).Index())
        {
            var box = boxes[index];
            // Each image is released as soon as it is drawn.
            using (image) surface.Canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            surface.Canvas.DrawText(Path.GetFileName(drawings[index].Name), box.Left, box.Bottom + 15, SKTextAlign.Left, font, white);
        }
        Strip.Save(surface, file);
    }

    /// <summary>
    /// A drawing without an asset is rendered afresh; the others are read from the baked folder,
    /// whatever their extension, so they must have been baked before or the index fails.
    /// </summary>
    static SKImage Picture(Drawing drawing) => drawing.Asset is null
        ? drawing.Render()
        : SKImage.FromEncodedData(Directory.GetFiles(Folders.Baked, PictureBaker.FileOf(drawing) + ".*")[0]);
}
