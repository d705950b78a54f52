namespace Pembra;

public static class TimedText
{
    /// <summary>Writes the words now, and anew twice a second while the text shows: what tells of time grows old on a screen left open.</summary>
    public static void Follow(this Text label, Func<string> words)
    {
        label.text = words();
        var clock = label.Node.GetOrAdd<OnUpdateComponent>();
        clock.WaitForSeconds = 0.5f; // each wait lasts a frame longer, so whole seconds would be skipped now and then
        clock.OnUpdateAction = () => label.text = words();
    }
}
