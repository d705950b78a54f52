namespace Pembra.Server;

/// <summary>The trouble that the console has ordered. None of it outlasts the server.</summary>
public sealed class Mishaps
{
    int requestsToLose;
    int answersToLose;
    int waitingDownloads;

    public bool Maintenance { get; set; }
    public bool UpgradeRequired { get; set; }
    public bool StoreOutage { get; set; }

    /// <summary>A raid boss is sure to lie in wait behind the next victory that allows one.</summary>
    public bool Ambush { get; set; }

    /// <summary>Refuses the next call, or the next one of that method.</summary>
    public (GameErrorCodes Code, string? Method)? NextFailure { get; set; }

    /// <summary>Answers every call in place of its method: what a call costs when the server has nothing to do.</summary>
    public object? ReadyAnswer { get; set; }

    /// <summary>Downloads whose path has this in it are kept waiting.</summary>
    public string? HeldPath { get; set; }

    public int WaitingDownloads => HeldPath is null ? 0 : Volatile.Read(ref waitingDownloads);

    public void LoseRequest() => Volatile.Write(ref requestsToLose, 1);
    public void LoseAnswer() => Volatile.Write(ref answersToLose, 1);

    /// <summary>Takes back what was ordered for the next call.</summary>
    public void Spare()
    {
        NextFailure = null;
        requestsToLose = 0;
        answersToLose = 0;
    }

    internal bool RequestIsLost() => Interlocked.Exchange(ref requestsToLose, 0) > 0;
    internal bool AnswerIsLost() => Interlocked.Exchange(ref answersToLose, 0) > 0;

    internal async Task Hold(string path, CancellationToken aborted)
    {
        if (!IsHeld()) return;
        Interlocked.Increment(ref waitingDownloads);
        while (IsHeld() && !aborted.IsCancellationRequested) await Task.Delay(10, CancellationToken.None);
        Interlocked.Decrement(ref waitingDownloads);

        bool IsHeld() => HeldPath is { } part && path.Contains(part);
    }

    internal void Strike(Request request)
    {
        if (NextFailure is not var (code, method) || (method != null && !request.Holds(method))) return;
        NextFailure = null;
        throw new GameError(code);
    }
}
