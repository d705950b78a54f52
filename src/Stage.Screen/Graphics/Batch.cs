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
public sealed unsafe class Batch : IDisposable
{
    const int Quads = 4096;
    const float LargeQuad = 200_000; // square units; worth some trouble to keep on the short cut
    const int StepsAhead = 32;  // software holds memory for each step until it has drawn it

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
    Shader? evenlyTinted;
    Shader shader;
    GpuTexture texture;
    int count;
    Target? target;     // none for the window
    uint frame;
    float uprightArea;  // of what the driver has not been told to draw yet
    bool hasTurned;
    SKRectI port;
    Vector2 surface;
    Matrix4x4 view;
    readonly Stack<SKRect> outerClips = new();
    Shader? cut;
    int masks;
    bool isCutting;
    readonly bool isSoftware;
    nint drawing; // what software was last told to draw

    public GL GL { get; }

    /// <summary>A white dot, for plain areas.</summary>
    public GpuTexture White { get; }

    /// <summary>Pixels to one unit of the surface.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The steps taken for the last frame.</summary>
    public int DrawCalls { get; internal set; }

    /// <summary>Drops all quads, for the rest of a frame that will be painted again.</summary>
    internal bool IsMuted { get; set; }

    /// <summary>Is shown the quads of each step just before they are drawn, for measuring.</summary>
    public Action<Shader, GpuTexture, ReadOnlySpan<Corner>>? Listener { get; set; }

    /// <summary>The box outside which nothing shows.</summary>
    public SKRect Clip { get; private set; }

    /// <summary>Since the surface was begun. On the window that spoils the frame: the batch draws no more.</summary>
    internal bool HasMetShape { get; private set; }

    bool IsUpsideDown => target?.IsUpsideDown ?? true;
    Shader Cut => cut ??= NewShader("color = ink; if (texture(picture, uv).a < 0.5) discard;");

