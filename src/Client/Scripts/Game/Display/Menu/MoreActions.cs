namespace Pembra;

/// <summary>Stand-in until the More panel is built: it slides in and out, and holds nothing.</summary>
public class MoreActions : Component
{
    public enum ActionType { }

    /// <summary>Closes the panel, with a tween or at once.</summary>
    public Action<bool>? MoveOutAction { get; set; }

    public void renderLockedBtns() { }
    public void changeSelectedState(ActionType? type) { }
    public void SwitchToShowCashBuy() => ComingSoon.Say();
    public void SwitchToShowTeamEdit(bool eventTeams) => ComingSoon.Say();
    public void SwitchToShowGoods() => ComingSoon.Say();
}
