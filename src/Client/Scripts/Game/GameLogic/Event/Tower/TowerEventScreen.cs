namespace Pembra;

/// <summary>The tower's page.</summary>
public class TowerEventScreen : BaseEventScreen
{
    public TowerEventToggleView toggleView = null!;

    public static void Show(int tab) => NotificationCenter.RaiseChangeScene(GameState.GAME_TOWER_EVENT, TowerEventSceneType.TOWER_EVENT_SCREEN, tab);

    /// <summary>The tower has made way for another event.</summary>
    public static bool IsOver
    {
        get
        {
            EventManager.GetCurrentEventConfig(fromSave: false);
            return TowerEventManager.Instance.TowerModel is null;
        }
    }

    /// <summary>When it is over, the player is told so, and led home.</summary>
    public static bool LeaveIfOver()
    {
        if (!IsOver) return false;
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
