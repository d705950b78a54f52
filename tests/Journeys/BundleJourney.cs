using Pembra.Bench;

namespace Pembra.Tests;

public sealed class BundleJourney : IDisposable
{
    readonly ServedCopy served = new();

    static List<AssetBundleData> Missing => AssetsManifestManager.Instance.GetNeedDownloadList();

    public void Dispose()
    {
        MonsterModelLoader.ClearMonsterModelCache();
        served.Dispose();
    }

    [Fact]
    public void Monsters_that_are_not_built_in_arrive_with_progress_and_stay()
    {
        using var play = Play.Start(content: served.Folder);
        var wanted = Missing[..7];
        Assert.Null(MonsterModelLoader.Load(wanted[0].key));

        var progress = new List<float>();
        Assert.True(Download(play, wanted, progress.Add));
        Assert.Equal(progress.Order(), progress);
        Assert.Equal(100, progress[^1]);

        play.Restart();
        Assert.All(wanted, entry => Assert.NotNull(MonsterModelLoader.Load(entry.key)?.Prototype));
    }

    [Theory]
    [InlineData("altered")]
    [InlineData("cut")]
    [InlineData("foreign")]
    [InlineData("empty")]
    public void A_spoilt_file_is_refused_and_fetched_again(string harm)
    {
        using var play = Play.Start(content: served.Folder);
        var entry = Missing[0];
        byte[] sound = File.ReadAllBytes(OnServer(entry.asset));
        File.WriteAllBytes(OnServer(entry.asset), harm switch
        {
            "altered" => [.. sound[..500], (byte)~sound[500], .. sound[501..]],
            "cut" => sound[..^40],
            "foreign" => File.ReadAllBytes(OnServer(Missing[1].asset)),
            _ => [],
        });
        Assert.False(Download(play, [entry]));
        Assert.DoesNotContain(CachedFiles(), file => file.Contains(entry.hashcode));

        File.WriteAllBytes(OnServer(entry.asset), sound);
        Assert.True(Download(play, [entry]));
    }

    [Fact]
    public void What_a_killed_program_leaves_behind_does_not_harm_the_next_start()
    {
        using var play = Play.Start(content: served.Folder);
        var entry = Missing[0];
        SafeFiles.Write($"{AssetsManifestManager.CachePath}{entry.asset}.1{SafeFiles.Unfinished}", "half a bundle"u8);
        SafeFiles.Write($"{AssetsManifestManager.CachePath}{entry.key}_older", "an older version"u8);
        SafeFiles.Write(AssetsManifestManager.CachePath + "AssetBundles", "half a manifest"u8);

        play.Restart();
        Assert.True(Download(play, [AssetsManifestManager.Find(entry.key)!]));
        Assert.Equal(["AssetBundles", "AssetBundlesInfo.json", Path.GetFileName(entry.asset)], CachedFiles().Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_name_that_leaves_the_cache_folder_counts_as_a_failed_download()
    {
        using var play = Play.Start(content: served.Folder);
        File.Copy(OnServer(Missing[0].asset), OnServer("../escaped_1"));
        Assert.False(Download(play, [AssetBundleData.Create("../escaped_1")]));
        Assert.False(File.Exists(Path.Join(Folders.Persistent, "escaped_1")));
    }

    [Fact]
    public void A_loader_downloads_on_demand_and_shares_the_file_with_a_batch()
    {
        using var play = Play.Start(content: served.Folder);
        var entry = Missing[0];
        Template? loaded = null;
        TemplateLoader.Create(entry.key, "", template => loaded = template, onlineLoad: true, async: true);
        Assert.True(Download(play, [entry]));
        play.Until(() => loaded != null);
    }

    [Theory]
    [InlineData("", "2,10,soon", "10")] // by number, not as text
    [InlineData("", "1,10", "1")]       // the version that the program was built with
    [InlineData("2", "1,2,10", "2")]
    [InlineData("7", "2,10", "10")]
    [InlineData("", "0,soon", null)]
    public void The_bundle_version_is_the_forced_the_built_in_or_the_highest(string forced, string published, string? expected) =>
        Assert.Equal(expected, AssetsManifestManager.GetCurrentHashCode(new AssetBundleVersionData
        {
            forceUpdateVersion = forced,
            versions = published.Split(',').ToDictionary(version => version, VersionHashCode? (version) => new() { android = "ab" + version }),
        })?.currentVersion);

    static bool Download(Play play, List<AssetBundleData> entries, AssetBundleDownloadManager.ProgressDownloadHandler? progress = null)
    {
        bool? result = null;
        AssetBundleDownloadManager.Create(entries, success => result = success, progress);
        play.Until(() => result != null);
        return result!.Value;
    }

    static IEnumerable<string> CachedFiles() =>
        new DirectoryInfo(AssetsManifestManager.CachePath).EnumerateFiles("*", SearchOption.AllDirectories).Select(file => file.Name);

    string OnServer(string fileName) => Path.Join(served.Folder, "bundles/Ver1/Android", fileName);
}
