namespace Stage;

public enum ImageKind
{
    /// <summary>Stretched over the rectangle; a sprite with a border keeps its corners.</summary>
    Simple,
    Sliced,
    Filled,
    Tiled,
}

public enum ImageFit { Stretch, Contain, Cover }

/// <summary>Where a filled image begins. The radial ones begin at the top.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A sprite on the canvas. Without a sprite it draws nothing, but still takes touches.</summary>
public class Image : Graphic
{
    public Image() => TakesHits = true;

    public Sprite? Sprite { get; set; }
    public ImageKind Kind { get; set; }
    public ImageFit Fit { get; set; }
    public FillFrom FillFrom { get; set; }

    /// <summary>The share that a filled image shows. A sprite with a border keeps its round ends.</summary>
    public float FillAmount { get; set => field = value > 0 ? Math.Min(value, 1) : 0; } = 1;

    /// <summary>With it the tint runs from <see cref="Graphic.Color"/> at the top to this at the bottom.</summary>
    public Color? BottomColor { get; set; }

    /// <summary>Draws the corners of a sliced sprite larger or smaller.</summary>
    public float BorderScale { get; set; } = 1;

    public void SetNativeSize()
    {
        if (Sprite != null) Node.Size = Sprite.Size;
    }
}

/// <summary>A rectangle of plain colour.</summary>
public class Box : Image
{
    public Box() => Sprite = Sprite.White;
}
