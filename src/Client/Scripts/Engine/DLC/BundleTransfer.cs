namespace Pembra;

/// <summary>One bundle file on its way into the cache. All who want the same file at the same time share one transfer.</summary>
public sealed class BundleTransfer
{
    readonly Dictionary<string, BundleTransfer> running;
    readonly string name;
    WebRequest? httpRequest;
    string? digest;
    int retryCount, users;

    BundleTransfer(Dictionary<string, BundleTransfer> running, string name)
    {
        this.running = running;
        this.name = name;
    }

    /// <summary>None while it runs.</summary>
    public bool? Succeeded { get; private set; }

    public float Progress => httpRequest is { Length: > 0 } request ? (float)request.Downloaded / request.Length : 0;

    string? ListedDigest => AssetsManifestManager.ChecksDigests ? AssetsManifestManager.Instance.GetAssetFileHash(name) ?? "" : null;

    public static BundleTransfer Join(string name)
    {
        var running = AssetBundleManager.Instance.Transfers;
        if (!running.TryGetValue(name, out var transfer))
        {
            running[name] = transfer = new BundleTransfer(running, name);
            transfer.Attempt();
        }
        transfer.users++;
        return transfer;
    }

    /// <summary>When the last user leaves, the request is given up; a file that has arrived is still unpacked and checked.</summary>
    public void Leave()
    {
        if (--users > 0 || httpRequest is not { IsDone: false }) return;
        httpRequest.Abort();
        End(false);
    }

    void Attempt()
    {
        if (!SafeFiles.TryResolve(AssetsManifestManager.CachePath, name, out string cachePath))
        {
            Fail("its name leaves the cache folder");
            return;
        }
        digest = ListedDigest;
        httpRequest = Http.Send(new WebRequest(AssetsManifestManager.DownloadPath + name), request =>
        {
            if (request.IsSuccess && request.Data.Length > 0)
                MainThread.Offload(() => Lzma.UnpackTo(cachePath, request.Data, digest), Unpacked);
            else if (++retryCount < AssetBundleDownloadAndDecompress.RETRY_COUNT) Attempt();
            else Fail($"no answer in {retryCount} attempts");
        });
    }

    void Unpacked(string? mistake)
    {
        if (mistake == Lzma.WrongDigest && users > 0)
        {
            if (digest != ListedDigest) // another download has had the list renewed meanwhile
            {
                Attempt();
                return;
            }
            if (AssetsManifestManager.Instance.RenewDigests(then: Attempt)) return;
        }
        if (mistake != null)
        {
            Fail(mistake);
            return;
        }
        End(true);
        AssetBundleUtil.DeleteOldAssetBundleByKey(name, AssetsManifestManager.CachePath);
    }

    void Fail(string reason)
    {
        Log.Warning($"Bundle {name} is refused: {reason}");
        End(false);
    }

    void End(bool success)
    {
        Succeeded = success;
        running.Remove(name);
    }
}
