namespace Pembra.Tests;

/// <summary>A folder that lasts as long as a test.</summary>
public class TempFolder : IDisposable
{
    public string Folder { get; } = Directory.CreateTempSubdirectory("pembra-").FullName;

    public string PathOf(string name) => Path.Join(Folder, name);

    /// <summary>Copies all that lies in and below a folder.</summary>
    public void CopyFrom(string source, string into = "")
    {
        foreach (string file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            string copy = PathOf(Path.Join(into, Path.GetRelativePath(source, file)));
            IOUtils.mkdirsIfNotExits(copy);
            File.Copy(file, copy);
        }
    }

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
