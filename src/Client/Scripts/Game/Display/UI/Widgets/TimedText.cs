namespace Pembra;

public static class TimedText
{
    /// <summary>Writes the words now, and anew each second while the text shows: what tells of time grows old on a screen left open.</summary>
    public static void Follow(this Text label, Func<string> words)
    {
        label.text = words();
        var clock = label.Node.GetOrAdd<OnUpdateComponent>();
        clock.WaitForSeconds = 1;
        clock.OnUpdateAction = () => label.text = words();
    }
}
