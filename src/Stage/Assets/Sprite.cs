namespace Stage;

/// <summary>A piece of a texture.</summary>
/// <param name="frame">In pixels, y from the top.</param>
/// <param name="border">The nine-slice border in pixels: left, top, right, bottom.</param>
/// <param name="hasClearRim">Nothing of it touches its edges, as far as is known.</param>
public sealed class Sprite(string name, Texture texture, Rect frame, Vector4 border = default, bool hasClearRim = false) : IAsset<Sprite>
{
    public Sprite(Texture texture) : this(texture.Name, texture, new Rect(0, 0, texture.Width, texture.Height)) { }

    public static Sprite White { get; } = new(Texture.White);

    public string Name => name;
    public Texture Texture => texture;
    public Rect Frame => frame;
    public Vector4 Border => border;
    public bool HasClearRim => hasClearRim;

    /// <summary>Its own size in canvas units.</summary>
    public Vector2 Size => frame.Size / texture.Density;

    public static Sprite? Read(AssetFile file) => file.Source.Load<Texture>(file.Path) is { } whole ? new Sprite(whole) : null;

    /// <summary>A sprite of any atlas by its name, or a whole picture by its path.</summary>
    public static Sprite? Find(string name) => name.Contains('/') ? Assets.Load<Sprite>(name) : Atlas.AllSprites.GetValueOrDefault(name);

    public override string ToString() => name;
}
