namespace Pembra.Content;

/// <summary>Paints the drawings that are files of their own: scenery, items, logos.</summary>
public sealed class PictureBaker : Baker
{
    public override Phase Phase => Phase.Art;

    /// <summary>Where a picture is baked to, without the ending.</summary>
    public static string FileOf(Drawing picture) => $"builtin/{picture.Asset}{(picture.Density == 2 ? "@2x" : "")}";

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        from picture in Sketchbook.Of(shop).Drawings
        where picture.Asset != null
        select new Job(picture.Name, output => Bake(picture, output))
        {
            Recipe = picture.Recipe,
            Files = [shop.Source("package-lock.json")],
            Slow = picture.Size.Height > 1000,
        };

    static void Bake(Drawing picture, Output output)
    {
        using var image = picture.Render();
        output.WritePicture(FileOf(picture), image, quality: 92);
    }
}
