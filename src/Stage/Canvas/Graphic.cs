namespace Stage;

/// <summary>Something that the canvas draws in its object's rectangle. An object has at most one.</summary>
public abstract class Graphic : Component
{
    public Color Color { get; set; } = Color.White;

    public float Alpha { get => Color.A; set => Color = Color with { A = value }; }

    /// <summary>Whether it catches touches, however transparent it is.</summary>
    public bool TakesHits { get; set; }

    /// <summary>Drawn without its colours.</summary>
    public bool Grey { get; set; }

    /// <summary>Adds its light to what is behind it instead of covering that.</summary>
    public bool Glow { get; set; }
}

/// <summary>Catches touches and draws nothing.</summary>
public class HitArea : Graphic
{
    public HitArea() => TakesHits = true;
}
