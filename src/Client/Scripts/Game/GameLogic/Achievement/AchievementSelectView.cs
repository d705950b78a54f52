namespace Pembra;

/// <summary>The achievements on three tabs, only to be read: in progress, complete, and hidden ones that are complete.</summary>
public class AchievementSelectView : BaseView
{
    static readonly string[] InfoKeys = ["in_progress_achieve_label", "complete_achieve_label", "complete_hidden_achieve_label"];

    public BaseList ItemList = null!;
    public Toggle[] Tabs = null!;
    public Text InfoTxt = null!;

    int currentIndex;

    public override void CreateChildren()
    {
        foreach (var (index, tab) in Tabs.Index())
            tab.Changed += isOn =>
            {
                if (isOn) currentIndex = index;
                Refresh();
            };
        Refresh();
    }

    public override void ConfigListeners() => NotificationCenter.UpdateAchievement += Refresh;

    public override void RemoveListeners() => NotificationCenter.UpdateAchievement -= Refresh;

    bool IsOnTab(AchievementStateModel state) => currentIndex switch
    {
        0 => !state.Finished && (state.Claimable || !state.IsHidden),
        1 => state.Finished && !state.IsHidden,
        _ => state.Finished && state.IsHidden,
    };

    void Refresh()
    {
        var states = AchievementManager.Instance.DataList.Where(IsOnTab).OrderByDescending(state => state.Claimable).ToList();
        ItemList.SetListData(states.Select(state => new AchievementItemModel(state)));
        InfoTxt.text = VLoc.T2("dialog", InfoKeys[currentIndex], "num", states.Count);
    }
}
