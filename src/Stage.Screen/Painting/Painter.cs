using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Paints the world as it stands: the camera's scene, and the canvases from back to front. It changes nothing in it.</summary>
public sealed partial class Painter : IDisposable
{
    /// <summary>What shows where nothing is drawn, and in the bars of a resized window.</summary>
    internal static readonly Color Ground = Color.Bytes(0x16, 0x10, 0x2C);

    /// <summary>A renderer waiting for its turn. Of two that are equal in all else, the one that came to life first is drawn first.</summary>
    readonly record struct Turn(int Order, float Distance, int Age, Renderer Renderer, float Alpha) : IComparable<Turn>
    {
        public int CompareTo(Turn other) => (Order, -Distance, Age).CompareTo((other.Order, -other.Distance, other.Age));
    }

    readonly TextureShelf textures;
    readonly ImagePainter images;
    readonly PicturePainter pictures;
    readonly List<Turn> inScene = [], amongCanvases = [];
    TextPainter? texts;
    ModelPainter? models;
    Camera? camera;
    View sceneView, canvasView;
    SKSizeI pixels = new(Display.Width, Display.Height);

    public Batch Batch { get; }

    /// <summary>Frames have been coming late, so speed counts for more than finish.</summary>
    public bool IsHurried { get; set; }

    public Painter(GL gl)
    {
        Batch = new(gl);
        textures = new(Batch);
        images = new(Batch, textures);
        pictures = new(Batch, textures);
    }

    /// <summary>Decodes textures in the background and keeps them for good, so that no frame waits for them.</summary>
    public void Preload(List<Texture> ahead) => ahead.ForEach(textures.Keep);

    /// <summary>Paints a template once where nobody sees it, which has the driver compile what such things need.</summary>
    public void Rehearse(Template template, Window window)
    {
        var root = template.Instantiate();
        World.Layout();
        Paint(window); // the frame that is shown paints over it
        root.DestroyNow();
    }

    public void Dispose()
    {
        texts?.Dispose();
        models?.Dispose();
        grey?.Dispose();
        colorless?.Dispose();
        aside?.Dispose();
        textures.Dispose();
        Batch.Dispose();
    }

    /// <summary>What a frame needs once, however often its layers are painted.</summary>
    void Prepare(SKSizeI size, bool live)
    {
        (pixels, Batch.DrawCalls) = (size, 0);
        camera = Camera.Exists && Camera.Main.IsLive ? Camera.Main : null;
        canvasView = new(Matrix4x4.Identity, Display.Size);
        sceneView = canvasView with { ToCanvas = camera?.ToCanvas ?? Matrix4x4.Identity };
        float density = size.Width / Display.Size.X;
        textures.NextFrame(density, live);
        models?.NextFrame(IsHurried);
        GatherRenderers(camera?.LayerMask ?? 0, density);
        models?.PaintSheet();
    }

    /// <summary>On the window, or else on the target.</summary>
    void PaintWorld(Window? window, Target? target)
    {
        do
        {
            Batch.IsMuted = false;
            if (window != null) Batch.Begin(window, Display.Size.X, Display.Size.Y);
            else Batch.Begin(target!, Display.Size.X, Display.Size.Y);
            PaintLayers();
        }
        while (textures.FetchMissed());
    }

    void PaintLayers()
    {
        Clear(camera is { AboveCanvas: false } ? camera.ClearColor : Ground);
        if (camera is { AboveCanvas: false }) PaintScene();
        PaintCanvases();
        if (camera is { AboveCanvas: true }) PaintScene();
        Batch.Flush();
    }

    void Clear(Color color) => Batch.Clear((SKColor)new SKColorF(color.R, color.G, color.B));

    void GatherRenderers(int layers, float density)
    {
        inScene.Clear();
        amongCanvases.Clear();
        for (int age = 0; age < Renderer.Live.Count; age++)
        {
            var renderer = Renderer.Live[age];
            var turn = new Turn(renderer.Order, 0, age, renderer, AlphaOf(renderer.Node));
            if (IsOnCanvas(renderer.Node))
            {
                if (LeavesItsPlace(renderer)) amongCanvases.Add(turn);
                Seat(turn, canvasView, density);
            }
            else if ((layers >> renderer.Node.Layer & 1) != 0)
            {
                inScene.Add(turn with { Distance = Vector3.Transform(renderer.Node.Position, sceneView.ToCanvas).Z });
                Seat(turn, sceneView, density);
            }
        }
        inScene.Sort();
        amongCanvases.Sort();
    }

    void Seat(in Turn turn, in View view, float density)
    {
        if (turn is not { Renderer: Model { Color.A: > 0 } model, Alpha: > 0 }) return;
        try
        {
            (models ??= new(Batch)).Seat(model, view, density);
        }
        catch (Exception error)
        {
            GiveUp(model, error);
        }
    }

    void PaintScene()
    {
        foreach (var turn in inScene) Draw(turn.Renderer, sceneView, turn.Alpha);
    }

    void PaintCanvases()
    {
        int next = 0;
        for (int i = 0; i <= Canvas.All.Count; i++)
        {
            var canvas = i < Canvas.All.Count ? Canvas.All[i] : null;
            for (; next < amongCanvases.Count && (canvas is null || amongCanvases[next].Order < canvas.Order); next++)
                Draw(amongCanvases[next].Renderer, canvasView, amongCanvases[next].Alpha);
            if (canvas != null) PaintTree(canvas.Node, AlphaOf(canvas.Node.Parent));
        }
    }

    void Draw(Renderer renderer, in View view, float alpha)
    {
        if (alpha <= 0) return;
        Batch.Use(null);
        try
        {
            if (renderer is PictureRenderer picture) pictures.Draw(picture, view, alpha);
            else if (renderer is Model model) models?.Draw(model, alpha);
        }
        catch (Exception error)
        {
            GiveUp(renderer, error);
        }
    }

    // Switched off, it fails only once and the rest of the screen goes on.
    static void GiveUp(Component component, Exception error)
    {
        Log.Error($"Drawing {component} failed", error);
        component.IsEnabled = false;
    }

    static bool LeavesItsPlace(Renderer renderer) => renderer is PictureRenderer { Order: not 0 };

    static bool IsOnCanvas(SceneObject? node) => node != null && (node.Canvas != null || IsOnCanvas(node.Parent));

    static float AlphaOf(SceneObject? node) => node is null ? 1 : OwnAlpha(node) * AlphaOf(node.Parent);

    static float OwnAlpha(SceneObject node) => node.Group is { IsLive: true } group ? group.Alpha : 1;
}
