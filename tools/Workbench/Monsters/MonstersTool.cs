/*
 * Defines the command that draws monster pictures into one PNG. The command hands its options to
 * Pictures, which picks and reads the files, and the result to Write, which lays them out in a
 * grid and saves it. Ids do two things at once: they narrow the choice of monsters and widen it to
 * further files of each.
 */
using System.CommandLine;
using Pembra.Content;
using SkiaSharp;

namespace Pembra.Bench;

/// <summary>The contact sheet of the monsters' baked pictures.</summary>
static class MonstersTool
{
    const int Width = 1920, Gap = 6, Caption = 20;

    [Tool]
    static Command Monsters()
    {
        var png = new Option<string>("--png") { Description = "Where the sheet is written.", Required = true };
        var style = new Option<string>("--style") { Description = "Which of their pictures.", DefaultValueFactory = _ => "SD" };
        style.AcceptOnlyFromAmong("SD", "HD", "Icons", "Android", "Team", "Drama", "Shadow");
        var columns = new Option<int>("--columns") { Description = "Pictures in a row.", DefaultValueFactory = _ => 12 }.Within(1, 40);
        var ids = new Argument<int[]>("ids") { Description = "Only these monsters, with all their expressions." };
        var command = new Command("monsters", "Writes a contact sheet of all monsters.") { png, style, columns, ids };
        command.SetAction(given => Write(given.GetValue(png)!, Pictures(given.GetValue(style)!, given.GetValue(ids)!), given.GetValue(columns)));
        return command;
    }

    /// <summary>
    /// Without ids a file must match the monster's path exactly, which gives one picture each. With
    /// ids any file that begins with that path is taken too, and the rest of its path ends up in
    /// the caption. Order follows the recipes, then the paths.
    /// </summary>
    static List<(string Caption, Texture Picture)> Pictures(string style, int[] ids)
    {
        var book = new RecipeBook(BakeConsole.ProjectShop());
        return
        [
            .. from recipe in book.Monsters
               where ids.Length == 0 || ids.Contains(recipe.Id)
               let path = $"Cards/{style}/{new MonsterKind(recipe.Id).AssetId}"
               from file in Assets.BuiltIn.Files.OrderBy(file => file.Path)
               where file.Path == path || ids.Length > 0 && file.Path.StartsWith(path)
               select ($"{recipe.Id} {recipe.Handle}{file.Path[path.Length..]}", Texture.Read(file)!),
        ];
    }

    static void Write(string file, List<(string Caption, Texture Picture)> pictures, int columns)
    {
        // Must come first, as the cell's shape is taken from the first picture.
        if (pictures.Count == 0) throw new FormatException("No such monster is baked.");

        // Twelve columns give a step of (1920 - 6) / 12 = 159.5 and a width of 153.5. All pictures
        // are drawn in the proportions of the first.
        float step = (Width - Gap) / (float)columns, width = step - Gap, height = width * pictures[0].Picture.Height / pictures[0].Picture.Width;
        // Rounds up: 25 pictures in 12 columns need 36 / 12 = 3 rows.
        int rows = (pictures.Count + columns - 1) / columns;
        using var sheet = SKSurface.Create(new SKImageInfo(Width, (int)(rows * (height + Caption)) + Gap));
        using var typeface = SKTypeface.FromFile(FontBaker.FileOf("Rounded"));
        using var font = new SKFont(typeface, 13);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        sheet.Canvas.Clear(new SKColor(0x41, 0x34, 0x7C));
        foreach (var (index, (caption, picture)) in pictures.Index())
        {
            // The division is between whole numbers: with 12 columns, index 13 lands in column 1
            // of row 1.
            var place = SKRect.Create(Gap + index % columns * step, Gap + index / columns * (height + Caption), width, height);
            using var pixels = picture.Decode();
            using var image = SKImage.FromBitmap(pixels);
            sheet.Canvas.DrawImage(image, place, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            // The text's baseline lies 14 pixels below the picture, within the 20 kept for the
            // caption.
            sheet.Canvas.DrawText(caption, place.MidX, place.Bottom + 14, SKTextAlign.Center, font, white);
        }
        Strip.Save(sheet, file);
    }
}
