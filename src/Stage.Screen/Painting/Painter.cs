using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Paints the world as it stands: the camera's scene, and the canvases from back to front. It changes nothing in it.</summary>
public sealed class Painter : IDisposable
{
    const string Lightness = "color = texture(picture, uv) * ink; float light = dot(color.rgb, vec3(0.3, 0.59, 0.11));";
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
    Shader? grey, colorless;
    Target? aside;
    bool hadShape;

    public Batch Batch { get; }

    /// <summary>Speed counts for more than finish.</summary>
    public bool IsHurried { get; set; }

    // Its darker tones lean to violet, as the ink does: a neutral grey looks dirty among the colours.
    Shader Grey => grey ??= Batch.NewShader(Lightness + "color.rgb = light + vec3(0.03, -0.08, 0.3) * min(light, color.a - light);");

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
        // The driver keeps megabytes ready for the next shader, and hardly any is still to come.
        if (Batch.GL.IsExtensionPresent("GL_ARB_ES2_compatibility")) Batch.GL.ReleaseShaderCompiler();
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

    // The window has no stencil, for drawing in software would lose its short cut. So a frame with a shaped mask is painted aside and
    // then copied, as is one between bars. A picture that is to lose colour gets a grey copy laid over it.
    public void Paint(Window window)
    {
        var port = window.Port(Display.Size);
        bool hasBars = (port.Width, port.Height) != window.Size;
        Prepare(port.Size, live: true);
        if (!hasBars && !hadShape && Display.Greyness <= 0)
        {
            aside?.Dispose();
            aside = null;
            PaintWorld(window, null);
            if (!Batch.HasMetShape) return;
        }
        PaintAside();
        hadShape = Batch.HasMetShape;
        Batch.Begin(window, Display.Size.X, Display.Size.Y);
        if (hasBars) Clear(Ground);
        CopyAside();
    }

    public void Paint(Target target)
    {
        Prepare(new(target.Width, target.Height), live: false);
        if (Display.Greyness <= 0)
        {
            PaintWorld(null, target);
            return;
        }
        PaintAside();
        Batch.Begin(target, Display.Size.X, Display.Size.Y);
        CopyAside();
    }

    /// <summary>What a frame needs once, however often its layers are painted.</summary>
    void Prepare(SKSizeI size, bool live)
    {
        pixels = size;
        Batch.DrawCalls = 0;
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

    void PaintTree(SceneObject node, float alpha)
    {
        alpha *= OwnAlpha(node);
        if (alpha <= 0) return;

        var mask = node.Mask is { IsLive: true } live ? live : null;
        if (node.Graphic is { IsLive: true } graphic && mask?.ShowsGraphic != false) PaintGraphic(graphic, alpha);
        Model? model = null;
        if (node.ComponentList.Count > (node.Graphic is null ? 0 : 1))
            foreach (var component in node.ComponentList)
                if (component is Model { IsLive: true } standing) model = standing;
                else if (component is Renderer { IsLive: true } renderer && !LeavesItsPlace(renderer)) Draw(renderer, canvasView, alpha);

        if (mask is null) PaintChildren(node, alpha);
        else if (node.ChildList.Count > 0) PaintMasked(mask, alpha);
        if (model != null) Draw(model, canvasView, alpha); // after its children, so that it stands on its shadow
    }

    void PaintChildren(SceneObject node, float alpha)
    {
        foreach (var child in node.ChildList)
            if (child is { IsActive: true, Canvas: not { IsLive: true } }) PaintTree(child, alpha);
    }

    void PaintMasked(Mask mask, float alpha)
    {
        var box = Box(mask.Node);
        var bounds = Bounds(box, mask.Node.Size);
        if (!bounds.IntersectsWith(Batch.Clip)) return;

        bool needsShape = mask.Shaped || box.M12 != 0 || box.M21 != 0;
        Batch.PushClip(bounds);
        if (needsShape) PaintShape(mask, box, opens: true);
        PaintChildren(mask.Node, alpha);
        if (needsShape) PaintShape(mask, box, opens: false);
        Batch.PopClip();
    }

    void PaintShape(Mask mask, in Matrix3x2 box, bool opens)
    {
        Batch.BeginShape(opens);
        if (mask.Shaped && mask.Node.Graphic is Image { Sprite: not null } image) images.Draw(image, box, 1);
        else Batch.Draw(Batch.White, SKRect.Create(1, 1), Matrix3x2.CreateScale(mask.Node.Size) * box);
        Batch.EndShape();
    }

    void PaintGraphic(Graphic graphic, float alpha)
    {
        try
        {
            if (graphic is Image { Sprite: not null } image && (image.Alpha > 0 || image.BottomColor != null))
            {
                var box = Box(image.Node);
                if (!Bounds(box, image.Node.Size).IntersectsWith(Batch.Clip)) return;
                Batch.Use(image.Grey ? Grey : null);
                images.Draw(image, box, alpha);
            }
            else if (graphic is Text { text.Length: > 0, Alpha: > 0 } text)
            {
                Batch.Use(text.Grey ? Grey : null);
                (texts ??= new(Batch)).Draw(text, ToSurface(text.Node), alpha);
            }
        }
        catch (Exception error)
        {
            GiveUp(graphic, error);
        }
    }

    Matrix3x2 ToSurface(SceneObject node)
    {
        ref readonly var m = ref node.LocalToWorld;
        return new(m.M11, -m.M12, m.M21, -m.M22, canvasView.Size.X / 2 + m.M41, canvasView.Size.Y / 2 - m.M42);
    }

    /// <summary>Carries lengths from the rectangle's top left corner, y down, to the surface.</summary>
    Matrix3x2 Box(SceneObject node) =>
        new Matrix3x2(1, 0, 0, -1, -node.Width * node.Pivot.X, node.Height * (1 - node.Pivot.Y)) * ToSurface(node);

    static SKRect Bounds(in Matrix3x2 box, Vector2 size)
    {
        Vector2 right = new Vector2(box.M11, box.M12) * size.X, down = new Vector2(box.M21, box.M22) * size.Y;
        Vector2 middle = box.Translation + (right + down) / 2, reach = (Vector2.Abs(right) + Vector2.Abs(down)) / 2;
        return new(middle.X - reach.X, middle.Y - reach.Y, middle.X + reach.X, middle.Y + reach.Y);
    }

    void PaintAside()
    {
        if (aside?.Width != pixels.Width || aside.Height != pixels.Height)
        {
            aside?.Dispose();
            aside = new(Batch.GL, pixels.Width, pixels.Height) { IsUpsideDown = true };
        }
        PaintWorld(null, aside);
    }

    void CopyAside()
    {
        Batch.Copy(aside!);
        if (Display.Greyness <= 0) return;
        Batch.Use(colorless ??= Batch.NewShader(Lightness + "color.rgb = vec3(light);"));
        Batch.Draw(aside!, new SKRect(0, Display.Size.Y, Display.Size.X, 0), Ink.Of(Color.White, Display.Greyness));
        Batch.Flush();
    }
}
