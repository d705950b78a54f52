namespace Stage;

/// <summary>A renderer of flat pictures.</summary>
public abstract class PictureRenderer : Renderer
{
    /// <summary>Without one, a soft white dot is drawn.</summary>
    public Sprite? Sprite;

    /// <summary>Makes a flip book of this many sprites, numbered on from <see cref="Sprite"/>: "spark-0", "spark-1" and so on.</summary>
    public int Frames = 1;

    public Color Color = Color.White;

    /// <summary>From 0, covering what lies behind, to 1, only adding light to it.</summary>
    public float Glow;

    Sprite?[] book = [];

    /// <summary>A page of the flip book, which begins again after its last.</summary>
    public Sprite? Page(int number)
    {
        if (Frames <= 1 || Sprite is null) return Sprite;
        if (book.Length != Frames || book[0] != Sprite) OpenBook(Sprite);
        return book[number % Frames];
    }

    void OpenBook(Sprite first)
    {
        string stem = first.Name.TrimEnd("0123456789".ToCharArray());
        int.TryParse(first.Name[stem.Length..], out int start);
        book = [first, .. Enumerable.Range(start + 1, Frames - 1).Select(number => Sprite.Find(stem + number) ?? first)];
    }
}

/// <summary>How a flat picture is held.</summary>
public enum Facing
{
    /// <summary>Always flat to the viewer, whatever its object's turn about x and y.</summary>
    Camera,

    /// <summary>In its object's x-y plane, like a wall.</summary>
    Upright,

    /// <summary>In its object's x-z plane, like a shadow or a magic circle.</summary>
    Lying,
}
