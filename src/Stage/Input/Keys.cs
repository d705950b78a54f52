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
    enum Kind { Down, Up, Text, Composition, CompositionEnd }

    static readonly Queue<(Kind Kind, Key Key, string Text)> Queued = new();
    static int down, up, heldInField;
    static string composed = "", takenOver = "";

    public static ITypist? Focus
    {
        get;
        set
        {
            if (field == value) return;
            EndComposition();
            field = value;
        }
    }

    /// <summary>Makes an input method forget what it was composing; the host sets it.</summary>
    internal static Action? ResetInputMethod { get; set; }

    /// <summary>A key is still down that was pressed in a field.</summary>
    internal static bool IsHeldInField => heldInField != 0;

    /// <summary>In this frame.</summary>
    public static bool WentDown(Key key) => (down >> (int)key & 1) != 0;

    /// <summary>In this frame. A key that was pressed in a field does nothing else.</summary>
    public static bool WentUp(Key key) => (up >> (int)key & 1) != 0;

    public static void QueueDown(Key key) => Queued.Enqueue((Kind.Down, key, ""));
    public static void QueueUp(Key key) => Queued.Enqueue((Kind.Up, key, ""));
    public static void QueueText(string text) => Queued.Enqueue((Kind.Text, default, text));
    public static void QueueComposition(string text) => Queued.Enqueue((Kind.Composition, default, text));

    /// <summary>The input method forgets what it has so far, as when another window takes the keyboard.</summary>
    public static void QueueCompositionEnd() => Queued.Enqueue((Kind.CompositionEnd, default, ""));

    /// <summary>What an input method has so far counts as typed, and it starts anew.</summary>
    public static void EndComposition()
    {
        if (composed == "") return;
        (takenOver, composed) = (composed, "");
        ResetInputMethod?.Invoke();
        Focus?.Type(takenOver);
    }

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
        composed = takenOver = "";
        Focus = null;
        down = up = heldInField = 0;
    }

    static void HandOn(Kind kind, Key key, string text)
    {
        int bit = 1 << (int)key;
        switch (kind)
        {
            case Kind.Down:
                down |= bit;
                if (Focus is null) break;
                heldInField |= bit;
                Focus.KeyDown(key);
                break;
            case Kind.Up:
                up |= bit & ~heldInField;
                heldInField &= ~bit;
                break;
            case Kind.Text when text == takenOver: // some input methods still send what they were told to forget
                takenOver = "";
                break;
            case Kind.Text:
                composed = "";
                Focus?.Type(text);
                break;
            case Kind.Composition:
                composed = text;
                if (text != "") takenOver = "";
                Focus?.Compose(text);
                break;
            case Kind.CompositionEnd: EndComposition(); break;
        }
    }
}
