namespace Stage;

/// <summary>The numbers travel to the server in debug reports.</summary>
public enum WebRequestState { New, Queued, UnderWay, Finished, Error, Aborted, ConnectionTimedOut, TimedOut }

/// <summary>One HTTP exchange for <see cref="Http.Send"/>: a POST when it has a body, else a GET.</summary>
public sealed class WebRequest(string url)
{
    internal readonly CancellationTokenSource Cancellation = new();

    public string Url => url;
    public byte[]? Body { get; init; }
    public OrderedDictionary<string, string> Headers { get; init; } = [];
    public float ConnectTimeout { get; init; } = 20;
    public float Timeout { get; init; } = 60;
    public bool KeepAlive { get; init; } = Http.KeepAlive;

    /// <summary>A longer answer is an error, so that no server can fill the memory.</summary>
    public int MaxLength { get; init; } = 256 << 20;

    public WebRequestState State { get; internal set; }
    public int Status { get; internal set; }
    public byte[] Data { get; internal set; } = [];
    public long Downloaded { get; internal set; }

    /// <summary>The size that the server announced; 0 while unknown.</summary>
    public long Length { get; internal set; }

    public bool IsDone => State >= WebRequestState.Finished;
    public bool IsSuccess => State == WebRequestState.Finished && Status == 200;

    internal Dictionary<string, string> AnswerHeaders { get; } = new(StringComparer.OrdinalIgnoreCase);

    public string? AnswerHeader(string name) => AnswerHeaders.GetValueOrDefault(name);

    /// <summary>Gives the request up: its completion is never called.</summary>
    public void Abort()
    {
        if (IsDone) return;
        State = WebRequestState.Aborted;
        Cancellation.Cancel();
    }
}
