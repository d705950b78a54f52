using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>Draws models with toon light and an ink line.</summary>
sealed class ModelPainter(Batch batch) : IDisposable
{
    const float FineFrom = 115; // design pixels to a unit of the figure
    const double KeptFor = 30;

    readonly GL gl = batch.GL;
    readonly Shader skin = new(batch.GL, ToonShaders.Vertex, ToonShaders.Skin);
    readonly Shader face = new(batch.GL, ToonShaders.Vertex, ToonShaders.Face);
    readonly Shader outline = new(batch.GL, ToonShaders.OutlineVertex, ToonShaders.Outline);
    readonly Dictionary<(Figure, bool Fine), FigureMeshes> uploaded = [];

    public void Draw(Model model, in View view, float alpha)
    {
        alpha *= model.Color.A;
        if (alpha <= 0) return;

        model.Pose();
        var toViewer = model.FigureToWorld * view.ToCanvas * Matrix4x4.CreateScale(1, 1, -1);
        bool fine = Column(toViewer, 0).Length() > FineFrom;
        var meshes = MeshesOf(model.Figure, fine);
        var toClip = model.FigureToWorld * view.ToClip * batch.BeginMeshes();

        Dress(skin, model, toClip, toViewer, alpha);
        skin.Set("rim", model.Figure.Rim);
        skin.Set("gloss", model.Figure.Gloss);
        skin.Set("jelly", model.Figure.Jelly);
        gl.DepthFunc(DepthFunction.Lequal);
        if (alpha < 1)
        {
            // Depth first, so that a fading model does not show its insides.
            gl.ColorMask(false, false, false, false);
            meshes.Skin.Draw();
            gl.ColorMask(true, true, true, true);
        }
        meshes.Skin.Draw();
        if (model.Outline) DrawOutline(model, meshes, toClip, new Vector2(fine ? 4 : 3) / view.Size, alpha);

        Dress(face, model, toClip, toViewer, alpha);
        face.Set("mood", (float)model.Mood);
        gl.BindTexture(TextureTarget.Texture2D, meshes.Sheet.Id);
        gl.DepthMask(false);
        meshes.Face.Draw();
        gl.DepthMask(true);
        batch.EndMeshes();
    }

    public void Dispose()
    {
        foreach (var meshes in uploaded.Values) meshes.Dispose();
        skin.Dispose();
        face.Dispose();
        outline.Dispose();
    }

    // The far side of a slightly larger skin makes the line. Set back, it keeps off shallow creases.
    void DrawOutline(Model model, FigureMeshes meshes, in Matrix4x4 toClip, Vector2 width, float alpha)
    {
        outline.Use().Set("bones", model.Rig.Matrices);
        outline.Set("toClip", toClip);
        outline.Set("width", width);
        outline.Set("setBack", Column(toClip, 2).Length() * 0.06f);
        outline.Set("alpha", alpha);
        gl.CullFace(TriangleFace.Front);
        meshes.Skin.Draw();
        gl.CullFace(TriangleFace.Back);
    }

    static void Dress(Shader shader, Model model, in Matrix4x4 toClip, in Matrix4x4 toViewer, float alpha)
    {
        float swell = 0.5f + 0.5f * (float)Math.Sin(Clock.Time * model.PulsesPerSecond * Math.Tau);
        shader.Use().Set("bones", model.Rig.Matrices);
        shader.Set("toClip", toClip);
        shader.Set("toViewer", toViewer);
        shader.Set("stone", model.IsStone ? 1f : 0f);
        shader.Set("tint", new Vector4(model.Color.Parts.AsVector3() * model.Brightness, alpha));
        shader.Set("glow", model.Pulse.Parts.AsVector3() * model.Pulse.A * swell);
    }

    static Vector3 Column(in Matrix4x4 matrix, int index) => new(matrix[0, index], matrix[1, index], matrix[2, index]);

    FigureMeshes MeshesOf(Figure figure, bool fine)
    {
        if (!uploaded.TryGetValue((figure, fine), out var meshes))
        {
            foreach (var (key, old) in uploaded)
                if (Math.Abs(Clock.RealTime - old.Used) > KeptFor && uploaded.Remove(key)) old.Dispose();
            uploaded[(figure, fine)] = meshes = new(gl, figure, fine);
        }
        meshes.Used = Clock.RealTime;
        return meshes;
    }
}
