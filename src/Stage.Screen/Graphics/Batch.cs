using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Stage.Screen;

/// <summary>Draws pictures in order, in as few steps as the changes of texture, shader, clip and mask allow. Meshes are drawn between them.</summary>
public sealed unsafe class Batch : IDisposable
{
    private const int Quads = 8192;

    public const string Vertex = """
        #version 330 core
        layout(location = 0) in vec2 corner; layout(location = 1) in vec2 cornerUv; layout(location = 2) in vec4 cornerInk;
        uniform mat4 view;
        out vec2 uv; out vec4 ink;
        void main() { uv = cornerUv; ink = cornerInk; gl_Position = view * vec4(corner, 0, 1); }
        """;

    private const string Plain = """
        #version 330 core
        in vec2 uv; in vec4 ink;
        uniform sampler2D picture;
        out vec4 color;
        void main() { color = texture(picture, uv) * ink; }
        """;

    private const string Cut = """
        #version 330 core
        in vec2 uv; in vec4 ink;
        uniform sampler2D picture;
        void main() { if (texture(picture, uv).a * ink.a < 0.5) discard; }
        """;

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Corner(Vector2 At, Vector2 Uv, uint Ink);

    private readonly GL _gl;
    private readonly uint _layout, _corners, _order;
    private readonly Corner[] _pending = new Corner[4 * Quads];
    private readonly Stack<SKRect> _clips = new();
    private readonly Shader _plain, _cut;
    private Shader _shader;
    private GpuTexture _texture;
    private int _count, _masks;
    private SKRectI _port;              // where the canvas lies on the surface, in pixels from its first row
    private SKSize _canvas;
    private bool _topFirst;             // targets keep their top row first, the window its bottom row
    private Matrix4x4 _view;

    /// <summary>A white dot, for plain areas.</summary>
    public GpuTexture White { get; }

