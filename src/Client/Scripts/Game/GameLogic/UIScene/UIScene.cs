/*
 * Runs a stack of screens, of which the top one is active. SetSceneType reads an enumeration into
 * a table of numbers and template paths; PushScreen creates a screen from it, covers or clears
 * what lies below, and puts the new one on top. PopScreen disposes of the top and brings back the
 * one beneath, with its enumeration and atlas. The stack is reached through virtual methods, which
 * GameScene overrides to keep keys instead of screens, so new code should go through them and not
 * through cacheList.
 */
using System.Reflection;
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>A stack of screens, which it knows by the members of one enumeration. It holds the atlas of the screen on top.</summary>
public class UIScene : BaseView
{
    /// <summary>
    /// Static, so the scenes draw their running numbers from one counter.
    /// </summary>
    static int keyIndex;

    readonly List<UIScreen> cacheList = [];
    readonly Dictionary<int, string> SceneKeys = [];
    readonly Dictionary<int, Template> ScreenTemplates = [];
    protected UIScreen? currentScreen;

    public UIScreen? CurrentScreen => currentScreen;
    public int CurrentKey { get; private set; } = -1;
    public Type? CurrentType { get; private set; }
    public string SceneAtlasKey { get; private set; } = "";

    public override void Dispose()
    {
        SceneKeys.Clear();
        ScreenTemplates.Clear();
        RemoveSceneAtlas();
        // Must come before ClearStack: when GameScene keeps only keys, the visible screen is not
        // in cacheList and clearing would miss it. Where it is in the list, its second Remove does
        // nothing.
        if (currentScreen != null) RemoveScreen(currentScreen, true);
        ClearStack();
        base.Dispose();
    }

    /// <summary>True when the enumeration is a new one. The stack stays as it is.</summary>
    public bool SetSceneType(Type enumType)
    {
        if (enumType == CurrentType) return false;

        CurrentType = enumType;
        // Without this, number 1 of the new enumeration would pass for the old screen 1 in
        // PushScreen, which would only hand it new data.
        CurrentKey = -1;
        keyIndex = 0;
        SceneKeys.Clear();
        ScreenTemplates.Clear();
        // Static fields are the enumeration's members, without its instance value field. The cast
        // needs int as the underlying type, and a member without EnumMember uses its own name as
        // path.
        foreach (var member in enumType.GetFields(BindingFlags.Public | BindingFlags.Static))
            SceneKeys[(int)member.GetRawConstantValue()!] = member.GetCustomAttribute<EnumMemberAttribute>()?.Value ?? member.Name;
        return true;
    }

    public int GetDefaultType() => 1;

    public string CreateKey(int type) => $"{type}_{++keyIndex}";

    /// <summary>
    /// "11_3" gives 11; a key that does not start with a number gives -1.
    /// </summary>
    public int ParseKey(string key) => int.TryParse(key.Split('_')[0], out int type) ? type : -1;

    /// <summary>The number that a screen, such as "Friend/FriendDetailScreen", has in this scene; 0 when it has none.</summary>
    public int KeyOf(string template) => SceneKeys.FirstOrDefault(screen => screen.Value == template).Key;

    public Template? GetScreenTemplate(int type)
    {
        if (ScreenTemplates.TryGetValue(type, out var known)) return known;
        // A failed load is not stored, so the next call tries again.
        if (!SceneKeys.TryGetValue(type, out string? path) || LoadTemplate(path) is not { } template) return null;
        return ScreenTemplates[type] = template;
    }

    public UIScreen? CreateScreen(int type) => Instantiate(GetScreenTemplate(type));

    public UIScreen? CreateScreen(string name) => Instantiate(LoadTemplate(name));

    /// <summary>None when there is no such screen, or when it is on top already: that one gets the data anew.</summary>
    public UIScreen? PushScreen(int type, object? data = null)
    {
        if (type < 1) return null;
        if (type == CurrentKey && currentScreen != null)
        {
            currentScreen.ReSetData(data);
            return null;
        }
        if (CreateScreen(type) is not { } screen) return null;

        // Data and key have to be set before the screen is pushed: AddScreen reads the number back
        // from the key, and GameScene may store both to rebuild the screen later.
        HoldAtlasOf(screen);
        CurrentKey = type;
        screen.SetData(data);
        screen.Key = CreateKey(type);
        PushScreen(screen);
        return screen;
    }

