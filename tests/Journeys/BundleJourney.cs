/*
 * Downloads asset bundles from a served folder that the tests can damage, and checks what the game
 * accepts, refuses and keeps in its cache. A typical test starts a play on that folder, picks
 * entries from Missing and hands them to Download, which runs the play until success or failure is
 * reported. CachedFiles then tells what lies on disk. Tests that harm the cache do so before
 * Restart, because the next start is what has to cope with it. Other tests give the loaders input
 * that grows enormously when unpacked, or check which bundle version is chosen.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Text;
using Pembra.Bench;
using SkiaSharp;

namespace Pembra.Tests;

public sealed class BundleJourney : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each case has its own copy to spoil.
    /// </summary>
    readonly ServedCopy served = new();

    /// <summary>
    /// The manager is asked anew at each read, so tests keep an entry in a local before they
    /// download it.
    /// </summary>
    static List<AssetBundleData> Missing =>
        AssetsManifestManager.Instance.GetNeedDownloadList().FindAll(entry => entry.key.StartsWith("Monsters/", StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// The model cache is static and outlives this instance. Emptying it keeps a later test from
    /// being handed a model that was loaded here.
    /// </summary>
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
        // Null before the download shows that the model really has to come from the server.
        Assert.Null(MonsterModelLoader.Load(wanted[0].key));

        var progress = new List<float>();
        Assert.True(Download(play, wanted, progress.Add));
        // Sorting changes nothing only if no report is lower than the one before it; equal
        // neighbours pass.
        Assert.Equal(progress.Order(), progress);
        Assert.Equal(100, progress[^1]);

        // The restart comes before the loading, so the models must come from files that outlast a
        // run.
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
        byte[] sound = File.ReadAllBytes(served.PathOfBundle(entry.asset));
        // "altered" flips the bits of byte 500 and keeps the length, "cut" drops the last 40
        // bytes, "foreign" is a sound bundle of another entry, and "empty" falls to the last arm.
        // A check of length or of format alone would therefore miss a case.
        File.WriteAllBytes(served.PathOfBundle(entry.asset), harm switch
        {
            "altered" => [.. sound[..500], (byte)~sound[500], .. sound[501..]],
            "cut" => sound[..^40],
            "foreign" => File.ReadAllBytes(served.PathOfBundle(Missing[1].asset)),
            _ => [],
        });
        Assert.False(Download(play, [entry]));
        Assert.DoesNotContain(CachedFiles(), file => file.Contains(entry.hashcode));

        // The same run tries the same entry again, so a refusal must not be remembered as final.
        File.WriteAllBytes(served.PathOfBundle(entry.asset), sound);
        Assert.True(Download(play, [entry]));
    }

    [Fact]
    public void A_file_that_is_spoilt_in_the_cache_is_fetched_again()
    {
        using var play = Play.Start(content: served.Folder);
        var entry = Missing[0];
        Assert.True(Download(play, [entry]));
        string path = AssetsManifestManager.CachePath + entry.asset;
        byte[] sound = File.ReadAllBytes(path);
        // Bytes 500 to 999 become zero and the length stays the same, so the size cannot give the
        // harm away.
        File.WriteAllBytes(path, [.. sound[..500], .. new byte[500], .. sound[1000..]]);

        play.Restart();
        Assert.True(Download(play, [AssetsManifestManager.Find(entry.key)!]));
        // Success alone could also be reported for the harmed file, so the bytes are compared too.
        Assert.Equal(sound, File.ReadAllBytes(path));
    }

    [Fact]
    public void A_list_of_digests_that_is_garbled_in_the_cache_is_fetched_again()
    {
        using var play = Play.Start(content: served.Folder);
        var first = Missing[0];
        var slow = Missing[1];
        string list = AssetsManifestManager.CachePath + "AssetBundlesInfo.json", sound = File.ReadAllText(list);
        // Only the two digests change, so the list still reads as JSON but matches neither bundle.
        File.WriteAllText(list, sound.Replace(first.fileHash!, new string('0', 32)).Replace(slow.fileHash!, new string('0', 32)));

        // The slow download starts with the garbled digest and is held back, while the first one
        // causes the list to be fetched again. Once released, the slow one must succeed by the
        // renewed list.
        play.Restart().Console.HoldDownloads(slow.hashcode);
        bool? slowArrived = null;
        AssetBundleDownloadManager.Create([AssetsManifestManager.Find(slow.key)!], success => slowArrived = success);
        play.Step(2);
        Assert.True(Download(play, [AssetsManifestManager.Find(first.key)!]));
        Assert.Equal(sound, File.ReadAllText(list));

        play.Console.HoldDownloads();
        play.Until(() => slowArrived != null);
        Assert.True(slowArrived);
    }

    [Fact]
    public void A_small_download_fills_neither_the_memory_nor_the_stack()
    {
        // Twenty million pixels need 80 million bytes at four bytes each, however small the PNG
        // is.
        using var picture = new SKBitmap(new SKImageInfo(20_000, 1_000, SKColorType.Gray8));
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        Assert.Null(Texture.FromBytes(png.ToArray()));

        // A reader that recursed once per level would overflow the stack, which .NET cannot catch
        // and which would end the whole test run.
        string nested = string.Concat(Enumerable.Repeat("<Object name=\"A\">", 100_000)) + string.Concat(Enumerable.Repeat("</Object>", 100_000));
        Assert.Throws<TemplateException>(Template.FromText(nested).Prepare);

        // Both forms grow fourfold per part. With longer, the text "x" of Part0 would be 4^14 =
        // 268,435,456 characters in Part14; with twice + twice, Part14 would be used that many
        // times.
        string longer = """<Use name="A" template="{0}" a="$a$a$a$a" />""", twice = """<Use name="A" template="{0}" /><Use name="B" template="{0}" />""";
        foreach (string next in (string[])[longer, twice + twice])
        {
            var parts = Enumerable.Range(0, 15).Select(part => KeyValuePair.Create($"Part{part}.xml",
                Encoding.UTF8.GetBytes($"""<Object><Params a="x" />{string.Format(next, $"Part{part + 1}")}</Object>""")));
            // Part14 names a Part15 that is not in the source, so the message is checked to tell
            // the limit from a missing template.
            Assert.Contains("too much", Assert.Throws<TemplateException>(AssetSource.FromMemory(parts).Load<Template>("Part0")!.Prepare).Message);
        }

        // The entry for A holds the name A, so the lookup leads back to itself until the stack
        // check throws an exception that can be caught.
        var circle = AssetSource.FromMemory([new("A" + AssetFile.OtherName, "A"u8.ToArray())]);
        Assert.Throws<InsufficientExecutionStackException>(() => circle.Load<Texture>("A"));

        var skin = new MemoryStream();
        // The packer must be closed before ToArray, since closing writes the end of the Brotli
        // data. The 32 MiB of zeros shrink to very little.
        using (var packer = new BrotliStream(skin, CompressionLevel.Fastest)) packer.Write(new byte[32 << 20]);
        Assert.Throws<InvalidDataException>(() => Surface.Unpack(skin.ToArray()));
    }

    [Fact]
    public void What_a_killed_program_leaves_behind_does_not_harm_the_next_start()
    {
        using var play = Play.Start(content: served.Folder);
        var entry = Missing[0];
        // Three leftovers: an unfinished bundle, a file under the entry's key with another ending,
        // and a manifest cut short.
        SafeFiles.Write($"{AssetsManifestManager.CachePath}{entry.asset}.1{SafeFiles.Unfinished}", "half a bundle"u8);
        SafeFiles.Write($"{AssetsManifestManager.CachePath}{entry.key}_older", "an older version"u8);
        SafeFiles.Write(AssetsManifestManager.CachePath + "AssetBundles", "half a manifest"u8);

        play.Restart();
        Assert.True(Download(play, [AssetsManifestManager.Find(entry.key)!]));
        // The list is exact, so a leftover in any subfolder fails the test too.
        Assert.Equal(["AssetBundles", "AssetBundlesInfo.json", Path.GetFileName(entry.asset)], CachedFiles().Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_program_killed_while_it_unpacks_leaves_the_whole_bundle_or_none()
    {
        const string Monster = "Monsters/M100059";
        for (int kill = 0; kill < Runs.Count(few: 1, all: 10); kill++)
        {
            // The workbench keeps its player in a temporary folder, which a kill leaves behind.
            var temporary = Directory.CreateDirectory(served.PathOf($"run-{kill}"));
            var how = new ProcessStartInfo(VirtualScreen.Program("Workbench"), ["show", Monster, "--png", served.PathOf("monster.png")]);
            // Unix reads TMPDIR and Windows TMP, so both point to the folder that is watched
            // below.
            how.Environment["TMPDIR"] = how.Environment["TMP"] = temporary.FullName;
            how.RedirectStandardOutput = true;
            using var program = Process.Start(how)!;
            SpinWait.SpinUntil(() => temporary.GetDirectories("pembra-*").Length > 0 || program.HasExited);
            string left = Path.Join(temporary.GetDirectories("pembra-*").Single().FullName, "player", "Bundles2");
            while (!Directory.Exists(Path.Join(left, "monsters")) && !program.HasExited) Thread.Yield(); // made just before the file
            // Each round waits longer before the kill, from 0 to 45,000 spins, to hit different
            // moments of the writing.
            Thread.SpinWait(kill * 5000);
            program.Kill();
            program.WaitForExit();

            using var play = Play.Launch();
            // Directory.Move fails if its target exists, so the folder is moved in after Launch
            // and before GoHome.
            Directory.Move(left, AssetsManifestManager.CachePath);
            play.GoHome();
            var entry = AssetsManifestManager.Find(Monster)!;
            Assert.DoesNotContain(CachedFiles(), file => file.EndsWith(SafeFiles.Unfinished));
            Assert.True(Download(play, [entry]));
            Assert.Equal(entry.fileHash, IOUtils.GetMD5HashFromFile(AssetsManifestManager.CachePath + entry.asset));
        }
    }

    [Fact]
    public void A_seasonal_title_card_arrives_in_the_background_and_shows_two_starts_later()
    {
        byte[] picture = Assets.Load<TextAsset>("Textures/HomeBG/2")!.Bytes;
        // The card stays listed but its file is gone, so its download must fail.
        File.Delete(served.Publish("textures/loadingcard/13", AssetBundle.Pack([new("13.webp", picture)])));
        served.Publish("textures/loadingcard/14", AssetBundle.Pack([new("14.webp", picture)]));

        using var play = Play.Start(content: served.Folder).Until(() => !GameInitCardManager.Exists);
        Assert.Equal(3, play.Lines.Count(line => line.Contains("loadingcard/13"))); // given up, and the next is not held back
        Assert.Empty(GameInitCardManager.GetLoadingCardData().bundles);

        play.Restart().Relaunch();
        Assert.Equal(picture, GameInitCardManager.GetLoadingCardData().assetData!.Bytes);
    }

    [Fact]
    public void A_name_that_leaves_the_cache_folder_counts_as_a_failed_download()
    {
        using var play = Play.Start(content: served.Folder);
        // The file does exist on the server, so only its name can make the download fail.
        File.Copy(served.PathOfBundle(Missing[0].asset), served.PathOfBundle("../escaped_1"));
        Assert.False(Download(play, [AssetBundleData.Create("../escaped_1")]));
        Assert.False(File.Exists(Path.Join(Folders.Persistent, "escaped_1")));
    }

    [Fact]
    public void A_loader_downloads_on_demand_and_shares_the_file_with_a_batch()
    {
        using var play = Play.Start(content: served.Folder);
        var entry = Missing[0];
        Template? loaded = null;
        // With async the loader returns at once, so its download and the batch want the same file
        // together.
        TemplateLoader.Create(entry.key, "", template => loaded = template, onlineLoad: true, async: true);
        Assert.True(Download(play, [entry]));
        play.Until(() => loaded != null);
    }

    /// <summary>
    /// A forced version counts only if it is published: 7 is not, nor is the built-in 1 beside it,
    /// so the highest, 10, is taken. "soon" and 0 never count, which leaves null in the last row.
    /// </summary>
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

    /// <summary>
    /// Null means that no answer has come yet. A failure is returned, not asserted, because some
    /// tests expect it.
    /// </summary>
    static bool Download(Play play, List<AssetBundleData> entries, AssetBundleDownloadManager.ProgressDownloadHandler? progress = null)
    {
        bool? result = null;
        AssetBundleDownloadManager.Create(entries, success => result = success, progress);
        play.Until(() => result != null);
        return result!.Value;
    }

    static IEnumerable<string> CachedFiles() =>
        new DirectoryInfo(AssetsManifestManager.CachePath).EnumerateFiles("*", SearchOption.AllDirectories).Select(file => file.Name);
}
