namespace Stage;

/// <summary>Shows short notices outside the game's window.</summary>
public interface INotifier
{
    /// <param name="opened">Runs on the main thread when the player clicks the notice.</param>
    void Show(string title, string message, Action opened);

    /// <summary>Takes down those that still show.</summary>
    void Clear();
}
