/*
 * Leads from five buttons to the screens for merging, showing, teams, selling and collecting.
 * ConfigListeners adds the handlers and RemoveListeners clears the same five buttons, so a new
 * button has to be entered in both.
 */
namespace Pembra;

/// <summary>The signpost of the collection: five ways to spend time with one's monsters.</summary>
public class MonsterMenuScreen : SceneScreen
{
    public Button MergeBtn = null!, ShowBtn = null!, TeamBtn = null!, SaleBtn = null!, CollectBtn = null!;

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_CARD);
    }

    public override void ConfigListeners()
    {
        // A lambda leaves no reference to unsubscribe with, which is why RemoveListeners clears
        // the buttons whole.
        MergeBtn.Click += () => Open(MonsterSceneType.Monster_Merge_SCREEN);
        ShowBtn.Click += () => Open(MonsterSceneType.Show_MyMonsters_SCREEN);
        TeamBtn.Click += NewTeamEditScreen.Show;
        SaleBtn.Click += () => Open(MonsterSceneType.Monster_Sale_SCREEN);
        CollectBtn.Click += () => Open(MonsterSceneType.Monster_Collect_SCREEN);
    }

    public override void RemoveListeners()
    {
        foreach (var button in (Button[])[MergeBtn, ShowBtn, TeamBtn, SaleBtn, CollectBtn]) button.ClearListeners();
    }

    void Open(MonsterSceneType screen) => PushScreen(screen);
}
