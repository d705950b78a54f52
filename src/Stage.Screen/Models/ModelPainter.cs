using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>
/// Draws models with toon light and an ink line. Before each frame all of them are painted side by side on a sheet, twice as
/// fine as the screen; the frame shows them as plain pictures. So their edges are smooth, and the frame needs no depth.
/// </summary>
sealed class ModelPainter(Batch batch) : IDisposable
{
    const float FineFrom = 115; // design pixels to a unit of the figure
    const float Margin = 3;     // room for the ink line
    const int SheetWidth = 2048, SheetStep = 64;
    const int Crowd = 6;        // more than can win together: a victory pose has the finest edges
    const float GiantFineness = 1.05f;
    const double KeptFor = 8; // seconds

    /// <param name="First">Where its corners begin among the bent ones: the skin's, then the face's.</param>
    /// <param name="Area">What it covers of the surface.</param>
    /// <param name="Cell">Its pixels on the sheet.</param>
    readonly record struct Sitter(Model Model, FigureMeshes Meshes, float Scale, int First, SKRect Area, SKRectI Cell);

    readonly GL gl = batch.GL;
    readonly Shader linedSkin = new(batch.GL, ToonShaders.Vertex, ToonShaders.Skin);
    readonly Shader bareSkin = new(batch.GL, ToonShaders.Vertex, ToonShaders.BareSkin);
    readonly Shader face = new(batch.GL, ToonShaders.Vertex, ToonShaders.Face);
    readonly Shader outline = new(batch.GL, ToonShaders.OutlineVertex, ToonShaders.Outline);
    readonly Dictionary<(Figure, bool Fine), FigureMeshes> uploaded = [];
    readonly List<Sitter> sitters = [];
    BentCorner[] bent = [];
    int bentCount, fineness = 2;
    SKRectI row, taken; // the sheet's last row, and all of its rows
    Target? sheet;

    /// <param name="isHurried">A crowd then does without smooth edges, which saves a third of the work.</param>
    public void NextFrame(bool isHurried)
    {
        int wanted = isHurried && sitters.Count >= Crowd ? 1 : 2;
        if (wanted != fineness)
        {
            sheet?.Dispose();
            sheet = null;
            fineness = wanted;
        }
        if (sitters.Count == 0) ForgetOldMeshes();
        sitters.Clear();
        bentCount = 0;
        row = default;
        taken = default;
    }

    /// <summary>Poses a model and gives it a place on the sheet.</summary>
    /// <param name="density">Pixels to a unit of the surface.</param>
    public void Seat(Model model, in View view, float density)
    {
        model.Pose();
        var toViewer = model.FigureToWorld * view.ToCanvas * Matrix4x4.CreateScale(1, 1, -1);
        float scale = new Vector3(toViewer.M11, toViewer.M21, toViewer.M31).Length();
        var meshes = MeshesOf(model.Figure, scale > FineFrom);
        var box = Bend(meshes, model.Rig.Matrices, toViewer);

        var area = SKRect.Create(view.Size.X / 2 + box.Min.X, view.Size.Y / 2 - box.Max.Y, box.Width, box.Height);
        area = SKRect.Intersect(SKRect.Inflate(area, Margin, Margin), SKRect.Create(view.Size.X, view.Size.Y));
        if (area is not { Width: > 0, Height: > 0 }) return;
        var pixels = SKRectI.Ceiling(Scaled(area, density), outwards: true);
        float detail = model.IsGiant ? Math.Min(fineness, GiantFineness) : fineness;
        var cell = Reserve((int)(pixels.Width * detail), (int)(pixels.Height * detail));
        sitters.Add(new(model, meshes, scale, bentCount, Scaled(pixels, 1 / density), cell));
        bentCount += meshes.Skin.CornerCount + meshes.Face.CornerCount;
    }

