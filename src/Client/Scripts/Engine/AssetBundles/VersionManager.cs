namespace Pembra;

/// <summary>Asks the server which files make up the game today.</summary>
public class VersionManager : SceneSingleton<VersionManager>
{
    public const string METHOD = "meta.currentVersion";

    public Rpc.Version? VersionInfo { get; private set; }

    protected override void BeforeDestroy() => RPCLoader.ServerVersion = null;

    /// <summary>Joins the batch that is being collected; the callback runs whether or not the call succeeds.</summary>
    public void InitVersionData(Action? completionCallback)
    {
        var parameters = new Dictionary<string, object?>
        {
            ["clientVer"] = PluginFunctions.GetBundleVersion(),
            ["platform"] = (int)GameConst.PLATFORM,
            ["localeCode"] = (int)LocManager.DefaultLocaleCode,
        };
        JRPC.AddBatchCall(METHOD, parameters, (success, answer) =>
        {
            if (success && answer.TryDataAsObject(out Rpc.Version? version))
            {
                VersionInfo = version;
                RPCLoader.ServerVersion = version?.ServerVer;
            }
            completionCallback?.Invoke();
        });
    }
}
