/*
 * Represents one page that a UIScene creates, keys and stacks, and builds its title bar from the
 * show flags and title fields. The static methods are the way in from outside: they switch to the
 * shared scene, set its enumeration and push. On the page itself, back and PushScreen go to the
 * owning Scene. Setters for the bar store the value and pass it to the bar if there is one, so
 * they work before and after CreateChildren.
 */
namespace Pembra;

/// <summary>One page of a scene's stack, with its title bar.</summary>
public class UIScreen : BaseView, IHardwareBackButtonHandler
{
    const int ContentHeight = 891;

    public string SceneAtlasKey = "";
    public bool mRoot;      // pushing it clears the stack
    public bool showTitleBar;
    public bool showBackBtn;
    public SceneTitleBarRighMenuType showRightBtn;
    public string titleBarTitle = "";
    [Names("text")] public string TitleKey = "";    // the title, for a template that knows it
    public float titleBarPadTop;
    public float bottomHeight;
    public float topHeight;
    public bool IsContentScreen;

    public UIScene Scene { get; set; } = null!;

    /// <summary>Its place on the stack: the screen's number, "_" and a running number.</summary>
    public string Key { get; set; } = "";

    /// <summary>The enumeration that the number in <see cref="Key"/> belongs to.</summary>
    public Type? SceneType { get; set; }

    protected SceneTitleBar? titleBar { get; private set; }

    public override void Init() => PlayBGM();

    public override void CreateChildren()
    {
        // BaseView.OnEnter calls this once, after the screen has its data, so a title set in
        // SetData still counts.
        if (!showTitleBar) return;

        // A title given directly wins over TitleKey.
        if (titleBarTitle == "" && TitleKey != "") titleBarTitle = LocText.Translate(TitleKey);
        titleBar = SceneObjectHelper.CreateUI<SceneTitleBar>("UI/Scenes/SceneTitleBar", Node)!;
        // 64 - 891 / 2 gives -381.5.
        titleBar.Node.AnchoredPosition = new(0, 64 - ContentHeight / 2f);
        titleBar.BackAction = onBack;
        titleBar.RightAction = onRight;
        titleBar.SetTitle(titleBarTitle);
        titleBar.ShowBackBtn(showBackBtn);
        titleBar.ShowRightBtn(showRightBtn);
    }

    /// <summary>Opens the first screen of an enumeration in the shared scene.</summary>
    public static UIScreen? CreateRoot<T>(object? data = null) where T : Enum => CreateRootByKey<T>(1, data);

    public static UIScreen? CreateRootByKey<T>(int mainKey, object? data = null) where T : Enum
    {
        var scene = InitUIScene();
        // After a change of enumeration the old atlas goes at once, since a new screen without an
        // atlas would leave it loaded.
        if (scene.SetSceneType(typeof(T))) scene.RemoveSceneAtlas();
        return scene.PushScreen(mainKey, data);
    }

    /// <summary>Makes a screen without pushing it.</summary>
    public static UIScreen? CreateScreen(string key, object? data, bool isShareScreen)
    {
        // A shared screen goes into whichever scene is current, and is null when there is none;
        // otherwise the game first changes to the shared scene. The screen gets no Key.
        var screen = (isShareScreen ? Game.Instance.CurrentScene : InitUIScene())?.CreateScreen(key);
        screen?.SetData(data);
        return screen;
    }

    public static UIScene InitUIScene()
    {
        // Raised only when the state differs, so the running scene keeps its stack. CurrentScene
        // is read straight afterwards, so the change has to be complete when the call returns.
        if (Game.Instance.CurrentState != GameState.GAME_UISCENE) NotificationCenter.RaiseChangeScene(GameState.GAME_UISCENE);
        return Game.Instance.CurrentScene!;
    }

    public virtual void PlayBGM() { }

    public virtual bool NeedLoadAtlas() => SceneAtlasKey != "";

    /// <summary>The screen above this one was popped.</summary>
    public virtual void OnRefresh() { }

    public virtual void onBack() => Pop();

    public virtual void onRight() { }

    public virtual void OnHardwareBackButtonPressed()
    {
        // The device's back button follows the visible one: a screen that hides it cannot be left
        // this way.
        if (showBackBtn) onBack();
    }

    /// <summary>
    /// Takes an enumeration member or a plain number, GUILD_Join_SCREEN becoming 3. The scene reads
    /// it by its current enumeration, so the member has to come from that one.
    /// </summary>
    public UIScreen? PushScreen(object key, object? data = null) => Scene.PushScreen(Convert.ToInt32(key), data);

    /// <summary>
    /// Pops the top of the scene's stack, which is this screen only while nothing covers it.
    /// </summary>
    public void Pop() => Scene.PopScreen();

    public void ShowTitleBar(bool show)
    {
        // Before CreateChildren only the flag changes, and it decides whether a bar is built.
        showTitleBar = show;
        titleBar?.Node.SetActive(show);
    }

    public void ShowBackBtn(bool show)
    {
        showBackBtn = show;
        titleBar?.ShowBackBtn(show);
    }

    public void ShowRightBtn(SceneTitleBarRighMenuType type)
    {
        showRightBtn = type;
        titleBar?.ShowRightBtn(type);
    }

    public void SetTitle(string title)
    {
        titleBarTitle = title;
        titleBar?.SetTitle(title);
    }

    public void SetRoot(bool root) => mRoot = root;

    public bool IsRoot() => mRoot;

    public int GetContentHeight() => ContentHeight;

    /// <summary>
    /// The whole screen's width, which can exceed the FixedWidth that the interface is laid out
    /// for.
    /// </summary>
    public int GetContentWidth() => Globals.SimWidth;
}
