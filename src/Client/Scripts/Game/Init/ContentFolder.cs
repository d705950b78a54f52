using System.Reactive.Linq;
using Pembra.Rpc;

namespace Pembra;

/// <summary>A folder of the content server and its copy on this device.</summary>
public sealed class ContentFolder(string name)
{
    public static readonly ContentFolder Config = new("config"), Loc = new("loc");

    public string LocalPath => $"{Folders.Persistent}/{name}/";

    /// <summary>Makes the folder, and deletes what older versions left in it.</summary>
    public void KeepOnly(IEnumerable<CdnFile> files)
    {
        var current = files.Select(file => file.FileName).ToHashSet();
        Directory.CreateDirectory(LocalPath);
        IOUtils.removeFilesInFolder(LocalPath, fileName => !current.Contains(fileName));
    }

    /// <summary>Gives the local path of a file with the right digest, fetching it if need be. A name that is a path fails.</summary>
    public IObservable<string> Fetch(CdnFile file) => Observable.Defer(() => IOUtils.RetryableDownload(
        $"{ServerUrlManager.CDN_URL}{name}/{file.FileName}", SafeFiles.ResolveFile(LocalPath, file.FileName),
        file.Version, checkHash: true));
}
