namespace Pembra.Tests;

/// <summary>A copy of what the content server hands out, which a test may spoil.</summary>
sealed class ServedCopy : IDisposable
{
    public ServedCopy()
    {
        foreach (string file in Directory.EnumerateFiles(Folders.Served, "*", SearchOption.AllDirectories))
            SafeFiles.Write(PathOf(Path.GetRelativePath(Folders.Served, file)), File.ReadAllBytes(file));
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("pembra-served-").FullName;

    public string PathOf(string name) => Path.Join(Folder, name);

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}
