namespace Pembra.Content;

/// <summary>Paints the drawings that are files of their own: scenery, items, logos.</summary>
public class PictureBaker : Baker
{
    const string LooseFolder = "adhoc/";

    public override Phase Phase => Phase.Art;

    /// <summary>Where a picture is baked to, without the ending.</summary>
    public static string FileOf(Drawing picture) => IsLoose(picture)
        ? $"served/{picture.Asset}"
        : $"{(picture.Bundle is { } key ? Output.InBundle(key) : "builtin/")}{picture.Asset}{(picture.Density == 2 ? "@2x" : "")}";

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        from picture in Sketchbook.Of(shop).Drawings
        where picture.Asset != null && picture.Portraits.Any() == (Phase != Phase.Art)
        select new Job(picture.Name, output => Bake(picture, output))
        {
            Recipe = picture.Recipe,
            Files = [shop.Source("package-lock.json"), .. picture.Portraits.Select(portrait => portrait.File).Distinct()],
            Slow = picture.Size.Height > 1000,
        };

    static bool IsLoose(Drawing picture) => picture.Asset!.StartsWith(LooseFolder);

    static void Bake(Drawing picture, Output output)
    {
        using var image = picture.Render();
        if (IsLoose(picture)) output.Write(FileOf(picture) + ".png", image);
        else output.WritePicture(FileOf(picture), image, quality: 92);
    }
}

/// <summary>Paints those that show a monster, once the monsters are baked.</summary>
public sealed class PosterBaker : PictureBaker
{
    public override Phase Phase => Phase.Data;
}
