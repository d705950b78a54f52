namespace Stage;

public enum Key { Escape, Enter, Backspace, Delete, Left, Right, Home, End, Paste, Copy, Cut, SelectAll, F1 }

/// <summary>What takes the keyboard while it has the focus.</summary>
public interface ITypist
{
    void KeyDown(Key key);

    void Type(string text);

    /// <summary>What an input method has so far; not yet part of the text.</summary>
    void Compose(string text);
}

/// <summary>Keys and typed text, queued by the host and handed on in order at the start of the next frame.</summary>
public static class Keys
{
    enum Kind { Down, Up, Text, Composition }

    static readonly Queue<(Kind Kind, Key Key, string Text)> Queued = new();
    static int down, up;

    public static ITypist? Focus { get; set; }

    /// <summary>In this frame.</summary>
    public static bool WentDown(Key key) => (down >> (int)key & 1) != 0;
    public static bool WentUp(Key key) => (up >> (int)key & 1) != 0;

    public static void QueueDown(Key key) => Queued.Enqueue((Kind.Down, key, ""));
    public static void QueueUp(Key key) => Queued.Enqueue((Kind.Up, key, ""));
    public static void QueueText(string text) => Queued.Enqueue((Kind.Text, default, text));
    public static void QueueComposition(string text) => Queued.Enqueue((Kind.Composition, default, text));

    internal static void Dispatch()
    {
        down = up = 0;
        while (Queued.TryDequeue(out var next))
        {
            try { HandOn(next.Kind, next.Key, next.Text); }
            catch (Exception error) { Log.Error($"{Focus} failed on a key", error); }
        }
    }

    internal static void Clear()
    {
        Queued.Clear();
        down = 0;
        up = 0;
        Focus = null;
    }

    static void HandOn(Kind kind, Key key, string text)
    {
        switch (kind)
        {
            case Kind.Down:
                down |= 1 << (int)key;
                Focus?.KeyDown(key);
                break;
            case Kind.Up: up |= 1 << (int)key; break;
            case Kind.Text: Focus?.Type(text); break;
            case Kind.Composition: Focus?.Compose(text); break;
        }
    }
}
