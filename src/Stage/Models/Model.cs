namespace Stage;

/// <summary>
/// A monster in space, moved by the <see cref="Animation"/> beside it. Its figure's sockets become child objects, such as
/// "bone_head". They follow the bones at every <see cref="Pose"/>, so call that before reading their place.
/// </summary>
public sealed class Model : Renderer
{
    // On the field a model that looks sideways is turned this many degrees towards the viewer, so that its face shows.
    const float Cheat = 35;

    public Figure Figure = null!;

    SceneObject[] sockets = [];
    Animation? animation;
    Matrix4x4 figureToLocal;

    /// <summary>Multiplies the model's colours; its alpha fades it.</summary>
    public Color Color { get; set; } = Color.White;

    public float Brightness { get; set; } = 1;

    /// <summary>Drawn as a statue: without colours, and lighter so that it still shows under a dark tint.</summary>
    public bool IsStone { get; set; }

    /// <summary>A glow that swells and ebbs; its alpha is its strength.</summary>
    public Color Pulse { get; set; } = Color.Clear;

    public float PulsesPerSecond { get; set; } = 2;

    public bool Outline { get; set; } = true;

    /// <summary>It fills the screen, and is painted less finely so that it costs no more than a crowd.</summary>
    public bool IsGiant { get; set; }

    public Mood Mood => animation?.Mood ?? Mood.Calm;

    internal Rig Rig => field ??= new(Figure);

    internal Matrix4x4 FigureToWorld => figureToLocal * Node.LocalToWorld;

    protected override void Created()
    {
        animation = Node.Get<Animation>();
        sockets = Array.ConvertAll(Figure.Sockets, socket => new SceneObject(socket.Name, Node)
        {
            LocalPosition = socket.Point * new Vector3(-1, 1, 1) * Figure.Scale,
        });
    }

    /// <summary>Brings the bones and the sockets to the present moment of the animation.</summary>
    public void Pose()
    {
        Rig.Rest();
        animation?.Bend(Rig);
        Rig.Solve();

        // Figures have +x on their left, the world on its right.
        float turn = Node.GetInParents<Canvas>() is null ? Cheat * Node.Forward.X : 0;
        figureToLocal = Matrix4x4.CreateScale(-Figure.Scale, Figure.Scale, Figure.Scale) * Matrix4x4.CreateRotationY(turn * Geometry.ToRadians);
        for (int i = 0; i < sockets.Length; i++) sockets[i].LocalPosition = Vector3.Transform(Rig.Follow(Figure.Sockets[i]), figureToLocal);
    }
}
