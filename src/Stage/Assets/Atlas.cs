using System.Globalization;

namespace Stage;

/// <summary>
/// Many sprites on one texture. Its file has a line a sprite: name, frame and border in pixels, and 1 for a clear rim.
/// A large sprite is a picture of its own in the atlas's folder, so that it takes memory only while it is shown.
/// </summary>
public sealed class Atlas : IAsset<Atlas>
{
    public const string Folder = "Textures/Atlas/";
    const string Extension = ".atlas";
    static Dictionary<string, Sprite>? allSprites;

    Atlas(List<Sprite> sprites) => Sprites = sprites;

    public IReadOnlyList<Sprite> Sprites { get; }

    /// <summary>The sprites of all built-in atlases; no two share a name.</summary>
    public static IReadOnlyDictionary<string, Sprite> AllSprites => allSprites ??= Index();

    public static Atlas? Read(AssetFile file)
    {
        if (file.Extension != Extension) return null;
        var sprites = new List<Sprite>();
        foreach (string line in file.ReadText().Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            string[] words = line.Split(' ');
            float At(int i) => float.Parse(words[i], CultureInfo.InvariantCulture);
            if ((file.Source.Load<Texture>($"{file.Path}/{words[0]}") ?? file.Source.Load<Texture>(file.Path)) is not { } texture) return null;
            var frame = new Rect(At(1), At(2), At(3), At(4));
            var border = new Vector4(At(5), At(6), At(7), At(8));
            sprites.Add(new Sprite(words[0], texture, frame, border, hasClearRim: At(9) == 1));
        }
        return new Atlas(sprites);
    }

    internal static void Forget() => allSprites = null;

    static Dictionary<string, Sprite> Index()
    {
        var index = new Dictionary<string, Sprite> { [Sprite.White.Name] = Sprite.White };
        foreach (var file in Assets.BuiltIn.Files)
            if (file.Extension == Extension && Assets.Load<Atlas>(file.Path) is { } atlas)
                foreach (var sprite in atlas.Sprites) index[sprite.Name] = sprite;
        return index;
    }
}
