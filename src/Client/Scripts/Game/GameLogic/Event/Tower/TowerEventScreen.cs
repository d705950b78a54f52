namespace Pembra;

/// <summary>The tower's page.</summary>
public class TowerEventScreen : BaseEventScreen
{
    public TowerEventToggleView toggleView = null!;

    public static void Show(int tab) => NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_EVENT_SCREEN, tab);

    /// <summary>True when the tower has made way for another event: the player is told so, and led home.</summary>
    public static bool LeaveIfOver()
    {
        EventManager.GetCurrentEventConfig(fromSave: false);
        if (TowerEventManager.Instance.TowerModel != null) return false;
        EventManager.ShowOverNotice().CloseDelegate = Game.ShowHome;
        return true;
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
}
