namespace Pembra.Server;

/// <summary>Refuses a call. Whatever the call had changed until then is dropped.</summary>
public sealed class GameError(GameErrorCodes code, string? message = null) : Exception(message ?? code.Name())
{
    public GameErrorCodes Code => code;

    /// <summary>Values for the placeholders of the text that the player reads.</summary>
    public Dictionary<string, string>? Placeholders { get; init; }

    internal byte[] ToAnswer() => Json.Bytes(new { errCode = code, errMsg = Message, eps = Placeholders });
}
