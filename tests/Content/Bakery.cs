using Pembra.Content;

namespace Pembra.Tests;

/// <summary>A content folder of its own, with its own cache, for tests of the content builder.</summary>
sealed class Bakery : IDisposable
{
    readonly string root = Directory.CreateTempSubdirectory("pembra-bake").FullName;

    public IReadOnlyList<string> Problems { get; private set; } = [];

    public string PathOf(string path) => Path.Join(root, path);

    public void Write(string source, string text)
    {
        var file = PathOf("content/" + source);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    public Bake Run(Baker baker, string into = "baked")
    {
        var shop = new Workshop(PathOf("content"), PathOf(into));
        var bake = new Bake(shop, new Cache(PathOf("cache")));
        bake.Run([baker]);
        Problems = shop.Problems.Lines;
        return bake;
    }

    public void Dispose() => Directory.Delete(root, recursive: true);
}