    public void PushScreen(UIScreen screen)
    {
        if (ContainScreen(screen)) return;

        // A root screen disposes of the visible one first, since a stack of keys cannot do it in
        // ClearStack.
        if (screen.mRoot)
        {
            RemoveLastElement(true);
            ClearStack();
        }
        else HideLastElement();
        AddScreen(screen);
    }

    /// <summary>Gives the screen that is uncovered. Popping the last one leads home.</summary>
    public UIScreen? PopScreen()
    {
        // An empty stack stays as it is and does not lead home.
        if (GetListCount() == 0) return null;

        RemoveLastElement(true);
        if (GetLastElement() is not { } uncovered)
        {
            currentScreen = null;
            ChangeToDefaultScene();
            return null;
        }
        // The shared scene mixes enumerations, and a screen's keys mean something only in its own.
        if (uncovered.SceneType != null) SetSceneType(uncovered.SceneType);
        // SetSceneType may have set CurrentKey to -1; AddScreen restores it from the key, so "4_2"
        // makes it 4. The screen is still on the stack, and AddScreenToStack does not enter it
        // twice.
        HoldAtlasOf(uncovered);
        AddScreen(uncovered);
        uncovered.OnRefresh();
        return uncovered;
    }

    public void HideLastElement()
    {
        if (GetLastElement() is { } top) RemoveScreen(top, false);
    }

    public void RemoveLastElement(bool dispose)
    {
        if (GetLastElement() is not { } top) return;
        // GetLastElement has to come first, because this drops the entry it reads, in GameScene
        // the key and data as well.
        RemoveLastIndex();
        RemoveScreen(top, dispose);
    }

    public void ClearStack()
    {
        DisposeCache();
        currentScreen = null;
    }

    public void AddSceneAtlas()
    {
        if (SceneAtlasKey != "") SpritesCache.AddSpriteFramesFromAtlas(SceneAtlasKey);
    }

    public void RemoveSceneAtlas()
    {
        if (SceneAtlasKey != "") SpritesCache.RemoveSpriteFramesFromAtlas(SceneAtlasKey);
        // Cleared after the removal, which needs the old key; a second call then does nothing.
        SceneAtlasKey = "";
    }

    public virtual void ChangeToDefaultScene() => NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);

    public virtual bool ContainScreen(UIScreen screen) => cacheList.Contains(screen);

    public virtual int GetListCount() => cacheList.Count;

    public virtual void AddScreen(UIScreen screen)
    {
        screen.Node.SetActive(true);
        screen.Node.SetParent(Node);
        AddScreenToStack(screen);
        currentScreen = screen;
        CurrentKey = ParseKey(screen.Key);
    }

    public virtual void RemoveScreen(UIScreen screen, bool dispose)
    {
        if (dispose) screen.Remove();
        screen.Node.SetActive(false);
    }

    public virtual void AddScreenToStack(UIScreen screen)
    {
        if (!cacheList.Contains(screen)) cacheList.Add(screen);
    }

    public virtual void DisposeCache()
    {
        // Loops over a copy, so a Remove that changes cacheList does not break the loop.
        foreach (var screen in cacheList.ToArray()) screen.Remove();
        cacheList.Clear();
    }

    /// <summary>
    /// Throws on an empty stack; RemoveLastElement checks for a top screen first.
    /// </summary>
    public virtual void RemoveLastIndex() => cacheList.RemoveAt(cacheList.Count - 1);

    public virtual UIScreen? GetLastElement() => cacheList.LastOrDefault();

    static Template? LoadTemplate(string path) => AssetManager.Load<Template>("UI/" + path);

    UIScreen? Instantiate(Template? template)
    {
        if (SceneObjectHelper.CreateUI<UIScreen>(template, Node, default) is not { } screen) return null;

        // A tall display moves the scene up; a screen that is stretched goes on covering the whole canvas.
        if (screen.Node.AnchorMin.Y != screen.Node.AnchorMax.Y) screen.Node.AnchoredY = -Node.AnchoredY;
        screen.Scene = this;
        // Remembered so that PopScreen can set the right enumeration again when this screen is
        // uncovered.
        screen.SceneType = CurrentType;
        return screen;
    }

    void HoldAtlasOf(UIScreen screen)
    {
        // A screen that needs no atlas leaves the held one in place, and the same atlas is not
        // loaded again.
        if (!screen.NeedLoadAtlas() || screen.SceneAtlasKey == SceneAtlasKey) return;
        RemoveSceneAtlas();
        SceneAtlasKey = screen.SceneAtlasKey;
        AddSceneAtlas();
    }
}
