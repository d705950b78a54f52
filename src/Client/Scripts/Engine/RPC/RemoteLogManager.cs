namespace Pembra;

public record LogEntry(string cat, string msg);

/// <summary>Sends diagnostic lines to the server, a batch every few seconds, when the server asks for them.</summary>
public class RemoteLogManager : SceneSingleton<RemoteLogManager>
{
    const int MaxQueuedLog = 2000;
    const int WaitBeforeSend = 5;
    const int batchSize = 50;

    static readonly Queue<LogEntry> queuedRequests = new(16); // outlives a restart, which is when its lines matter most
    List<LogEntry>? current;
    bool remoteLogEnabled;
    bool running;
    bool stop;

    static RemoteLogManager() => GameClient.Restarted += queuedRequests.Clear;

    protected override void AfterAwake() => remoteLogEnabled = Runtime.getOrDefaultBool(GameConst.RUNTIME_ENABLE_REMOTE_LOG, false);
    protected override void BeforeDestroy() => stop = true;

    public static void log(string category, string message)
    {
        if (Exists) Instance.Log(category, message);
    }

    public void Log(string category, string message)
    {
        if (queuedRequests.Count > MaxQueuedLog) return;
        queuedRequests.Enqueue(new LogEntry(category, message));
        if (!remoteLogEnabled || running) return;
        running = true;
        StartRoutine(Send());
    }

    static List<LogEntry>? Drain()
    {
        List<LogEntry> batch = [];
        while (batch.Count < batchSize && queuedRequests.TryDequeue(out var entry)) batch.Add(entry);
        return batch.Count > 0 ? batch : null;
    }

    IEnumerator Send()
    {
        while (!stop)
        {
            yield return Wait.Seconds(WaitBeforeSend);
            var batch = current ??= Drain();
            if (batch is null) break;
            JRPC.CallUnReliable<RawResponse>(Rpc.Methods.Log.Debug_MethodName,
                new() { [Rpc.Methods.Log.Debug_Param_logs] = batch }).Subscribe(
                _ =>
                {
                    if (current == batch) current = null; // a late answer to an older batch says nothing about this one
                },
                _ => { }); // the batch stays and goes out again
        }
        running = false;
    }
}
