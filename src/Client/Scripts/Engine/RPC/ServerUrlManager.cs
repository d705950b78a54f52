/*
 * Decides where RPC calls are sent and which root address downloads start from. ServerEndPoint
 * invokes the endPointProvider delegate on each read, so swapping the delegate reroutes the next
 * call: AfterAwake sets the global endpoint, while ResetWithUserPrefProxy and SetUpProxy can put
 * the regular CN endpoint or a CnProxy in its place. PullHost is a polling coroutine that asks
 * ElbDnsResolver for hosts and fills dynamicEndpoint, which reaches callers through
 * CnRegularServerEndpoint. A resolver must be picked before that loop sends its first request.
 */
using System.Text;
using Pembra.Rpc;

namespace Pembra;

public record ServerUrl(string Server, bool Proxyed = false);

/// <summary>Knows where the next call goes and where downloads come from.</summary>
public class ServerUrlManager : SceneSingleton<ServerUrlManager>
{
    const string CN_PROXY_URL_KEY1 = "cn.proxy1.prod";
    const string CN_PROXY_URL_KEY2 = "cn.proxy2.prod";
    const string ELB_DNS_RESOLVER_KEY = "elb_dns_resolver";

    readonly ServerUrl defaultServerUrl = new(SERVER_API_ENDPOINT);
    readonly ServerUrl defaultServerUrlCN = new(SERVER_API_ENDPOINT_CN);
    Func<ServerUrl>? endPointProvider;
    CnProxy? cnProxy;
    ServerUrl? dynamicEndpoint;
    string cdn = "";
    /// <summary>
    /// PullHost runs while this is true. It is cleared on destroy, on AsGlobal and after too many
    /// failures, and a PullHost started after that ends at once.
    /// </summary>
    bool keepRunning = true;

    public static string SERVER_HOST =>
        Uri.TryCreate(Deployment.Current.GameServer, UriKind.Absolute, out var address) ? address.Authority : "";
    public static string SERVER_API_ENDPOINT => Deployment.Current.GameServer.TrimEnd('/') + RpcWire.Path;
    public static string SERVER_API_ENDPOINT_CN => SERVER_API_ENDPOINT;
    public static bool InCn => false;

    /// <summary>The content server that downloads use; ends in a slash.</summary>
    public static string CDN_URL => Exists ? Instance.cdn : ContentRoot(Deployment.Current.AwsCdnHttps);

    public string GLOBAL_CDN { get; private set; } = ContentRoot(Deployment.Current.AwsCdnHttps);
    public Uri? ElbDnsResolver { get; private set; }
    /// <summary>
    /// The fallback covers reads that come before AfterAwake has set a provider.
    /// </summary>
    public ServerUrl ServerEndPoint => endPointProvider?.Invoke() ?? defaultServerUrl;

    protected override void AfterAwake()
    {
        endPointProvider = GlobalServerEndpoint;
        cdn = GLOBAL_CDN;
    }

    protected override void BeforeDestroy() => keepRunning = false;

    public ServerUrl GlobalServerEndpoint() => defaultServerUrl;
    public ServerUrl CnRegularServerEndpoint() => dynamicEndpoint ?? defaultServerUrlCN;

    public void SetGlobalAwsCdn() => cdn = GLOBAL_CDN = ContentRoot(Deployment.Current.AwsCdn);
    public void SetGlobalAliCdn() => cdn = GLOBAL_CDN = ContentRoot(Deployment.Current.AliCdn);
    public void SetGlobalAwsCdnHttps() => cdn = GLOBAL_CDN = ContentRoot(Deployment.Current.AwsCdnHttps);

    public void OnNetworkError() => cnProxy?.OnNetworkError();

    /// <summary>No runtime setting needs acting on here.</summary>
    public void AfterRuntimeLoad() { }

