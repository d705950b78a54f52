/*
 * Shows one of three filtered views of the manager's list, picked by currentIndex. Choosing a tab
 * or an UpdateAchievement notice runs Refresh, which builds the rows and the count anew. An
 * achievement that is hidden, unfinished and not claimable appears on no tab.
 */
namespace Pembra;

/// <summary>The achievements on three tabs, only to be read: in progress, complete, and hidden ones that are complete.</summary>
public class AchievementSelectView : BaseView
{
    static readonly string[] InfoKeys = ["in_progress_achieve_label", "complete_achieve_label", "complete_hidden_achieve_label"];

    public BaseList ItemList = null!;
    public Toggle[] Tabs = null!;
    public Text InfoTxt = null!;

    /// <summary>
    /// Picks both the list in Refresh and the caption in InfoKeys, so the two must keep the same
    /// order as Tabs. It starts at 0, in progress.
    /// </summary>
    int currentIndex;

    static IEnumerable<AchievementStateModel> All => AchievementManager.Instance.DataList;
    static IEnumerable<AchievementStateModel> progressListSource =>
        All.Where(state => !state.Finished && (state.Claimable || !state.IsHidden)).OrderByDescending(state => state.Claimable);
    static IEnumerable<AchievementStateModel> completeListSource => All.Where(state => state.Finished && !state.IsHidden);
    static IEnumerable<AchievementStateModel> hiddenCompleteListSource => All.Where(state => state.Finished && state.IsHidden);

    public override void CreateChildren()
    {
        Tabs.OnChosen(index =>
        {
            currentIndex = index;
            Refresh();
        });
        Refresh();
    }

    /// <summary>
    /// The manager raises this once for each changed achievement, so one answer from the server can
    /// refresh the view several times.
    /// </summary>
    public override void ConfigListeners() => NotificationCenter.UpdateAchievement += Refresh;

    public override void RemoveListeners() => NotificationCenter.UpdateAchievement -= Refresh;

    void Refresh()
    {
        // Made a list once, because it is both shown and counted.
        var states = (currentIndex switch { 0 => progressListSource, 1 => completeListSource, _ => hiddenCompleteListSource }).ToList();
        ItemList.SetListData(states.Select(state => new AchievementItemModel(state)));
        InfoTxt.text = VLoc.T2("dialog", InfoKeys[currentIndex], "num", states.Count);
    }
}
