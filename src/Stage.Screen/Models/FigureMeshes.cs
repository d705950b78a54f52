using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>A figure on the graphics card, in one of its two grades. It serves every model of that figure.</summary>
sealed class FigureMeshes : IDisposable
{
    public Mesh Skin { get; }

    public Mesh Face { get; }

    public GpuTexture Sheet { get; }

    /// <summary>When it was last drawn, in real time.</summary>
    public double Used { get; set; }

    public FigureMeshes(GL gl, Figure figure, bool fine)
    {
        Skin = new(gl, fine ? Surface.Unpack(figure.FineSkin) : figure.Coarse);
        Face = new(gl, Surface.Unpack(figure.FacePatches));
        var copies = GpuTexture.WithSmallerCopies(FaceSheet.Paint(figure.Face, fine ? 160 : 64, Mood.Calm, Mood.Fierce, Mood.Happy, Mood.Hurt));
        Sheet = new(gl, copies);
        foreach (var pixels in copies) pixels.Dispose();
    }

    public void Dispose()
    {
        Skin.Dispose();
        Face.Dispose();
        Sheet.Dispose();
    }
}
