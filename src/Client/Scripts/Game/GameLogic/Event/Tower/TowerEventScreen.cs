namespace Pembra;

/// <summary>The tower's page.</summary>
public class TowerEventScreen : BaseEventScreen
{
    public TowerEventToggleView toggleView = null!;

    public static void Show(int tab) => NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_EVENT_SCREEN, tab);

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
}
