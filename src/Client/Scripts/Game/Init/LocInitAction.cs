/*
 * Picks the main text file of the player's language, or the US English one if there is none, and
 * clears the text folder of files no longer named. Fetch then downloads the file and adds it to
 * LocManager. The step ends when the latch opens: at once without a main file, otherwise after the
 * file has been read. A failure calls GiveUp and leaves the latch shut.
 */
using System.Text.Json;
using Pembra.Rpc;

namespace Pembra;

/// <summary>Brings the texts of the player's language up to date and lays them over the built-in ones.</summary>
public class LocInitAction() : InitAction(typeof(ServerMetaInitAction), typeof(GameConfigInitAction))
{
    public static string localLocDir => ContentFolder.Loc.LocalPath;

    public override IEnumerator StartupInitAction()
    {
        NotificationCenter.RaiseInitProgress(50);
        var version = VersionManager.Instance.VersionInfo!;
        var language = LocManager.DefaultLocaleCode;
        var main = version.MainBundles?.GetValueOrDefault(language) ?? version.MainBundles?.GetValueOrDefault(LocaleCode.EN_US);
        var dramas = new[]
        {
            version.PveDramaBundles, version.EventDramaBundles, version.SubDramaBundles, version.GachaIntroDramaBundles,
            version.WbDramaBundles,
        }.SelectMany(byLanguage => (byLanguage?.GetValueOrDefault(language) ?? []).Values);
        ContentFolder.Loc.KeepOnly(main is null ? dramas : dramas.Append(main));
        AddToGame<DramaDownloadManager>();

        var latch = new CountDownLatch(main is null ? 0 : 1);
        if (main != null) Fetch(main, latch);
        // Only started here: the latch doesn't count it, and its result is ignored.
        DramaDownloadManager.Instance.EnsurePveDramaDownloaded("1", _ => { });
        yield return latch.AWait();
        LocManager.Instance.addBundleString(version.ExtLocBundles?.GetValueOrDefault(language));
    }

    void Fetch(CdnFile main, CountDownLatch latch) => ContentFolder.Loc.Fetch(main).Subscribe(path =>
    {
        if (!this.IsAlive()) return;
        try
        {
            LocManager.Instance.addBundle(path);
            latch.CountDown();
        }
        catch (Exception e) when (e is IOException or JsonException or FormatException)
        {
            // Without the copy on disk, a later fetch has to download the file again instead of
            // handing back the unreadable one.
            SafeFiles.TryDelete(path);
            GiveUp($"{main.FileName} can't be read");
        }
    }, error => GiveUp(error.Message));
}
