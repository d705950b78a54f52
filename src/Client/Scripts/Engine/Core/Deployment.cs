namespace Pembra;

/// <summary>Addresses and keys of this release, from content/deployment.json. None of the keys may reach a log.</summary>
public sealed class Deployment
{
    // Lazy, for client and server may ask at the same moment, and an address given to a second copy would be lost.
    static readonly Lazy<Deployment> current = new(() => Read(Path.Join(Folders.Content, "deployment.json")));

    public static Deployment Current => current.Value;

    /// <summary>Scheme, host and port of the game server; empty when the game is to start its own.</summary>
    public string GameServer { get; set => field = Trimmed(value); } = "";

    // The content servers to choose from; an empty one means the game server's address.
    public string AwsCdn { get; set => field = Trimmed(value); } = "";
    public string AliCdn { get; set => field = Trimmed(value); } = "";
    public string AwsCdnHttps { get; set => field = Trimmed(value); } = "";

    public string SupportEmail { get; init => field = Trimmed(value); } = "";

    /// <summary>Where usage events and crash reports are posted besides their files; empty for nowhere.</summary>
    public string ReportUrl { get; set => field = Trimmed(value); } = "";

    /// <summary>The id of the game in the store; empty while it is in none.</summary>
    public string PackageId { get; set => field = Trimmed(value); } = "";

    /// <summary>The key by which the server knows the store's receipts; with none it sells and grants nothing.</summary>
    public string StorePublicKey { get; init; } = "";

    /// <summary>What the simulated store signs with. Every player has it, so a server that trusts it gives its goods away.</summary>
    public string SimulatedStorePrivateKey { get; init; } = "";

    public string MainConfigDecryptKey { get; init; } = "";
    public string PRODUCT_ANALYTICS_TOKEN { get; init; } = "";
    public Dictionary<string, string> Seeds { get; init; } = [];
    public Dictionary<string, string> Pieces { get; init; } = [];

    /// <summary>The texts of the call cipher as start-up completes them, for the other end of the wire.</summary>
    public (string Salt, string DefaultPassword, string PasswordSalt) RpcKeys =>
        (RpcKey(nameof(GameConst.EncyptSalt)), RpcKey(nameof(GameConst.DefaultPassword)), RpcKey(nameof(GameConst.PasswordSalt)));

    /// <summary>What is wrong with the address that somebody has given for a server; null when all is well.</summary>
    public static string? FaultIn(string? server) =>
        Uri.TryCreate(server, UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? null
            : $"Expected an address that begins with http:// or https://, found \"{server}\".";

    /// <summary>What keeps the game from starting with these settings; null when all is well.</summary>
    public string? Fault => GameServer != "" && FaultIn(GameServer) is { } fault ? $"GameServer in content/deployment.json: {fault}" : null;

    /// <summary>Sends calls and downloads to one server for the rest of this run.</summary>
    public void UseServer(Uri address)
    {
        GameServer = address.GetLeftPart(UriPartial.Authority);
        AwsCdn = AliCdn = AwsCdnHttps = "";
    }

    // A space that was pasted along would become part of the address.
    static string Trimmed(string? value) => value?.Trim() ?? "";

    string RpcKey(string name) => KeyPieces.Complete(Seeds[name], Pieces[name], KeyPieces.RpcPrefix);

    static Deployment Read(string path) =>
        Json.Read<Deployment>(File.ReadAllText(path)) ?? throw new InvalidDataException($"{path} holds no settings");
}
