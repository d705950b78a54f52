/*
 * Asks for the runtime data and the version data in one batch and repeats this until both are
 * there, since later steps rely on them. A client that needs an upgrade gets the store dialog and
 * halts. For others, InitialSetup carries the server's switches over to RPCLoader, Http and
 * ServerUrlManager.
 */
using static Pembra.GameConst;

namespace Pembra;

/// <summary>The first word with the server: its switches and today's files. A client that is too old gets no further.</summary>
public class ServerMetaInitAction : InitAction
{
    public override IEnumerator StartupInitAction()
    {
        NotificationCenter.RaiseInitProgress(10);
        var runtime = AddToGame<Runtime>();
        var versions = AddToGame<VersionManager>();
        while (true)
        {
            // A new latch for each round keeps the counts of a failed round from opening the next
            // one too early.
            var latch = new CountDownLatch(2);
            runtime.InitRuntimeData(() => latch.CountDown(), _ => { });
            versions.InitVersionData(() => latch.CountDown());
            bool failed = false;
            JRPC.SendBatch(() => failed = true);
            while (latch.Remains() && !failed) yield return null;
            // The data decides, not the latch, because a failed batch ends the wait as well.
            if (runtime.Success && versions.VersionInfo != null) break;

            // A refusing server is not flooded, and its notice is read first.
            do yield return Wait.Seconds(1);
            while (PopupManager.Instance.AnyOpenDialogs());
        }

        if (versions.VersionInfo.NeedUpgrade)
        {
            OpenUpgradeDialog(openUpgrade);
            yield return Halt();
        }
        InitialSetup();
    }

    static void openUpgrade()
    {
        if (OpenStorePage()) Game.Reload();
    }

    static void InitialSetup()
    {
        ServerUrlManager.Instance.SetUpElbDnsResolver(Runtime.getOrDefaultString(RUNTIME_CHINA_ELB_RESOLVER, "") ?? "");
        RPCLoader.ConnectTimeout = Positive(RUNTIME_JRPC_CONNECT_TIMEOUT) ?? RPCLoader.ConnectTimeout;
        RPCLoader.HttpTimeout = Positive(RUNTIME_JRPC_HTTP_TIMEOUT) ?? RPCLoader.HttpTimeout;
        RPCLoader.JrpcTimeout = Positive(RUNTIME_JRPC_METHOD_TIMEOUT) ?? RPCLoader.JrpcTimeout;
        RPCLoader.DebugConnect = Runtime.getOrDefaultBool(RUNTIME_JRPC_DEBUG_CONNECT, false);
        Http.IdleSeconds = Positive(RUNTIME_JRPC_HTTP_IDEL) ?? Http.IdleSeconds;
        // The server can only switch keep-alive off here, and can only switch
        // NoKeepAliveWhenProxyed on below; a false from it changes neither.
        Http.KeepAlive &= !Runtime.getOrDefaultBool(RUNTIME_JRPC_DISABLE_KEEP_ALIVE, false);
        Http.ConnectionsPerHost = Positive(RUNTIME_JRPC_MAX_CONNECTION_PER_HOME) ?? Http.ConnectionsPerHost;
        RPCLoader.ConnectStats = Positive(RUNTIME_JRPC_CONNECT_STATS) ?? RPCLoader.ConnectStats;
        RPCLoader.NoKeepAliveWhenProxyed |= Runtime.getOrDefaultBool(RUNTIME_JRPC_DISABLE_KEEP_ALIVE_CN_PROXY, false);
        ServerUrlManager.Instance.AfterRuntimeLoad();
    }

    /// <summary>
    /// The default of 0 makes a missing key, 0 and a negative number alike give null, and the
    /// callers then keep their present value: 15 gives 15, -1 gives null.
    /// </summary>
    static int? Positive(string key)
    {
        int value = Runtime.getOrDefaultInteger(key, 0);
        return value > 0 ? value : null;
    }
}
