namespace Pembra;

/// <summary>
/// A file of JSON lines in the player's folder, for usage events or crash reports. Nothing leaves the machine unless the
/// deployment names an address for it.
/// </summary>
public sealed class Journal(string fileName)
{
    const long LargestFile = 1 << 20; // then it becomes the ".old" one

    public static readonly Journal Usage = new("usage.jsonl"), Crashes = new("crashes.jsonl");

    readonly Lock gate = new();

    static Journal() => GameClient.Restarted += () => Usage.User = Crashes.User = null;

    public string FilePath => Path.Join(Folders.Persistent, "reports", fileName);

    /// <summary>The player whom the lines are about.</summary>
    public string? User { get; set; }

    /// <summary>May be called from any thread. A report that can't be written is lost: it must never disturb the game.</summary>
    public void Write(string type, string name, Dictionary<string, object?> properties)
    {
        byte[] line = [.. Json.Bytes(new { time = DateTimeUtils.CurrentTimeSeconds(), type, name, user = User, properties }), (byte)'\n'];
        lock (gate)
        {
            try
            {
                IOUtils.mkdirsIfNotExits(FilePath);
                if (new FileInfo(FilePath) is { Exists: true, Length: > LargestFile })
                    File.Move(FilePath, FilePath + ".old", overwrite: true);
                File.AppendAllBytes(FilePath, line);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return;
            }
        }
        if (Deployment.Current.ReportUrl is { Length: > 0 } url)
            MainThread.Post(() => Http.Send(new WebRequest(url) { Body = line }, _ => { }));
    }
}
