using SDL;
using static SDL.SDL3;

namespace Stage.Screen;

/// <summary>Hands every event of the window to the world, in order. Nothing is polled for its state, so no quick tap is lost.</summary>
sealed unsafe class WindowEvents : IDisposable
{
    /// <summary>
    /// The button after another window has ended its press. SDL may miss its release there, and then leaves out the next press; only
    /// asking for its state tells. Pressed in another window, it counts as held until it is let go there.
    /// </summary>
    enum Hold { None, Held, LetGo }

    const int ForgettingMilliseconds = 200;

    readonly Window window;
    readonly DesktopNotifier? notifier;
    readonly Dictionary<SDL_Scancode, Key> heldKeys = [];
    InputField? typist;
    Rect? typingAt;
    bool startsAnew;
    ulong forgetsUntil;
    Hold hold;

    public WindowEvents(Window window)
    {
        this.window = window;
        Clipboard.Desktop = (() => SDL_GetClipboardText() ?? "", text => SDL_SetClipboardText(text));
        Keys.ResetInputMethod = () => startsAnew |= HasKeyboard; // without it, an input method forgets by itself
        Platform.OpenLink = address => SDL_OpenURL(address.AbsoluteUri);
        Platform.Notifier = notifier = DesktopNotifier.Find(RaiseWindow);
        Platform.KeepScreenAwake = awake => _ = awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
        Platform.KeepScreenAwake(false);
    }

    bool HasKeyboard => SDL_GetKeyboardFocus() == window.Handle;

    public void Poll()
    {
        FollowFocus();
        notifier?.Poll();
        var before = hold;
        bool isDown = before != Hold.None && IsDown(SDL_GetGlobalMouseState(null, null));
        SDL_Event next;
        while (SDL_PollEvent(&next)) Handle(next);
        if (hold != before) return; // the events have told it
        if (hold == Hold.Held && !isDown) hold = Hold.LetGo;
        else if (hold == Hold.LetGo && isDown) StandInForPress();
    }

    public void Dispose()
    {
        Clipboard.Desktop = null;
        Keys.ResetInputMethod = null;
        notifier?.Clear();
        Platform.Notifier = null;
    }

    void RaiseWindow()
    {
        SDL_RestoreWindow(window.Handle);
        SDL_RaiseWindow(window.Handle);
    }

    void Handle(SDL_Event next)
    {
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                World.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                hold = IsDown(SDL_GetMouseState(null, null)) ? Hold.Held : Hold.None;
                Pointer.QueueCancel();
                Keys.QueueCompositionEnd();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                World.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                World.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Pointer.QueueMove(ToCanvas(next.motion.x, next.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when next.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Pointer.QueuePress(ToCanvas(next.button.x, next.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when next.button.Button == SDLButton.SDL_BUTTON_LEFT:
                if (hold == Hold.LetGo && next.button.which != SDL_TOUCH_MOUSEID) StandInForPress(); // a finger's is never left out
                hold = Hold.None;
                Pointer.QueueRelease(ToCanvas(next.button.x, next.button.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Pointer.QueueWheel(ToCanvas(next.wheel.mouse_x, next.wheel.mouse_y), new(next.wheel.x, next.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(next.key) is { } key:
                heldKeys[next.key.scancode] = key;
                Keys.QueueDown(key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP when heldKeys.Remove(next.key.scancode, out var key): // Control may have gone up first
                Keys.QueueUp(key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Keys.QueueText(next.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Keys.QueueComposition(next.edit.GetText() ?? "");
                break;
        }
    }

    void StandInForPress()
    {
        if (SDL_GetMouseFocus() != window.Handle)
        {
            hold = Hold.Held;
            return;
        }
        float x, y;
        SDL_GetMouseState(&x, &y);
        Pointer.QueuePress(ToCanvas(x, y));
        hold = Hold.None;
    }

    static bool IsDown(SDL_MouseButtonFlags buttons) => (buttons & SDL_MouseButtonFlags.SDL_BUTTON_LMASK) != 0;

    static Key? KeyOf(SDL_KeyboardEvent press)
    {
        // Control with Alt is how some keyboards type letters.
        bool command = (press.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && (press.mod & SDL_Keymod.SDL_KMOD_ALT) == 0;
        return press.key switch
        {
            SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_F1 => Key.F1,
            SDL_Keycode.SDLK_V when command => Key.Paste,
            SDL_Keycode.SDLK_C when command => Key.Copy,
            SDL_Keycode.SDLK_X when command => Key.Cut,
            SDL_Keycode.SDLK_A when command => Key.SelectAll,
            _ => null,
        };
    }

    /// <summary>
    /// Text comes only while a field has the focus, and an input method is told where the caret is. X11's miss the next letter if text
    /// input stops while they still have something to send: the release of a key, or what they were told to forget.
    /// </summary>
    void FollowFocus()
    {
        var field = Keys.Focus as InputField;
        if (field != typist || startsAnew)
        {
            if (Keys.IsHeldInField) return;
            SDL_StopTextInput(window.Handle); // to clear a composition alone, as SDL offers, doesn't reach all of them
            if (field is null && startsAnew)
            {
                SDL_StartTextInput(window.Handle);
                forgetsUntil = SDL_GetTicks() + ForgettingMilliseconds;
            }
            (typist, typingAt, startsAnew) = (field, null, false);
        }
        if (field is null && SDL_TextInputActive(window.Handle) && SDL_GetTicks() > forgetsUntil) SDL_StopTextInput(window.Handle);
        if (field?.CaretRect is not { } caret || caret == typingAt) return;
        if (typingAt != null && !HasKeyboard) return; // here too they would miss it
        typingAt = caret;
        var corner = Vector2.Transform(new(caret.Min.X, caret.Max.Y), CanvasToWindow());
        var size = Vector2.Abs(Vector2.TransformNormal(caret.Size, CanvasToWindow()));
        var area = new SDL_Rect { x = (int)corner.X, y = (int)corner.Y, w = (int)size.X, h = (int)size.Y };
        SDL_SetTextInputArea(window.Handle, &area, 0);
        if (!SDL_TextInputActive(window.Handle)) SDL_StartTextInput(window.Handle);
    }

    Vector2 ToCanvas(float x, float y)
    {
        Matrix3x2.Invert(CanvasToWindow(), out var back);
        return Vector2.Transform(new(x, y), back);
    }

    Matrix3x2 CanvasToWindow()
    {
        var port = window.Port(Display.Size);
        float scale = port.Width / Display.Size.X;
        return new Matrix3x2(scale, 0, 0, -scale, port.MidX, port.MidY) * (1 / SDL_GetWindowPixelDensity(window.Handle));
    }
}
