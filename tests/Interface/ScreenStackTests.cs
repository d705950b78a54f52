/*
 * Tests the stack of screens in a scene: pushing, popping, caching, atlas loading, layout and the
 * way back home. Small templates are written to a folder once, the constructor points Assets at
 * it, and Dispose returns to the normal assets. Their NotingScreens write built, reset, refreshed
 * and exit into the shared Diary, so an expected story checks both the calls and their order.
 */
using System.Runtime.Serialization;
using Pembra.Bench;

namespace Pembra.Tests;

public class ScreenStackTests : InterfaceTest
{
    /// <summary>
    /// The numbers are the keys for PushScreen, and the name, or the EnumMember value where one is
    /// given, picks the template. No template is written for Nowhere.
    /// </summary>
    enum Pages { Drama = 1, Guild, Plain, Root, [EnumMember(Value = "Nowhere")] Missing }

    /// <summary>
    /// Shares key 1 with Drama but leads to Plain, so a stack that holds both enumerations cannot
    /// go by the number alone.
    /// </summary>
    enum OtherPages { [EnumMember(Value = "Plain")] First = 1 }

    static readonly string Folder = WriteTemplates();

    public ScreenStackTests() => Assets.Reload(Folder);

    public override void Dispose()
    {
        Assets.Reload();
        base.Dispose();
    }

    static string WriteTemplates()
    {
        string folder = Path.Join(AppContext.BaseDirectory, "screen-stack");
        Directory.CreateDirectory(Path.Join(folder, "UI"));
        void Write(string name, string settings) =>
            File.WriteAllText(Path.Join(folder, "UI", name + ".xml"),
                $"""<Use template="UI/Parts/Screen"><NotingScreen {settings} /></Use>""");
        Write("Drama", "SceneAtlasKey='Drama'");
        Write("Guild", "SceneAtlasKey='Guild'");
        Write("Plain", "");
        Write("Root", "mRoot='true' showBackBtn='false'");
        return folder;
    }

    static GameScene NewScene(ScreenCacheMode mode)
    {
        var scene = SceneObjectHelper.CreateUI<GameScene>("UI/Scenes/GameScene", Layers.sceneLayer)!;
        scene.SetSceneType(typeof(Pages));
        scene.cacheMode = mode;
        return scene;
    }

    static void Push(UIScene scene, Pages page, string data)
    {
        scene.PushScreen((int)page, data);
        Pass(Frame);
    }

    /// <summary>
    /// CACHE_SCREEN keeps the covered screen and only refreshes it. CACHE_KEY lets it exit when
    /// covered and builds it anew on the way back, with refreshed noted before built. The atlas of
    /// the covered screen is unloaded in both modes.
    /// </summary>
    [Theory]
    [InlineData(ScreenCacheMode.CACHE_SCREEN, "a.built b.built b.exit a.refreshed")]
    [InlineData(ScreenCacheMode.CACHE_KEY, "a.built a.exit b.built b.exit a.refreshed a.built")]
    public void A_pop_brings_back_the_covered_screen_with_its_atlas(ScreenCacheMode mode, string story)
    {
        var scene = NewScene(mode);
        Push(scene, Pages.Drama, "a");
        Push(scene, Pages.Guild, "b");
        Assert.False(SpritesCache.IsAtlasLoaded("Drama"));
        Tap(scene.CurrentScreen!.Node.GetInChildren<SceneTitleBar>()!.BackBtn);

        Saw(story);
        Assert.Equal((true, false), (SpritesCache.IsAtlasLoaded("Drama"), SpritesCache.IsAtlasLoaded("Guild")));
        scene.Remove();
        Pass(Frame);
        Saw("a.exit");
        Assert.False(SpritesCache.IsAtlasLoaded("Drama"));
    }

    [Theory]
    [InlineData(ScreenCacheMode.CACHE_SCREEN)]
    [InlineData(ScreenCacheMode.CACHE_KEY)]
    public void A_root_clears_the_stack_and_odd_keys_leave_it_alone(ScreenCacheMode mode)
    {
        var scene = NewScene(mode);
        foreach (var page in (Pages[])[Pages.Drama, Pages.Plain, Pages.Guild, Pages.Root]) Push(scene, page, "x");
        // One exit for each screen below Root, whether it left when it was covered or when Root
        // cleared the stack.
        Assert.Equal(3, Diary.Count(entry => entry == "x.exit"));
        Diary.Clear();

        // 0 and 9 name no page and Missing has no template, so nothing happens. Root pushed onto
        // itself gets the new data in place of a new screen.
        foreach (var page in (Pages[])[0, Pages.Missing, (Pages)9, Pages.Root]) Push(scene, page, "again");
        Saw("again.reset");
        Assert.Equal((1, 1), (scene.GetListCount(), scene.Node.Children.Count));
    }

    [Fact]
    public void The_shared_scene_mixes_enumerations_and_its_last_pop_leads_home()
    {
        var first = UIScreen.CreateRoot<Pages>("a")!;
        for (int visit = 0; visit < 2; visit++)
        {
            Assert.NotNull(UIScreen.CreateRoot<OtherPages>("b"));
            Pass(Frame);
            PressBack();
            Assert.Same(first, Game.Instance.CurrentScene!.CurrentScreen);
        }
        first.ShowBackBtn(false);
        // Without its back button the screen ignores the back key, while Pop still leaves it.
        PressBack();
        Assert.Equal(GameState.GAME_UISCENE, Game.Instance.CurrentState);

        first.Pop();
        Assert.Equal(GameState.GAME_HOME, Game.Instance.CurrentState);
    }

    [Theory]
    [InlineData(640, 1136)]
    [InlineData(640, 1386)]
    [InlineData(757, 1136)]
    public void A_screen_keeps_its_distance_from_the_edges_on_every_shape(int width, int height)
    {
        Display.SetSize(width, height);
        Shell.Open();
        var screen = UIScreen.CreateRootByKey<Pages>((int)Pages.Plain)!.Node;
        Pass(Frame);

        // At 640 by 1136 this leaves 16 on either side, 136 below and 340 - 136 = 204 above.
        Assert.Equal(new Rect(16 - width / 2f, 136 - height / 2f, width - 32, height - 340), screen.Child("Content")!.WorldRect);
        Assert.Equal(height / 2f - 126, screen.Find("Bar")!.WorldRect.Max.Y);
    }
}

/// <summary>Writes its life into the diary under the name of its data.</summary>
public class NotingScreen : SceneScreen
{
    public override void CreateChildren()
    {
        base.CreateChildren();
        Note("built");
    }

    public override void ReSetData(object? data)
    {
        // The base goes first, so that the note already carries the new data.
        base.ReSetData(data);
        Note("reset");
    }

    public override void OnRefresh() => Note("refreshed");

    public override void OnExit() => Note("exit");

    void Note(string what) => EngineTest.Diary.Add($"{GetData()}.{what}");
}
