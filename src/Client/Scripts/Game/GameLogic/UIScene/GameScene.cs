namespace Pembra;

public enum ScreenCacheMode
{
    /// <summary>A covered screen is hidden and comes back as it was.</summary>
    CACHE_SCREEN,
    /// <summary>A covered screen is destroyed and built again from its key and data.</summary>
    CACHE_KEY,
}

/// <summary>The scene of a navigation state. It can keep its stack as keys instead of screens.</summary>
public class GameScene : UIScene
{
    readonly List<string> KeyList = [];
    readonly Dictionary<string, object?> KeyDatas = [];

    public ScreenCacheMode cacheMode { get; set; }

    bool KeepsKeys => cacheMode == ScreenCacheMode.CACHE_KEY;

    public override bool ContainScreen(UIScreen screen) => KeepsKeys ? KeyList.Contains(screen.Key) : base.ContainScreen(screen);

    public override int GetListCount() => KeepsKeys ? KeyList.Count : base.GetListCount();

    public override void AddScreenToStack(UIScreen screen)
    {
        if (!KeepsKeys) base.AddScreenToStack(screen);
        else if (KeyDatas.TryAdd(screen.Key, screen.GetData())) KeyList.Add(screen.Key);
    }

    public override void RemoveScreen(UIScreen screen, bool dispose) => base.RemoveScreen(screen, dispose || KeepsKeys);

    public override void DisposeCache()
    {
        base.DisposeCache();
        KeyList.Clear();
        KeyDatas.Clear();
    }

    public override void RemoveLastIndex()
    {
        if (KeepsKeys)
        {
            KeyDatas.Remove(KeyList[^1]);
            KeyList.RemoveAt(KeyList.Count - 1);
        }
        else base.RemoveLastIndex();
    }

    public override UIScreen? GetLastElement()
    {
        if (!KeepsKeys) return base.GetLastElement();
        if (KeyList is not [.., var key]) return null;
        if (currentScreen?.Key == key) return currentScreen;

        var screen = CreateScreen(ParseKey(key));
        screen?.Key = key;
        screen?.SetData(KeyDatas[key]);
        return screen;
    }
}
