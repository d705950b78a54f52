using System.Text.RegularExpressions;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Stage.Screen;

/// <summary>This machine can't show the game: no display, or no OpenGL 3.3.</summary>
public sealed class NoScreenException(string message) : Exception(message);

/// <summary>The game's window with OpenGL 3.3 in it. Hidden, it needs no display at all.</summary>
public sealed unsafe class Window : IDisposable
{
    const int LeastWidth = 225, LeastHeight = 400;

    readonly SDL_GLContextState* context;
    ulong nextFrame;

    /// <summary>The one context of a process that only draws pictures.</summary>
    public static Window Hidden => field ??= new("", 16, 16, hidden: true);

    public GL GL { get; }

    internal SDL_Window* Handle { get; }

    /// <summary>Size in pixels, which on some desktops are finer than the units of the mouse.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return (width, height);
        }
    }

    public Window(string title, int width, int height, bool hidden = false)
    {
        if (hidden) SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"); // the list of candidates is the desktop's
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "display");
        if (!hidden && SDL_GetCurrentVideoDriver() is "offscreen" or "dummy") throw new NoScreenException("No display was found.");

        float scale = hidden ? 1 : Fit(width, height);
        width = (int)(width * scale);
        height = (int)(height * scale);
        Handle = Open(title, width, height);
        Check(Handle != null, "window");
        if (!hidden) SDL_SetWindowMinimumSize(Handle, LeastWidth, LeastHeight);
        context = SDL_GL_CreateContext(Handle);
        Check(context != null, "OpenGL 3.3");
        SDL_GL_SetSwapInterval(hidden ? 0 : 1);
        GL = GL.GetApi(name => SDL_GL_GetProcAddress(name));
    }

    /// <summary>The pixels that a surface takes when it is made as large as fits and laid in the middle.</summary>
    public SKRectI Port(Vector2 surface)
    {
        var (width, height) = Size;
        var size = Vector2.Max(Vector2.One, Vector2.Round(surface * MathF.Min(width / surface.X, height / surface.Y)));
        return SKRectI.Create((width - (int)size.X) / 2, (height - (int)size.Y) / 2, (int)size.X, (int)size.Y);
    }

    /// <summary>Draws on whichever thread asks; afterwards the context is free for the next.</summary>
    public T Borrow<T>(Func<T> draw)
    {
        Check(SDL_GL_MakeCurrent(Handle, context), "OpenGL on this thread");
        try { return draw(); }
        finally { SDL_GL_MakeCurrent(Handle, null); }
    }

    /// <summary>Tells the user in a box of the desktop's own, where there is a desktop.</summary>
    public static void Alert(string title, string message)
    {
        string lines = Regex.Replace(message, @"(.{60}\S*) ", "$1\n"); // the box is as wide as its longest line
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, lines, null);
    }

    public void SetIcon(string file)
    {
        using var codec = SKCodec.Create(file);
        using var picture = SKBitmap.Decode(codec, codec.Info.WithColorType(SKColorType.Rgba8888).WithAlphaType(SKAlphaType.Unpremul));
        var surface = SDL_CreateSurfaceFrom(
            picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(Handle, surface);
        SDL_DestroySurface(surface);
    }

    public void Show() => SDL_GL_SwapWindow(Handle);

    /// <summary>Shows nothing but a colour.</summary>
    public void ShowPlain(Color color)
    {
        GL.ClearColor(color.R, color.G, color.B, 1);
        GL.Clear(ClearBufferMask.ColorBufferBit);
        Show();
    }

    /// <summary>Sleeps where frames would come faster than wanted, for not every screen makes the program wait.</summary>
    public void Pace(int framesPerSecond)
    {
        ulong now = SDL_GetTicksNS();
        if (now < nextFrame) SDL_DelayNS(nextFrame - now);
        nextFrame = Math.Max(nextFrame, now) + 1_000_000_000ul / (ulong)framesPerSecond;
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(Handle);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    static SDL_Window* Open(string title, int width, int height)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0); // it only shows finished pictures
        return SDL_CreateWindow(title, width, height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
    }

    /// <summary>The desktop's scale, less where the screen is too small for it.</summary>
    static float Fit(int width, int height)
    {
        var display = SDL_GetPrimaryDisplay();
        float scale = SDL_GetDisplayContentScale(display);
        if (scale <= 0) scale = 1;
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(display, &free)) return scale;
        return MathF.Min(scale, MathF.Min(free.w * 0.98f / width, free.h * 0.94f / height));
    }

    static void Check(bool ok, string what)
    {
        if (!ok) throw new NoScreenException($"No {what}: {SDL_GetError()}");
    }
}
