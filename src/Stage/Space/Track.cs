namespace Stage;

/// <summary>What one object does during an <see cref="Animator"/>'s clip. Each attribute is a row of <see cref="Keyframes"/>.</summary>
[TemplateData]
public sealed class Track
{
    /// <summary>The name of an object at any depth below the animator; without one, the animator's own.</summary>
    public string? Of;

    /// <summary>Seconds added to the times of all keys, for staggering alike tracks.</summary>
    public float Delay;

    /// <summary>The offset from where the template puts the object: "x,y" or "x,y,z".</summary>
    public Keyframes? Move;

    /// <summary>A factor on the template's scale: one number, or "x,y".</summary>
    public Keyframes? Scale;

    /// <summary>Degrees added to the template's turn on the screen.</summary>
    public Keyframes? Turn;

    /// <summary>Degrees about "x,y,z" added to the template's.</summary>
    public Keyframes? Angles;

    /// <summary>The rectangle's "width,height".</summary>
    public Keyframes? Size;

    /// <summary>The opacity of the object and all below it.</summary>
    public Keyframes? Alpha;

    /// <summary>The colour of its graphic or picture renderer.</summary>
    public Keyframes? Color;

    /// <summary>The share that its filled image shows.</summary>
    public Keyframes? Fill;

    /// <summary>1 switches the object on and 0 off. Emitters and animators begin anew when they are switched on.</summary>
    public Keyframes? Active;

    internal float End => Delay + new[] { Move, Scale, Turn, Angles, Size, Alpha, Color, Fill, Active }.Max(keys => keys?.End ?? 0);

    internal void Show(in Rest rest, float time)
    {
        var node = rest.Node;
        time -= Delay;
        if (Move?.At(time) is { } move)
        {
            node.AnchoredPosition = rest.Position.XY() + move.AsVector2();
            node.LocalPosition = node.LocalPosition with { Z = rest.Position.Z + move.Z };
        }
        if (Scale?.At(time) is { } scale) node.LocalScale = rest.Scale * new Vector3(scale.X, scale.Y, scale.Z != 0 ? scale.Z : 1);
        if (Turn != null || Angles != null)
            node.LocalAngles = rest.Angles + (Angles?.At(time).AsVector3() ?? default) + Vector3.UnitZ * (Turn?.At(time).X ?? 0);
        if (Size != null) node.Size = Size.At(time).AsVector2();
        if (Alpha != null) (node.Group ?? node.Add<CanvasGroup>()).Alpha = Alpha.At(time).X;
        if (Color != null && node.Graphic is { } graphic) graphic.Color = new(Color.At(time));
        if (Color != null && node.Get<PictureRenderer>() is { } picture) picture.Color = new(Color.At(time));
        if (Fill != null && node.Graphic is Image image) image.FillAmount = Fill.At(time).X;
        if (Active != null) node.SetActive(Active.Held(time).X != 0);
    }

    /// <summary>An object and where it stood before the clip.</summary>
    internal readonly record struct Rest(SceneObject Node, Vector3 Position, Vector3 Scale, Vector3 Angles);
}

/// <summary>A moment of a clip at which a method without parameters is called, on the nearest component at or above the animator.</summary>
[TemplateData]
public sealed class Cue
{
    public float At;
    public string Call = "";
}
