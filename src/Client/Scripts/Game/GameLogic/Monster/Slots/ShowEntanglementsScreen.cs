namespace Pembra;

/// <summary>Every monster that has others in its slots, strongest first, with the means to fill and empty all slots at once.</summary>
public class ShowEntanglementsScreen : SceneScreen
{
    /// <summary>The list's last entry, which shows as the button that empties all slots.</summary>
    static readonly object ClosingRow = new();

    public BaseList EntangleList = null!;
    public Text EmptyTxt = null!;
    public Button AutoSetBtn = null!;

    public override void Init()
    {
        base.Init();
        AutoSetBtn.Click += doAutoSet;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        AutoSetBtn.Node.SetActive(Player.Instance.Team.GetTeamSet().Any(HasOpenSlot));
        Refresh();
    }

    public override void OnRefresh() => Refresh();

    public void Refresh()
    {
        if (!this.IsAlive()) return;

        var owners = MonsterCache.Instance.MonstersList.FindAll(monster => !monster.IsEquiped && monster.HasSlotFlag);
        EmptyTxt.Node.SetActive(owners.Count == 0);
        EntangleList.Node.SetActive(owners.Count > 0);
        EntangleList.SetDataAndScrollToOriginIndex([.. owners.OrderByDescending(owner => owner.GetStrength()), ClosingRow]);
    }

    public void DeleteAllSlots() => Confirm("remove_all_alots_notice", () => Entanglement.EmptyAll(Refresh));

    static bool HasOpenSlot(string memberId) =>
        MonsterCache.Get(memberId) is { } member && MonsterSlotConfigData.GetSlotList(member)?.Exists(slot => slot.IsOpen) == true;

    static void Confirm(string messageKey, Action confirmed) =>
        Notices.Closable("RPCErrorTitle_31002", messageKey, "cancel_label", "confirm_label").SetButtonCallbacks(null, confirmed);

    void doAutoSet() => Confirm("auto_set_slots_notice", () => Entanglement.FillTeams(Refresh));
}
