using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>A corner of a quad: its place on the surface, its place on the texture (0 to 1) and its premultiplied colour.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Corner(Vector2 At, Vector2 Uv, uint Ink);

/// <summary>
/// Draws quads in order, in as few steps as the changes of texture, shader, clip and mask allow.
/// (0, 0) is the surface's top left corner.
/// </summary>
public sealed unsafe partial class Batch : IDisposable
{
    const int Quads = 4096;
    const float LargeQuad = 200_000; // square units; worth a return to the flat frame after a mask

    public const string Vertex = """
        #version 330 core
        layout(location = 0) in vec2 corner; layout(location = 1) in vec2 cornerUv; layout(location = 2) in vec4 cornerInk;
        uniform mat4 view;
        out vec2 uv; out vec4 ink;
        void main() { uv = cornerUv; ink = cornerInk; gl_Position = view * vec4(corner, 0, 1); }
        """;

    readonly uint layout, corners, order;
    readonly Corner[] pending = new Corner[4 * Quads];
    readonly Shader plain, untinted;
    Shader shader;
    GpuTexture texture;
    int count;
    Target? target;     // none for the window
    uint frame;
    Vector2 surface;
    Matrix4x4 view;

    public GL GL { get; }

    /// <summary>A white dot, for plain areas.</summary>
    public GpuTexture White { get; }

    /// <summary>Pixels to one unit of the surface.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The steps taken since a target was begun.</summary>
    public int DrawCalls { get; private set; }

    /// <summary>Drops all quads, for the rest of a frame that will be painted again.</summary>
    internal bool IsMuted { get; set; }

    /// <summary>Is shown the quads of each step just before they are drawn, for measuring.</summary>
    public Action<Shader, GpuTexture, ReadOnlySpan<Corner>>? Listener { get; set; }

    public Batch(GL gl)
    {
        GL = gl;
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        (layout, corners, order) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        Field.Describe(gl, sizeof(Corner), new Field(0, 0, 2), new Field(1, 8, 2), new Field(2, 16, 4, Bytes: true));
        ReadOnlySpan<int> twoTriangles = [0, 1, 2, 0, 2, 3];
        var indices = new ushort[6 * Quads];
        for (int i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + twoTriangles[i % 6]);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, order);
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, indices, BufferUsageARB.StaticDraw);

        // Software has a short cut for the simplest shaders, and some drivers mix up the corners' values on it: min() keeps off it.
        shader = plain = NewShader("color = min(texture(picture, uv) * ink, 1.0);");
        untinted = NewShader("color = texture(picture, uv);");
        using var dot = new SKBitmap(new SKImageInfo(1, 1, SKColorType.Bgra8888, SKAlphaType.Premul));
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
    public void Begin(Window window, float width, float height) => Begin(null, window.Port(new(width, height)), new(width, height));

    public void Begin(Target picture, float width, float height) =>
        Begin(picture, SKRectI.Create(picture.Width, picture.Height), new(width, height));

    void Begin(Target? picture, SKRectI port, Vector2 size)
    {
        Flush();
        (target, surface, Scale) = (picture, size, port.Width / size.X);
        if (picture != null) DrawCalls = 0;
        ForgetMasks();
        GL.BindFramebuffer(FramebufferTarget.Framebuffer, frame = picture?.FlatFrame ?? 0);
        GL.Viewport(port.Left, port.Top, (uint)port.Width, (uint)port.Height);
        GL.Enable(EnableCap.Blend);

        // Targets keep their top row first, the window its bottom row.
        view = Matrix4x4.CreateOrthographicOffCenter(0, size.X, picture is null ? size.Y : 0, picture is null ? 0 : size.Y, -1, 1);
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
        Vector2 from = new Vector2(part.Left, part.Top) * picture.Texel, to = new Vector2(part.Right, part.Bottom) * picture.Texel;
        if (right.Y == 0 && down.X == 0)
        {
            // Cut to the surface here: the driver would cut it into triangles, which software draws at half the speed.
            Vector2 size = right + down, near = -at / size, far = (surface - at) / size;
            Vector2 first = Vector2.MaxNative(Vector2.MinNative(near, far), Vector2.Zero);
            Vector2 last = Vector2.MinNative(Vector2.MaxNative(near, far), Vector2.One);
            if (!(first.X < last.X && first.Y < last.Y)) return;
            (at, size) = (at + size * first, size * (last - first));
            (right.X, down.Y, from, to) = (size.X, size.Y, Vector2.Lerp(from, to, first), Vector2.Lerp(from, to, last));
            if (MathF.Abs(size.X * size.Y) > LargeQuad && masks == 0) DrawTo(target?.FlatFrame ?? 0);
        }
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

    /// <summary>Draws a picture in place of what lies beneath it, instead of over it.</summary>
    public void Cover(GpuTexture picture, SKRect place)
    {
        Flush();
        GL.Disable(EnableCap.Blend);
        Draw(picture, place);
        Flush();
        GL.Enable(EnableCap.Blend);
    }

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
        if (IsMuted) count = 0;
        if (count == 0) return;
        Listener?.Invoke(shader, texture, pending.AsSpan(0, count));
        (isCutting ? Cut : shader == plain && !HasTintedQuad() ? untinted : shader).Use().Set("view", view);
        GL.BindVertexArray(layout);
        texture.Bind(shrunk: texture.HasSmallerCopies && HasShrunkQuad());
        GL.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        GL.BufferData<Corner>(BufferTargetARB.ArrayBuffer, pending.AsSpan(0, count), BufferUsageARB.StreamDraw);
        GL.DrawElements(PrimitiveType.Triangles, (uint)(count / 4 * 6), DrawElementsType.UnsignedShort, null);
        count = 0;
        DrawCalls++;
    }

    public void Dispose()
    {
        GL.DeleteVertexArray(layout);
        GL.DeleteBuffer(corners);
        GL.DeleteBuffer(order);
        plain.Dispose();
        untinted.Dispose();
        cut?.Dispose();
        White.Dispose();
    }

    void DrawTo(uint wanted)
    {
        if (wanted == frame) return;
        Flush();
        GL.BindFramebuffer(FramebufferTarget.Framebuffer, frame = wanted);
    }

    bool HasTintedQuad()
    {
        foreach (ref var corner in pending.AsSpan(0, count))
            if (corner.Ink != uint.MaxValue) return true;
        return false;
    }

    bool HasShrunkQuad()
    {
        var texels = new Vector2(texture.Width, texture.Height);
        for (int i = 0; i < count; i += 4)
            if (IsShrunk(pending[i], pending[i + 1]) && IsShrunk(pending[i], pending[i + 3])) return true;
        return false;

        bool IsShrunk(in Corner from, in Corner to) =>
            (to.At - from.At).LengthSquared() * Scale * Scale * 5.6f < ((to.Uv - from.Uv) * texels).LengthSquared();
    }
}
