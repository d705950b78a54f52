namespace Pembra;

/// <summary>A request in its list. How its row stands is kept here, since its cell may show another request by then.</summary>
public abstract class RequestRow
{
    const float ShutHeight = 188, OpenHeight = 253;

    /// <summary>The id of whoever asks.</summary>
    public abstract string AskerId { get; }

    public bool ShowActions { get; set; }

    /// <summary>Accepted or ignored; it may still be fading.</summary>
    public bool IsAnswered { get; set; }
    public bool ItemRemoved { get; set; }

    public float Height => this switch
    {
        { ItemRemoved: true } => 0,
        { ShowActions: true } => OpenHeight,
        _ => ShutHeight,
    };
}
