using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Stage.Screen;

/// <summary>The game's window with OpenGL 3.3 in it. Hidden, it needs no display at all.</summary>
public sealed unsafe class Window : IDisposable
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private ulong _next;

    public GL GL { get; }

    /// <param name="smooth">Smooths the edges of meshes drawn straight to the window, with four samples a pixel.</param>
    public Window(string title, int width, int height, bool hidden = false, bool smooth = false)
    {
        if (hidden) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "screen");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLEBUFFERS, smooth ? 1 : 0);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_MULTISAMPLESAMPLES, smooth ? 4 : 0);

        float scale = hidden ? 1 : Fit(width, height);
        _window = SDL_CreateWindow(title, (int)(width * scale), (int)(height * scale),
            SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        Check(_window != null, "window");
        _context = SDL_GL_CreateContext(_window);
        Check(_context != null, "OpenGL 3.3");
        SDL_GL_SetSwapInterval(hidden ? 0 : 1);
        GL = GL.GetApi(name => SDL_GL_GetProcAddress(name));
    }

    /// <summary>The desktop's scale, less where the screen is too small for it.</summary>
    private static float Fit(int width, int height)
    {
        var display = SDL_GetPrimaryDisplay();
        float scale = SDL_GetDisplayContentScale(display);
        if (scale <= 0) scale = 1;
        SDL_Rect free;
        if (!SDL_GetDisplayUsableBounds(display, &free)) return scale;
        return MathF.Min(scale, MathF.Min(free.w * 0.98f / width, free.h * 0.94f / height));
    }

    /// <summary>Size in pixels, which on some desktops are finer than the units of the mouse.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>Takes the next event; ask until there is none, every frame.</summary>
    public static bool Next(out SDL_Event next)
    {
        fixed (SDL_Event* e = &next) return SDL_PollEvent(e);
    }

    /// <summary>Shows what was drawn. Sleeps where frames would come faster than wanted, for not every screen makes the program wait.</summary>
    public void Show(int framesPerSecond = 0)
    {
        SDL_GL_SwapWindow(_window);
        if (framesPerSecond <= 0) return;
        ulong now = SDL_GetTicksNS(), step = 1_000_000_000ul / (ulong)framesPerSecond;
        if (now < _next) SDL_DelayPrecise(_next - now);
        _next = Math.Max(_next, now) + step;
    }

    private static void Check(bool ok, string what)
    {
        if (!ok) throw new InvalidOperationException($"No {what}: {SDL_GetError()}");
    }

    public void Dispose()
    {
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
