namespace Pembra;

/// <summary>Pictures from the content server's "adhoc" folders, kept on the device. A new picture comes only with a new name.</summary>
public static class CdnPictures
{
    /// <summary>The folder on the device for a kind such as "Item" or "Iap".</summary>
    public static string FolderOf(string kind) => $"{Folders.Persistent}/{kind}Cdn/";

    /// <summary>Calls back at once when the file is here, else when it is fetched. Without such a picture <paramref name="failed"/> runs.</summary>
    public static void Load(string kind, string fileName, Action<Sprite> callback, Action? failed = null)
    {
        fileName = fileName[(fileName.LastIndexOfAny(['/', '\\']) + 1)..];
        if (!SafeFiles.TryResolve(FolderOf(kind), fileName, out string path)) failed?.Invoke();
        else if (Decode(path) is { } stored) callback(stored);
        else IOUtils.Download($"{ServerUrlManager.CDN_URL}adhoc/{kind}/{Uri.EscapeDataString(fileName)}", path).Subscribe(_ =>
        {
            if (Decode(path) is { } fetched) callback(fetched);
            else failed?.Invoke();
        }, _ => failed?.Invoke());
    }

    /// <summary>A file that is no picture is deleted, so that it is fetched again.</summary>
    static Sprite? Decode(string path)
    {
        if (!IOUtils.IsFileExitsAndCorrectSize(path)) return null;
        if (Texture.FromBytes(File.ReadAllBytes(path), Path.GetFileName(path)) is { } picture) return new Sprite(picture);
        SafeFiles.TryDelete(path);
        return null;
    }
}
