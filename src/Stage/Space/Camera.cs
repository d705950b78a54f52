namespace Stage;

/// <summary>Looks along its object's forward axis, without perspective, at the renderers that lie below no canvas.</summary>
/// <example><code>&lt;Camera name="Main Camera" at="0,8.3,-12.8" angles="20,0,0" HalfHeight="6.5" /&gt;</code></example>
public class Camera : Component
{
    static readonly List<Camera> All = [];

    /// <summary>The newest camera, switched on or not. Only it draws.</summary>
    public static Camera Main => All.Count > 0 ? All[^1] : null!;

    public static bool Exists => All.Count > 0;

    /// <summary>World units from the middle of the screen to its top.</summary>
    public float HalfHeight { get; set; } = 6.5f;

    /// <summary>What the screen is filled with before a scene below the canvas is drawn.</summary>
    public Color ClearColor { get; set; } = Color.Black;

    /// <summary>Draws the scene over the canvas instead of below it.</summary>
    public bool AboveCanvas { get; set; }

    /// <summary>A bit for each layer that it shows.</summary>
    public int LayerMask { get; set; } = ~0;

    public float HalfWidth => HalfHeight * Display.Size.X / Display.Size.Y;

    /// <summary>Carries the world to canvas units from the middle of the screen; z becomes the distance in the same units.</summary>
    public Matrix4x4 ToCanvas => Matrix4x4.CreateTranslation(-Node.Position)
        * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Node.Rotation))
        * Matrix4x4.CreateScale(Display.Size.Y / 2 / HalfHeight);

    protected override void Created() => All.Add(this);

    protected override void Destroyed() => All.Remove(this);

    /// <summary>Where a point of the world is seen, in canvas units from the middle of the screen.</summary>
    public Vector2 WorldToCanvas(Vector3 point) => Vector3.Transform(point, ToCanvas).XY();
}
