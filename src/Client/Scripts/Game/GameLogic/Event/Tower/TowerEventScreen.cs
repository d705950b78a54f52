namespace Pembra;

/// <summary>The tower's page. Its data is the tab to open on.</summary>
public class TowerEventScreen : SceneScreen
{
    public TowerEventToggleView toggleView = null!;

    public static string EventTitle => LocManager.EventName(EventManager.GetCurrentEventConfig(true)?.DescId);

    public static void Show(int tab) => NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_EVENT_SCREEN, tab);

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        SetTitle(EventTitle);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        AlertManager.RaiseTowerEventAlert();
        ReSetData(m_data);
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        toggleView.SetInitSelect(new(data as int? ?? TowerEventToggleView.MAIN_VIEW, isStoryScreen: false));
    }

    public override void PlayBGM() => EventManager.PlayEventMusic(force: false);

    public override void OnRefresh() => PlayBGM();

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();
}
