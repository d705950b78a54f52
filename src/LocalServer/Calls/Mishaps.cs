namespace Pembra.Server;

/// <summary>The trouble that the console has ordered. None of it outlasts the server.</summary>
public sealed class Mishaps
{
    int requestsToLose;
    int answersToLose;

    public bool Maintenance { get; set; }
    public bool UpgradeRequired { get; set; }
    public bool StoreOutage { get; set; }

    /// <summary>Refuses the next call, or the next one of that method.</summary>
    public (GameErrorCodes Code, string? Method)? NextFailure { get; set; }

    /// <summary>Answers every call in place of its method: what a call costs when the server has nothing to do.</summary>
    public object? ReadyAnswer { get; set; }

    public void LoseRequest() => Volatile.Write(ref requestsToLose, 1);
    public void LoseAnswer() => Volatile.Write(ref answersToLose, 1);

    internal bool RequestIsLost() => Interlocked.Exchange(ref requestsToLose, 0) > 0;
    internal bool AnswerIsLost() => Interlocked.Exchange(ref answersToLose, 0) > 0;

    internal void Strike(Request request)
    {
        if (Maintenance) throw new GameError(GameErrorCodes.ServerMaintain);
        if (NextFailure is not var (code, method) || (method != null && !request.Holds(method))) return;
        NextFailure = null;
        throw new GameError(code);
    }
}
