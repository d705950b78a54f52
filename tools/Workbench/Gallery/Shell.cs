/*
 * Builds the screens that need the game's own layers: a dialog, the loading lock, the loading
 * screen and a list with mixed rows. The dialog states go through Ask and the lock through Busy,
 * and both call Open first to replace the world with a fresh shell. The loading states take a Play
 * instead and do not open the shell. MixedList also serves the list measure.
 */
namespace Pembra.Bench;

/// <summary>The game's layers and navigation alone, and the views that only make sense on them.</summary>
public static class Shell
{
    /// <summary>The height after which the rows of <see cref="MixedList"/> repeat.</summary>
    public const float ThreeRows = 120 + 160 + 200;

    public static void Open()
    {
        World.Clear();
        Template.Load("Workbench/Shell").Instantiate();
        HardwareUtil.IsBackButtonEnabled = true;
    }

    /// <summary>A list over the whole screen, with rows of three heights.</summary>
    public static BaseList MixedList(int rows)
    {
        // The list hangs in the scene layer of SceneManager.Instance, so callers run Open before
        // this.
        var list = Template.FromText("""<BaseList style="list" ItemRenderPrefab="Workbench/Gallery/Row" />""")
            .Instantiate<BaseList>(SceneManager.Instance.sceneLayer);
        // Heights follow the index: rows 0, 1 and 2 get 120, 160 and 200, and row 3 is 120 again.
        // ThreeRows is their sum, 480, and has to change with this formula.
        list.CellSizeCallback = static (_, size, idx) => size with { Y = 120 + idx % 3 * 40 };
        list.setDataProvider(SampleRows.Numbered(rows));
        return list;
    }

    [State("UI/Dialogs/GenericDialog")]
    static void Notice() => Ask("The crystal cave is glowing again.", "OK");

    [State("UI/Dialogs/GenericDialog", "long")]
    static void LongQuestion() =>
        Ask(string.Join(' ', Enumerable.Repeat("A long message makes the window grow until all of it fits.", 4)), "Cancel", "OK");

    [State("UI/Dialogs/GenericDialog", "waiting")]
    static void Waiting() => Ask("Asking the server…", "OK").SwitchToWaiting();

    [State("UI/Msic/LockLoading")]
    static void Busy()
    {
        Open();
        MixedList(20);
        ShowLoadingManager.ShowLoading();
    }

    [State("UI/Msic/LoadingUI")]
    static void Loading(Play play) => LoadingUI.Create(LoadingUIType.Battle).setPercentage(64);

    [State("UI/Msic/LoadingUI", "front-line")]
    static void FrontLineTip(Play play) => LoadingWith("1");

    [State("UI/Msic/LoadingUI", "attributes")]
    static void AttributesTip(Play play) => LoadingWith("4");

    [State("UI/Msic/LoadingUI", "savers")]
    static void SaversTip(Play play) => LoadingWith("11");

    static void LoadingWith(string tip)
    {
        // Leaves a weight of 1 on the rows whose DescId equals the tip and 0 on the rest. The
        // config rows themselves are changed, before the loading screen is created, and are not
        // restored here.
        foreach (var row in GameConfig.TipsMap.allValue)
        {
            row.PlayerLevel = 1;
            row.BattleShowWeight = row.DescId == tip ? 1 : 0;
        }
        LoadingUI.Create(LoadingUIType.Battle).setPercentage(64);
    }

    static GenericDialog Ask(string message, params string[] choices)
    {
        Open();
        SpritesCache.AddSpriteFramesFromAtlas("Share");
        return GenericDialog.OpenDialog("Notice", message, choices).SetCloseBtnAutoClose();
    }
}
