/*
 * Holds the constants and deployment values that are not read from the configuration tables. The
 * platform and the setting names are compile-time constants, the keys are read from
 * Deployment.Current at each call, and the salts and passwords start from its Seeds until start-up
 * assigns them. Start-up must therefore finish those assignments before other code relies on the
 * completed values.
 */
namespace Pembra;

/// <summary>
/// Values count up from 0, so GooglePlay is 2 and PlaceHolder2 is 5. Inserting a name in the middle
/// shifts the numbers after it.
/// </summary>
public enum PlatformSku
{
    TestPlatform, Apple, GooglePlay, AliPay, P99,
    PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

// What no table decides: names of runtime settings, the platform, and the keys of the deployment.
public static partial class GameConst
{
    public const PlatformSku PLATFORM = PlatformSku.GooglePlay;

    public const string RUNTIME_REVIEW_URL_PREFIX = "app.review.url.";
    public const string RUNTIME_ENABLE_REMOTE_LOG = "enable.remote.log";
    public const string RUNTIME_FB_INIT_STARTUP = "initfb.startup";
    public const string RUNTIME_FB_INIT_STARTUP_CN = "initfb.startup.cn";
    public const string RUNTIME_USE_STR_NEW_METHOD = "use.new.str.cal.method";
    public const string RUNTIME_CHINA_ELB_RESOLVER = "china.elb.resolver";
    public const string RUNTIME_JRPC_CONNECT_TIMEOUT = "jrpc.connect.timeout";
    public const string RUNTIME_JRPC_HTTP_TIMEOUT = "jrpc.http.timeout";
    public const string RUNTIME_JRPC_METHOD_TIMEOUT = "jrpc.method.timeout";
    public const string RUNTIME_JRPC_DEBUG_CONNECT = "jrpc.debug.connect";
    public const string RUNTIME_JRPC_CONNECT_STATS = "jrpc.send.connect.stats";
    public const string RUNTIME_JRPC_DISABLE_KEEP_ALIVE = "jrpc.disable.keepalive";
    public const string RUNTIME_JRPC_DISABLE_KEEP_ALIVE_CN_PROXY = "jrpc.disable.keepalive.cn.proxy";
    /// <summary>
    /// The string is what gets looked up, so its spelling must match the setting's name exactly.
    /// </summary>
    public const string RUNTIME_JRPC_HTTP_IDEL = "jrpc.httpclient.idel";
    public const string RUNTIME_JRPC_MAX_CONNECTION_PER_HOME = "jrpc.httpclient.maxconn.perhost";

    public static string MainConfigDecryptKey => Deployment.Current.MainConfigDecryptKey;
    public static string PRODUCT_ANALYTICS_TOKEN => Deployment.Current.PRODUCT_ANALYTICS_TOKEN;
    public static string EncyptVersion { get; set; } = RpcWire.CipherVersion;

    // Seeds at first; start-up completes each with its piece.
    public static string EncyptSalt { get => field ?? Deployment.Current.Seeds[nameof(EncyptSalt)]; set; }
    /// <summary>
    /// The getter looks up the seed under the property's own name until a non-null value is set.
    /// Renaming the property therefore changes the key it asks Seeds for.
    /// </summary>
    public static string DefaultPassword { get => field ?? Deployment.Current.Seeds[nameof(DefaultPassword)]; set; }
    public static string PasswordSalt { get => field ?? Deployment.Current.Seeds[nameof(PasswordSalt)]; set; }
    public static string AssetsSalt { get => field ?? Deployment.Current.Seeds[nameof(AssetsSalt)]; set; }
    public static string AssetsPassword { get => field ?? Deployment.Current.Seeds[nameof(AssetsPassword)]; set; }
    public static string AssetsPasswordSalt { get => field ?? Deployment.Current.Seeds[nameof(AssetsPasswordSalt)]; set; }
    public static string AssetIV { get => field ?? Deployment.Current.Seeds[nameof(AssetIV)]; set; }
}