    public void PaintSheet()
    {
        FitSheet();
        if (sheet is null) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, sheet.DeepFrame);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.FrontFace(FrontFaceDirection.Ccw); // the sheet's y runs down, so these are the triangles that face away
        foreach (var sitter in sitters) Paint(sitter);
        gl.Disable(EnableCap.DepthTest);
    }

    public void Draw(Model model, float alpha)
    {
        foreach (var sitter in sitters)
            if (sitter.Model == model) batch.Draw(sheet!, sitter.Cell, sitter.Area, Ink.Of(Color.White, alpha * model.Color.A));
    }

    public void Dispose()
    {
        foreach (var meshes in uploaded.Values) meshes.Dispose();
        sheet?.Dispose();
        linedSkin.Dispose();
        bareSkin.Dispose();
        face.Dispose();
        outline.Dispose();
    }

    static SKRect Scaled(SKRect box, float by) => new(box.Left * by, box.Top * by, box.Right * by, box.Bottom * by);

    Rect Bend(FigureMeshes meshes, Matrix4x4[] pose, in Matrix4x4 toViewer)
    {
        Span<Matrix4x4> bones = stackalloc Matrix4x4[pose.Length];
        for (int i = 0; i < bones.Length; i++) bones[i] = pose[i] * toViewer;
        int faceStart = bentCount + meshes.Skin.CornerCount, end = faceStart + meshes.Face.CornerCount;
        if (end > bent.Length) Array.Resize(ref bent, 2 * end);
        meshes.Face.Bend(bones, bent.AsSpan(faceStart..end));
        return meshes.Skin.Bend(bones, bent.AsSpan(bentCount..faceStart));
    }

    SKRectI Reserve(int width, int height)
    {
        if (row.Right + width > SheetWidth) row = SKRectI.Create(0, row.Bottom, 0, 0);
        var cell = SKRectI.Create(row.Right, row.Top, width, height);
        row = SKRectI.Union(row, cell);
        taken = SKRectI.Union(taken, cell);
        return cell;
    }

    // It only grows for as long as there are models, and with room to spare, since poses change in every frame.
    void FitSheet()
    {
        int width = sheet?.Width ?? 0, height = sheet?.Height ?? 0;
        if (sitters.Count > 0 && taken.Width <= width && taken.Height <= height) return;
        sheet?.Dispose();
        sheet = sitters.Count == 0 ? null : new(gl, Grown(width, taken.Width), Grown(height, taken.Height));

        static int Grown(int size, int needed) => needed <= size ? size : (needed / SheetStep + 2) * SheetStep;
    }

    void Paint(in Sitter sitter)
    {
        var (model, meshes, scale, first, area, cell) = sitter;
        var skinCorners = bent.AsSpan(first, meshes.Skin.CornerCount);
        var middle = new Vector2(area.MidX - Display.Size.X / 2, Display.Size.Y / 2 - area.MidY);
        var frame = new Vector4(middle, 2 / area.Width, -2 / area.Height);
        gl.Viewport(cell.Left, cell.Top, (uint)cell.Width, (uint)cell.Height);

        gl.Disable(EnableCap.Blend);
        var skin = model.Outline ? linedSkin : bareSkin;
        Dress(skin, model, frame);
        skin.Set("rim", model.Figure.Rim);
        skin.Set("gloss", model.Figure.Gloss);
        skin.Set("jelly", model.Figure.Jelly);
        meshes.Skin.DrawFront(skinCorners);
        if (model.Outline) PaintOutline(meshes.Skin, skinCorners, frame, scale);

        gl.Enable(EnableCap.Blend);
        Dress(face, model, frame);
        face.Set("mood", (float)model.Mood);
        meshes.Sheet.CopyFor(shrink: 4f / fineness).Bind();
        gl.DepthMask(false);
        meshes.Face.DrawFront(bent.AsSpan(first + skinCorners.Length, meshes.Face.CornerCount));
        gl.DepthMask(true);
    }

    // The far side of a slightly larger skin makes the line. Set back, it keeps off shallow creases.
    void PaintOutline(Mesh mesh, ReadOnlySpan<BentCorner> corners, Vector4 frame, float scale)
    {
        outline.Use().Set("frame", frame);
        outline.Set("width", scale > FineFrom ? 2f : 1.5f);
        outline.Set("setBack", scale * 0.06f);
        gl.Enable(EnableCap.CullFace);
        mesh.DrawRim(corners);
        gl.Disable(EnableCap.CullFace);
    }

    static void Dress(Shader shader, Model model, Vector4 frame)
    {
        float swell = 0.5f + 0.5f * (float)Math.Sin(Clock.Time * model.PulsesPerSecond * Math.Tau);
        shader.Use().Set("frame", frame);
        shader.Set("stone", model.IsStone ? 1f : 0f);
        shader.Set("tint", model.Color.Parts.AsVector3() * model.Brightness);
        shader.Set("glow", model.Pulse.Parts.AsVector3() * model.Pulse.A * swell);
    }

    FigureMeshes MeshesOf(Figure figure, bool fine)
    {
        if (!uploaded.TryGetValue((figure, fine), out var meshes))
        {
            ForgetOldMeshes();
            uploaded[(figure, fine)] = meshes = new(gl, figure, fine);
        }
        meshes.Used = Clock.RealTime;
        return meshes;
    }

    void ForgetOldMeshes()
    {
        foreach (var (key, old) in uploaded)
            if (Math.Abs(Clock.RealTime - old.Used) > KeptFor && uploaded.Remove(key)) old.Dispose();
    }
}