    public Batch(GL gl)
    {
        GL = gl;
        isSoftware = gl.GetStringS(StringName.Renderer).StartsWith("llvmpipe", StringComparison.Ordinal);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        layout = gl.GenVertexArray();
        corners = gl.GenBuffer();
        order = gl.GenBuffer();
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
        uniform sampler2D picture; uniform vec4 tint;
        out vec4 color;
        void main() { {{statements}} }
        """);

    /// <summary>Starts on the window. The surface is as large as fits and lies in the middle.</summary>
    public void Begin(Window window, float width, float height) => Begin(null, window.Port(new(width, height)), new(width, height));

    public void Begin(Target picture, float width, float height) =>
        Begin(picture, SKRectI.Create(picture.Width, picture.Height), new(width, height));

    void Begin(Target? picture, SKRectI pixels, Vector2 size)
    {
        Flush();
        target = picture;
        port = pixels;
        surface = size;
        Scale = pixels.Width / size.X;
        ForgetMasks();
        GL.BindFramebuffer(FramebufferTarget.Framebuffer, frame = picture?.FlatFrame ?? 0);
        GL.Viewport(port.Left, port.Top, (uint)port.Width, (uint)port.Height);
        GL.Enable(EnableCap.Blend);
        uprightArea = 0;
        hasTurned = false;

        view = Matrix4x4.CreateOrthographicOffCenter(0, size.X, IsUpsideDown ? size.Y : 0, IsUpsideDown ? 0 : size.Y, -1, 1);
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
        Vector2 first = Vector2.Zero, last = Vector2.One; // the stretch of the unit square that is drawn
        Vector2 inkFrom = new(picture.Coverage.Box.Left, picture.Coverage.Box.Top), inkTo = new(picture.Coverage.Box.Right, picture.Coverage.Box.Bottom);
        if (from.X != to.X && from.Y != to.Y) Keep((inkFrom - from) / (to - from), (inkTo - from) / (to - from));

        // Cut to the surface here: the driver would cut it into triangles, which software draws at half the speed.
        bool isUpright = right.Y == 0 && down.X == 0;
        if (isUpright) Keep(-at / (right + down), (surface - at) / (right + down));
        if (!(first.X < last.X && first.Y < last.Y)) return;
        at = at + right * first.X + down * first.Y;
        right = right * (last.X - first.X);
        down = down * (last.Y - first.Y);
        (from, to) = (Vector2.Lerp(from, to, first), Vector2.Lerp(from, to, last));
        if (isUpright && MathF.Abs(right.X * down.Y) > LargeQuad && masks == 0) DrawTo(target?.FlatFrame ?? 0);

        var quad = Quad(picture);
        quad[3] = new(at + right, new(to.X, from.Y), ink);
        quad[2] = new(at + right + down, to, ink);
        quad[1] = new(at + down, new(from.X, to.Y), ink);
        quad[0] = new(at, from, ink);

        void Keep(Vector2 near, Vector2 far)
        {
            first = Vector2.MaxNative(Vector2.MinNative(near, far), first);
            last = Vector2.MinNative(Vector2.MaxNative(near, far), last);
        }
    }

    public void Draw(GpuTexture picture, SKRect part, SKRect place, uint ink = uint.MaxValue) =>
        Draw(picture, part, new Matrix3x2(place.Width, 0, 0, place.Height, place.Left, place.Top), ink);

    public void Draw(GpuTexture picture, SKRect place, uint ink = uint.MaxValue) =>
        Draw(picture, SKRect.Create(picture.Width, picture.Height), place, ink);

    /// <summary>Puts a picture of the same size in place of the whole surface.</summary>
    public void Copy(Target picture)
    {
        Flush();
        GL.BindFramebuffer(FramebufferTarget.ReadFramebuffer, picture.FlatFrame);
        var (top, bottom) = picture.IsUpsideDown == IsUpsideDown ? (0, picture.Height) : (picture.Height, 0);
        GL.BlitFramebuffer(0, top, picture.Width, bottom, port.Left, port.Top, port.Right, port.Bottom,
            ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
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
        GL.BindVertexArray(layout);
        GL.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        GL.BufferData<Corner>(BufferTargetARB.ArrayBuffer, pending.AsSpan(0, count), BufferUsageARB.StreamDraw);
        var run = Run.Of(pending.AsSpan(0, 4), texture, Scale);
        int start = 0;
        for (int i = 4; i < count; i += 4)
        {
            var next = Run.Of(pending.AsSpan(i, 4), texture, Scale);
            if (run.TryJoin(next)) continue;
            Send(run, start, i);
            run = next;
            start = i;
        }
        Send(run, start, count);
        count = 0;
    }

    public void Dispose()
    {
        GL.DeleteVertexArray(layout);
        GL.DeleteBuffer(corners);
        GL.DeleteBuffer(order);
        plain.Dispose();
        untinted.Dispose();
        evenlyTinted?.Dispose();
        cut?.Dispose();
        White.Dispose();
    }

    // Upright boxes clip by scissors, which cost nothing. Turned or shaped masks count in the stencil buffer how many of them
    // cover a pixel. Only targets have one.
    /// <summary>Keeps what follows inside an upright box, and inside the boxes already open.</summary>
    public void PushClip(SKRect box)
    {
        outerClips.Push(Clip);
        SetClip(SKRect.Intersect(Clip, box));
    }

    public void PopClip() => SetClip(outerClips.Pop());

    /// <summary>What is drawn until <see cref="EndShape"/> stays unseen: it opens a mask, or closes the mask of the same shape.</summary>
    public void BeginShape(bool opens)
    {
        Flush();
        HasMetShape = true;
        if (target is null)
        {
            IsMuted = true;
            return;
        }
        if (masks == 0)
        {
            DrawTo(target.DeepFrame);
            GL.Enable(EnableCap.StencilTest);
            GL.Clear(ClearBufferMask.StencilBufferBit);
        }
        GL.ColorMask(false, false, false, false);
        GL.StencilFunc(StencilFunction.Equal, masks, 0xFF);
        GL.StencilOp(StencilOp.Keep, StencilOp.Keep, opens ? StencilOp.Incr : StencilOp.Decr);
        masks += opens ? 1 : -1;
        isCutting = true;
    }

    public void EndShape()
    {
        Flush();
        isCutting = false;
        GL.ColorMask(true, true, true, true);
        GL.StencilFunc(StencilFunction.Equal, masks, 0xFF);
        GL.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Keep);
        if (masks == 0) GL.Disable(EnableCap.StencilTest);
    }

    void DrawTo(uint wanted)
    {
        if (wanted == frame) return;
        Flush();
        GL.BindFramebuffer(FramebufferTarget.Framebuffer, frame = wanted);
    }

    void Send(in Run run, int start, int end)
    {
        bool isPlain = shader == plain && !isCutting;
        if (!isPlain) (isCutting ? Cut : shader).Use().Set("view", view);
        else if (run.Ink == uint.MaxValue) untinted.Use().Set("view", view);
        else if (run.Ink is { } ink && run.IsLarge)
        {
            (evenlyTinted ??= NewShader("color = texture(picture, uv) * tint;")).Use().Set("view", view);
            evenlyTinted.Set("tint", new Vector4((byte)ink, (byte)(ink >> 8), (byte)(ink >> 16), ink >> 24) / 255);
        }
        else plain.Use().Set("view", view);

        // Where one turned quad lies, software leaves its short cut for all that was sent along with it. So large areas go apart.
        if (run.IsUpright) uprightArea += run.Area;
        if (run.IsUpright ? hasTurned && run.Area > LargeQuad / 3 : uprightArea > LargeQuad)
        {
            GL.Flush();
            uprightArea = run.IsUpright ? run.Area : 0;
            hasTurned = false;
        }
        hasTurned |= !run.IsUpright;

        bool covers = isPlain && run.Ink == uint.MaxValue && texture.Coverage.IsSolid && run.IsLarge;
        if (covers) GL.Disable(EnableCap.Blend);
        run.Copy.Bind();
        GL.DrawElements(PrimitiveType.Triangles, (uint)((end - start) / 4 * 6), DrawElementsType.UnsignedShort, (void*)(start / 4 * 6 * sizeof(ushort)));
        if (covers) GL.Enable(EnableCap.Blend);
        if (++DrawCalls % StepsAhead == 0) DrawSoon();
    }

    // Software may fall behind by so many steps and no more. A graphics card needs no waiting for.
    void DrawSoon()
    {
        nint next = isSoftware ? GL.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None) : 0;
        GL.Flush();
        if (drawing != 0)
        {
            GL.ClientWaitSync(drawing, default(SyncObjectMask), timeout: 1_000_000_000);
            GL.DeleteSync(drawing);
        }
        drawing = next;
    }

    void ForgetMasks()
    {
        outerClips.Clear();
        Clip = SKRect.Create(surface.X, surface.Y);
        masks = 0;
        HasMetShape = false;
        GL.Disable(EnableCap.ScissorTest);
        GL.Disable(EnableCap.StencilTest);
    }

    void SetClip(SKRect box)
    {
        Flush();
        Clip = box;
        if (outerClips.Count == 0)
        {
            GL.Disable(EnableCap.ScissorTest);
            return;
        }
        var pixels = SKRectI.Round(new(box.Left * Scale, box.Top * Scale, box.Right * Scale, box.Bottom * Scale));
        GL.Enable(EnableCap.ScissorTest);
        GL.Scissor(port.Left + pixels.Left, IsUpsideDown ? port.Bottom - pixels.Bottom : port.Top + pixels.Top, (uint)pixels.Width, (uint)pixels.Height);
    }
}
