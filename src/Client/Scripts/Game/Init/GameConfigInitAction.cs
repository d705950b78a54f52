/*
 * Deletes from the config folder what VersionInfo no longer names, fetches the configuration files
 * together and loads them into GameConfig. VersionInfo must be there already, which the chain of
 * predecessors back to ServerMetaInitAction ensures. The step halts if no file arrives.
 */
using System.Reactive.Linq;
using Pembra.Rpc;

namespace Pembra;

/// <summary>Brings the configuration files up to date and loads the tables.</summary>
public class GameConfigInitAction() : InitAction(typeof(AssetManifestInitAction))
{
    public static string localPath => ContentFolder.Config.LocalPath;

    public override IEnumerator StartupInitAction()
    {
        NotificationCenter.RaiseInitProgress(35);
        var version = VersionManager.Instance.VersionInfo!;
        var files = version.EncryptedConfigs ?? [];
        var dramas = new[]
        {
            version.PveDramaConfig, version.EventDramaConfig, version.SubDramaConfig, version.GachaIntroDramaConfig, version.WbDramaConfig,
        };
        // The dramas lie in the same folder. They are named here only to spare them from deletion,
        // and aren't fetched by this step.
        ContentFolder.Config.KeepOnly([.. files, .. dramas.SelectMany(Dramas)]);

        bool completed = false;
        string[] paths = [];
        // An error only sets completed and leaves paths empty, so it ends in the check for length
        // 0.
        ObservableEx.ForkJoin(files.Select(ContentFolder.Config.Fetch))
            .Subscribe(all => paths = all, _ => completed = true, () => completed = true);
        while (!completed) yield return null;

        if (paths.Length == 0)
        {
            GiveUp("the configuration files did not arrive");
            yield return Halt();
        }
        try
        {
            var config = AddToGame<GameConfig>();
            // The first file is the one loaded with a key, so paths[0] has to belong to files[0].
            config.LoadAndDecrypt(paths[0], files[0].EncryptionKey ?? "");
            foreach (string path in paths[1..]) config.LoadAdditional(path);
        }
        catch (Exception e)
        {
            throw new FormatException("Game Config Wrong File Format", e);
        }
    }

    static IEnumerable<CdnFile> Dramas(Dictionary<string, CdnFile>? map) => (map ?? []).Values;
}