    /// <summary>
    /// A proxy state needs a first address that starts with "http"; without one it falls through to
    /// the second case and uses the regular CN endpoint, even for ProxyOnly. AsGlobal also stops
    /// the polling.
    /// </summary>
    public void ResetWithUserPrefProxy(CnProxyState state)
    {
        string first = Runtime.getOrDefaultString(CN_PROXY_URL_KEY1, "");
        switch (state)
        {
            case CnProxyState.ProxyOnly or CnProxyState.ProxyFirst when first.StartsWith("http", StringComparison.Ordinal):
                SetUpProxy(first, Runtime.getOrDefaultString(CN_PROXY_URL_KEY2, null),
                    Runtime.getOrDefaultInteger("cn.proxy.onerror.switch", 1), state);
                break;
            case CnProxyState.ProxyOnly or CnProxyState.ProxyFirst or CnProxyState.NoProxy:
                endPointProvider = CnRegularServerEndpoint;
                break;
            case CnProxyState.AsGlobal:
                endPointProvider = GlobalServerEndpoint;
                keepRunning = false;
                break;
        }
    }

    /// <summary>
    /// The state sets the order of the providers. With two proxies, ProxyFirst gives proxy1,
    /// proxy2, regular; ProxyOnly gives proxy1, proxy2; another state gives regular, proxy1,
    /// proxy2. An empty proxy2 is left out.
    /// </summary>
    public void SetUpProxy(string proxy1, string? proxy2, int switchOnError, CnProxyState state)
    {
        List<Func<ServerUrl>> providers = [];
        if (state is not (CnProxyState.ProxyOnly or CnProxyState.ProxyFirst)) providers.Add(CnRegularServerEndpoint);
        providers.Add(() => new ServerUrl(proxy1, Proxyed: true));
        if (!string.IsNullOrEmpty(proxy2)) providers.Add(() => new ServerUrl(proxy2, Proxyed: true));
        if (state == CnProxyState.ProxyFirst) providers.Add(CnRegularServerEndpoint);
        cnProxy = new CnProxy(providers, switchOnError);
        endPointProvider = cnProxy.ServerEndpoint;
    }

    /// <summary>
    /// Stores the whole list and not the picked address, so that a later start can pick again from
    /// all of them.
    /// </summary>
    public void SetUpElbDnsResolver(string urls)
    {
        PickResolver(urls);
        Settings.SetString(ELB_DNS_RESOLVER_KEY, urls);
    }

    public void UseDefaultElbDnsResolverIfNotInit()
    {
        if (ElbDnsResolver is null) PickResolver(Settings.GetString(ELB_DNS_RESOLVER_KEY));
    }

    /// <summary>Keeps asking the resolver which regional hosts are up.</summary>
    public IEnumerator PullHost()
    {
        string? known = null;
        int errors = 0;
        while (keepRunning)
        {
            var request = Http.Send(new WebRequest($"{ElbDnsResolver}"));
            while (!request.IsDone) yield return null;

            string body = request.IsSuccess ? Encoding.UTF8.GetString(request.Data) : "";
            string[] hosts = body.Split(',', StringSplitOptions.TrimEntries);
            // A failed request leaves an empty body, which splits into one empty entry, so this
            // test catches it together with lists such as "a,,b".
            if (hosts.Contains(""))
            {
                // Forgetting the last answer makes the next good one pick a host again. Otherwise
                // an unchanged list would leave dynamicEndpoint null after the reset below.
                known = null;
                errors++;
                if (errors > 100) keepRunning = false;
                // At 30 seconds a try, the 21st failure in a row comes after about ten minutes;
                // from then on calls use defaultServerUrlCN.
                if (errors > 20) dynamicEndpoint = null;
                yield return Wait.Seconds(30);
                continue;
            }
            // A new host is drawn only when the text of the answer changes, so the client stays on
            // one host while the list is stable.
            if (body != known) dynamicEndpoint = new ServerUrl($"http://{RandomUtil.GetRandomInArray(hosts)}/sapi2");
            known = body;
            errors = 0;
            yield return Wait.Seconds(150);
        }
    }

    /// <summary>
    /// An empty text or a picked entry that is no absolute address leaves the present resolver as
    /// it is.
    /// </summary>
    void PickResolver(string urls)
    {
        if (urls.Length > 0 && Uri.TryCreate(RandomUtil.GetRandomInArray(urls.Split(';')), UriKind.Absolute, out var picked))
            ElbDnsResolver = picked;
    }

    static string ContentRoot(string setting) => (setting.Length > 0 ? setting : Deployment.Current.GameServer).TrimEnd('/') + "/";
}