    public Batch(GL gl)
    {
        _gl = gl;
        (_layout, _corners, _order) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        Field.Describe(gl, sizeof(Corner), [new(0, 2), new(8, 2), new(16, 4, Bytes: true, Shares: true)]);
        var order = new ushort[6 * Quads];
        for (int i = 0; i < order.Length; i++) order[i] = (ushort)(i / 6 * 4 + (i % 6) switch { 0 or 3 => 0, 1 => 1, 2 or 4 => 2, _ => 3 });
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, _order);
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, order, BufferUsageARB.StaticDraw);

        _shader = _plain = new Shader(gl, Vertex, Plain);
        _cut = new Shader(gl, Vertex, Cut);
        using var dot = new SKBitmap(new SKImageInfo(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul));
        dot.Erase(SKColors.White);
        _texture = White = new GpuTexture(gl, dot);
    }

    /// <summary>Straight to premultiplied colour. Glowing pictures brighten what lies under them.</summary>
    public static uint Ink(SKColor color, bool glow = false)
    {
        uint Part(int value) => (uint)(value * color.Alpha + 127) / 255;
        return Part(color.Red) | Part(color.Green) << 8 | Part(color.Blue) << 16 | (glow ? 0 : (uint)color.Alpha << 24);
    }

    /// <summary>Starts on the window. The canvas is as large as fits and lies in the middle; (0, 0) is its top left corner.</summary>
    public void Begin(Window window, float width, float height)
    {
        var (w, h) = window.Size;
        float scale = MathF.Min(w / width, h / height);
        var size = new SKSizeI((int)MathF.Round(width * scale), (int)MathF.Round(height * scale));
        Begin(0, SKRectI.Create((w - size.Width) / 2, (h - size.Height) / 2, size.Width, size.Height), width, height);
    }

    public void Begin(Target target, float width, float height) => Begin(target.Frame, SKRectI.Create(target.Width, target.Height), width, height);

    private void Begin(uint frame, SKRectI port, float width, float height)
    {
        // Clips and masks belong to the surface they were opened on.
        Flush();
        _clips.Clear();
        _masks = 0;
        _gl.Disable(EnableCap.ScissorTest);
        _gl.Disable(EnableCap.StencilTest);
        (_port, _canvas, _topFirst) = (port, new SKSize(width, height), frame != 0);
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        _gl.Viewport(port.Left, port.Top, (uint)port.Width, (uint)port.Height);
        _gl.Enable(EnableCap.Blend);
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        _view = Matrix4x4.CreateOrthographicOffCenter(0, width, _topFirst ? 0 : height, _topFirst ? height : 0, -1, 1);
    }

    public void Clear(SKColor color)
    {
        Flush();
        float a = color.Alpha / 255f;
        _gl.ClearColor(color.Red / 255f * a, color.Green / 255f * a, color.Blue / 255f * a, a);
        _gl.Clear(ClearBufferMask.ColorBufferBit);
    }

    /// <summary>Draws the next pictures with a shader of their own, or without one plainly. Set its values after this call.</summary>
    public void Use(Shader? shader)
    {
        if (shader == null && _shader == _plain) return;
        Flush();
        _shader = shader ?? _plain;
        _shader.Use();
    }

    /// <param name="part">The part of the texture, in its pixels.</param>
    /// <param name="place">Carries the unit square to the canvas: size, turn and position in one.</param>
    public void Draw(GpuTexture texture, SKRect part, in Matrix3x2 place, uint ink = uint.MaxValue)
    {
        if (texture != _texture || _count == _pending.Length)
        {
            Flush();
            _texture = texture;
        }
        Vector2 size = new(texture.Width, texture.Height), from = new Vector2(part.Left, part.Top) / size, to = new Vector2(part.Right, part.Bottom) / size;
        Vector2 at = place.Translation, right = new(place.M11, place.M12), down = new(place.M21, place.M22);
        _pending[_count++] = new(at, from, ink);
        _pending[_count++] = new(at + down, new(from.X, to.Y), ink);
        _pending[_count++] = new(at + right + down, to, ink);
        _pending[_count++] = new(at + right, new(to.X, from.Y), ink);
    }

    public void Draw(GpuTexture texture, SKRect part, SKRect place, uint ink = uint.MaxValue) =>
        Draw(texture, part, new Matrix3x2(place.Width, 0, 0, place.Height, place.Left, place.Top), ink);

    public void Draw(GpuTexture texture, SKRect place, uint ink = uint.MaxValue) => Draw(texture, SKRect.Create(texture.Width, texture.Height), place, ink);

    public void Flush()
    {
        if (_count == 0) return;
        _shader.Use().Set("view", _view);
        _gl.BindVertexArray(_layout);
        _gl.BindTexture(TextureTarget.Texture2D, _texture.Id);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _corners);
        _gl.BufferData<Corner>(BufferTargetARB.ArrayBuffer, _pending.AsSpan(0, _count), BufferUsageARB.StreamDraw);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)(_count / 4 * 6), DrawElementsType.UnsignedShort, null);
        _count = 0;
    }

    /// <summary>Makes room for meshes, with an empty depth buffer. A camera's matrix must end with the one returned.</summary>
    public Matrix4x4 BeginMeshes()
    {
        Flush();
        _gl.Enable(EnableCap.DepthTest);
        _gl.Enable(EnableCap.CullFace);
        _gl.FrontFace(_topFirst ? FrontFaceDirection.CW : FrontFaceDirection.Ccw);
        _gl.Clear(ClearBufferMask.DepthBufferBit);
        return Matrix4x4.CreateScale(1, _topFirst ? -1 : 1, 1);
    }

    public void EndMeshes()
    {
        _gl.Disable(EnableCap.DepthTest);
        _gl.Disable(EnableCap.CullFace);
    }

    /// <summary>Keeps what follows inside an upright box, and inside the boxes already open.</summary>
    public void PushClip(SKRect box)
    {
        Flush();
        if (_clips.TryPeek(out var outer) && !box.IntersectsWith(outer)) box = SKRect.Empty;
        else if (_clips.Count > 0) box.Intersect(outer);
        _clips.Push(box);
        Clip();
    }

    public void PopClip()
    {
        Flush();
        _clips.Pop();
        Clip();
    }

    private void Clip()
    {
        if (!_clips.TryPeek(out var box))
        {
            _gl.Disable(EnableCap.ScissorTest);
            return;
        }
        float scale = _port.Width / _canvas.Width;
        int left = (int)MathF.Round(box.Left * scale), right = (int)MathF.Round(box.Right * scale);
        int top = (int)MathF.Round(box.Top * scale), bottom = (int)MathF.Round(box.Bottom * scale);
        _gl.Enable(EnableCap.ScissorTest);
        _gl.Scissor(_port.Left + left, _port.Top + (_topFirst ? top : _port.Height - bottom), (uint)(right - left), (uint)(bottom - top));
    }

    /// <summary>Keeps what follows inside a drawn shape of any form and turn, and inside the masks already open. The same shape closes it.</summary>
    public void PushMask(Action shape)
    {
        Flush();
        if (_masks == 0)
        {
            _gl.Enable(EnableCap.StencilTest);
            _gl.Clear(ClearBufferMask.StencilBufferBit);
        }
        Mask(shape, StencilOp.Incr, _masks + 1);
    }

    public void PopMask(Action shape)
    {
        Flush();
        Mask(shape, StencilOp.Decr, _masks - 1);
        if (_masks == 0) _gl.Disable(EnableCap.StencilTest);
    }

    private void Mask(Action shape, StencilOp change, int level)
    {
        _gl.ColorMask(false, false, false, false);
        _gl.StencilFunc(StencilFunction.Equal, _masks, 0xFF);
        _gl.StencilOp(StencilOp.Keep, StencilOp.Keep, change);
        (var shader, _shader) = (_shader, _cut);
        shape();
        Flush();
        _shader = shader;
        _masks = level;
        _gl.ColorMask(true, true, true, true);
        _gl.StencilFunc(StencilFunction.Equal, _masks, 0xFF);
        _gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Keep);
    }

    public void Dispose()
    {
        _gl.DeleteVertexArray(_layout);
        _gl.DeleteBuffer(_corners);
        _gl.DeleteBuffer(_order);
        _plain.Dispose();
        _cut.Dispose();
        White.Dispose();
    }
}
