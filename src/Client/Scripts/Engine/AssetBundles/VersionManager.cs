using static Pembra.Rpc.Methods.Meta;

namespace Pembra;

/// <summary>Asks the server which files make up the game today.</summary>
public class VersionManager : SceneSingleton<VersionManager>
{
    public const string METHOD = CurrentVersion_MethodName;

    public Rpc.Version? VersionInfo { get; private set; }

    protected override void BeforeDestroy() => RPCLoader.ServerVersion = null;

    /// <summary>Joins the batch that is being collected; the callback runs whether or not the call succeeds.</summary>
    public void InitVersionData(Action? completionCallback)
    {
        var parameters = new Dictionary<string, object?>
        {
            [CurrentVersion_Param_clientVer] = PluginFunctions.GetBundleVersion(),
            [CurrentVersion_Param_platform] = (int)GameConst.PLATFORM,
            [CurrentVersion_Param_localeCode] = (int)LocManager.DefaultLocaleCode,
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
