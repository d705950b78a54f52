namespace Stage;

/// <summary>A kind of thing that can be read from an asset file.</summary>
public interface IAsset<T> where T : class, IAsset<T>
{
    /// <summary>None when the file is of another kind.</summary>
    static abstract T? Read(AssetFile file);
}

/// <summary>What ships with the game, by path without extension and without regard to case.</summary>
public static class Assets
{
    static AssetSource? builtIn;

    public static AssetSource BuiltIn => builtIn ??= AssetSource.FromFolders(Folders.BuiltIn);

    /// <summary>None, with a warning, when it is missing or of another kind. The same path always gives the same object.</summary>
    public static T? Load<T>(string? path) where T : class, IAsset<T> => Log.IfMissing(Optional<T>(path), typeof(T).Name, path);

    /// <summary>For an asset that need not exist.</summary>
    public static T? Optional<T>(string? path) where T : class, IAsset<T> => BuiltIn.Load<T>(path);

    public static bool Exists(string path) => BuiltIn.Contains(path);

    /// <summary>Forgets all that was read. Files in the given folders then count before the baked ones.</summary>
    public static void Reload(params string[] overlays)
    {
        builtIn = AssetSource.FromFolders([.. overlays, Folders.BuiltIn]);
        Theme.Forget();
        Atlas.Forget();
    }
}

/// <summary>Any file as it is.</summary>
public sealed class TextAsset(AssetFile file) : IAsset<TextAsset>
{
    public string Name => file.Name;
    public byte[] Bytes => file.ReadBytes();
    public string Text => file.ReadText();

    /// <summary>The same file read as another kind of asset, if it is one.</summary>
    public T? As<T>() where T : class, IAsset<T> => file.Source.Load<T>(file.Path);

    public static TextAsset Read(AssetFile file) => new(file);
}
