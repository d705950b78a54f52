using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A corner of a quad: its place on the surface, its place on the texture (0 to 1) and its premultiplied colour.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Corner(Vector2 At, Vector2 Uv, uint Ink);

/// <summary>
/// Draws quads in order, in as few steps as the changes of texture, shader, clip and mask allow. Meshes are drawn between them.
/// (0, 0) is the surface's top left corner.
/// </summary>
public sealed unsafe partial class Batch : IDisposable
{
    const int Quads = 4096;

    public const string Vertex = """
        #version 330 core
        layout(location = 0) in vec2 corner; layout(location = 1) in vec2 cornerUv; layout(location = 2) in vec4 cornerInk;
        uniform mat4 view;
        out vec2 uv; out vec4 ink;
        void main() { uv = cornerUv; ink = cornerInk; gl_Position = view * vec4(corner, 0, 1); }
        """;

    readonly uint layout, corners, order;
    readonly Corner[] pending = new Corner[4 * Quads];
    readonly Shader plain;
    Shader shader;
    GpuTexture texture;
    int count;
    SKRectI port;       // where the surface lies in the frame, in pixels from its first row
    bool topFirst;      // targets keep their top row first, the window its bottom row
    Matrix4x4 view;

    public GL GL { get; }

    /// <summary>A white dot, for plain areas.</summary>
    public GpuTexture White { get; }

    /// <summary>Pixels to one unit of the surface.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The steps taken since the surface was begun.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Is shown the quads of each step just before they are drawn, for measuring.</summary>
    public Action<Shader, GpuTexture, ReadOnlySpan<Corner>>? Listener { get; set; }

    public Batch(GL gl)
    {
        GL = gl;
        (layout, corners, order) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        Field.Describe(gl, sizeof(Corner), [new(0, 2), new(8, 2), new(16, 4, Bytes: true, Shares: true)]);
        ReadOnlySpan<int> twoTriangles = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[6 * Quads];
        for (int i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + twoTriangles[i % 6]);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, order);
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);

        shader = plain = NewShader("color = texture(picture, uv) * ink;");
        using var dot = new SKBitmap(new SKImageInfo(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul));
        dot.Erase(SKColors.White);
        texture = White = new GpuTexture(gl, dot);
    }

    /// <summary>A shader for quads, from statements that make <c>color</c> out of <c>picture</c>, <c>uv</c> and <c>ink</c>.</summary>
    public Shader NewShader(string statements) => new(GL, Vertex, $$"""
        #version 330 core
        in vec2 uv; in vec4 ink;
        uniform sampler2D picture;
        out vec4 color;
        void main() { {{statements}} }
        """);

    /// <summary>Starts on the window. The surface is as large as fits and lies in the middle.</summary>
    public void Begin(Window window, float width, float height) => Begin(0, window.Port(new(width, height)), width, height);

    public void Begin(Target target, float width, float height) => Begin(target.Frame, SKRectI.Create(target.Width, target.Height), width, height);

    void Begin(uint frame, SKRectI area, float width, float height)
    {
        Flush();
        (port, topFirst, Scale, DrawCalls) = (area, frame != 0, area.Width / width, 0);
        ForgetMasks(SKRect.Create(width, height));
        GL.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        GL.Viewport(port.Left, port.Top, (uint)port.Width, (uint)port.Height);
        GL.Enable(EnableCap.Blend);
        GL.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        view = Matrix4x4.CreateOrthographicOffCenter(0, width, topFirst ? 0 : height, topFirst ? height : 0, -1, 1);
    }

    public void Clear(SKColor color)
    {
        Flush();
        float alpha = color.Alpha / 255f;
        GL.ClearColor(color.Red / 255f * alpha, color.Green / 255f * alpha, color.Blue / 255f * alpha, alpha);
        GL.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Draws the next quads with a shader of their own, or without one plainly.</summary>
    public void Use(Shader? wanted)
    {
        if ((wanted ?? plain) == shader) return;
        Flush();
        shader = wanted ?? plain;
    }

    /// <param name="part">The part of the texture, in its pixels.</param>
    /// <param name="place">Carries the unit square to the surface: size, turn and position in one.</param>
    public void Draw(GpuTexture picture, SKRect part, in Matrix3x2 place, uint ink = uint.MaxValue)
    {
        Vector2 at = place.Translation, right = new(place.M11, place.M12), down = new(place.M21, place.M22);
        if (picture.MayShrink && IsShrunk(right, part.Width) && IsShrunk(down, part.Height)) picture.MakeSmallerCopies();
        Vector2 from = new Vector2(part.Left, part.Top) * picture.Texel, to = new Vector2(part.Right, part.Bottom) * picture.Texel;
        var quad = Quad(picture);
        quad[3] = new(at + right, new(to.X, from.Y), ink);
        quad[2] = new(at + right + down, to, ink);
        quad[1] = new(at + down, new(from.X, to.Y), ink);
        quad[0] = new(at, from, ink);
    }

    public void Draw(GpuTexture picture, SKRect part, SKRect place, uint ink = uint.MaxValue) =>
        Draw(picture, part, new Matrix3x2(place.Width, 0, 0, place.Height, place.Left, place.Top), ink);

    public void Draw(GpuTexture picture, SKRect place, uint ink = uint.MaxValue) =>
        Draw(picture, SKRect.Create(picture.Width, picture.Height), place, ink);

    /// <summary>Room for the four corners of a quad of any shape, to be filled in going round.</summary>
    public Span<Corner> Quad(GpuTexture picture)
    {
        if (picture != texture || count == pending.Length)
        {
            Flush();
            texture = picture;
        }
        count += 4;
        return pending.AsSpan(count - 4, 4);
    }

    public void Flush()
    {
        if (count == 0) return;
        Listener?.Invoke(shader, texture, pending.AsSpan(0, count));
        (isCutting ? Cut : shader).Use().Set("view", view);
        GL.BindVertexArray(layout);
        GL.BindTexture(TextureTarget.Texture2D, texture.Id);
        GL.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        GL.BufferData<Corner>(BufferTargetARB.ArrayBuffer, pending.AsSpan(0, count), BufferUsageARB.StreamDraw);
        GL.DrawElements(PrimitiveType.Triangles, (uint)(count / 4 * 6), DrawElementsType.UnsignedShort, null);
        count = 0;
        DrawCalls++;
    }

    /// <summary>Makes room for meshes. A camera's matrix must end with the one returned.</summary>
    /// <param name="keepDepth">The meshes belong to one space with those drawn before, and may stand behind them.</param>
    public Matrix4x4 BeginMeshes(bool keepDepth = false)
    {
        Flush();
        GL.Enable(EnableCap.DepthTest);
        GL.Enable(EnableCap.CullFace);
        GL.FrontFace(topFirst ? FrontFaceDirection.CW : FrontFaceDirection.Ccw);
        if (!keepDepth) GL.Clear(ClearBufferMask.DepthBufferBit);
        return Matrix4x4.CreateScale(1, topFirst ? -1 : 1, 1);
    }

    public void EndMeshes()
    {
        GL.Disable(EnableCap.DepthTest);
        GL.Disable(EnableCap.CullFace);
    }

    public void Dispose()
    {
        GL.DeleteVertexArray(layout);
        GL.DeleteBuffer(corners);
        GL.DeleteBuffer(order);
        plain.Dispose();
        cut?.Dispose();
        White.Dispose();
    }

    bool IsShrunk(Vector2 edge, float texels) => edge.LengthSquared() * Scale * Scale * 5.6f < texels * texels;
}
