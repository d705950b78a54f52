using System.Security.Cryptography;

namespace Pembra.Server;

/// <summary>The baked content as the server knows it: the files it hands out and its own copy of the tables.</summary>
public sealed class Catalog
{
    static Catalog? last;

    readonly string folder;
    readonly byte[] versionRecord;
    readonly Task<GameTables> tables;
    readonly Lazy<Rota> rota;

    /// <summary>What clients may download. All else is the server's own, with its gift codes.</summary>
    public string Served => Path.Join(folder, "served");

    /// <summary>Changes with the content, so that a client with older tables is sent to restart.</summary>
    public string ServerVersion { get; }

    public GameTables Tables => tables.GetAwaiter().GetResult();
    public Rota Rota => rota.Value;

    Catalog(string folder, byte[] versionRecord)
    {
        this.folder = folder;
        this.versionRecord = versionRecord;
        ServerVersion = Convert.ToHexStringLower(SHA256.HashData(versionRecord))[..8];
        tables = Task.Run(() => GameTables.LoadBaked(folder)); // ready by the time the title screen is
        rota = new(() => new Rota(File.ReadAllText(Path.Join(folder, RotaConfig.File))));
    }

    /// <summary>Servers of one process share the tables for as long as the content stays the same.</summary>
    public static Catalog Of(string folder)
    {
        string path = Path.Join(folder, GameTables.VersionFile);
        if (!File.Exists(path))
            throw new ServerStartException($"{path} is missing: the game's content has not been built. Start with ./play.");
        byte[] record = File.ReadAllBytes(path);
        if (last is { } known && known.folder == folder && known.versionRecord.AsSpan().SequenceEqual(record)) return known;
        return last = new Catalog(folder, record);
    }

    public Rpc.Version Version()
    {
        var version = Json.Read<Rpc.Version>(versionRecord)!;
        string bundles = Path.Join(folder, AssetBundleVersionData.File);
        if (File.Exists(bundles)) version.AssetBundleVersion = File.ReadAllText(bundles);
        return version;
    }
}
