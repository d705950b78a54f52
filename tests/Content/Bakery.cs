using Pembra.Content;

namespace Pembra.Tests;

/// <summary>A content folder of its own, with its own cache, for tests of the content builder.</summary>
sealed class Bakery : TempFolder
{
    public IReadOnlyList<string> Problems { get; private set; } = [];

    public void Write(string source, string text)
    {
        var file = PathOf("content/" + source);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    public Bake Run(Baker baker, string into = "baked") => Run([baker], into);

    public Bake Run(Baker[] bakers, string into = "baked")
    {
        var shop = new Workshop(PathOf("content"), PathOf(into));
        var bake = new Bake(shop, new Cache(PathOf("cache")));
        bake.Run(bakers);
        Problems = shop.Problems.Lines;
        return bake;
    }
}
