/*
 * Keeps a pager of teams and a drop-down in step for the screens derived from it. They call
 * ShowTeams once to build both, then ResortSelector or RebuildSelector when the page or its
 * contents change. A choice in the drop-down goes the other way, through JumpTo to the pager. The
 * mask button is active while the list is open.
 */
namespace Pembra;

/// <summary>What editing teams and choosing one for a battle share: the pager, and the drop-down that jumps to its pages.</summary>
public abstract class TeamPagerScreen : SceneScreen
{
    public SceneObject ViewHolder = null!, TeamFilterHolder = null!;
    public Button SelectorMaskBtn = null!;

    /// <summary>
    /// Both views are null until ShowTeams has run.
    /// </summary>
    protected NewTeamsView teamEditView = null!;
    protected TeamFilterSelectorView filterSelector = null!;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        SceneAtlasKey = "Team";
    }

    public override void ConfigListeners() => SelectorMaskBtn.Click += CloseSelector;

    public override void RemoveListeners() => SelectorMaskBtn.Click -= CloseSelector;

    protected void ShowTeams(TeamsViewModel teams)
    {
        teamEditView = SceneObjectHelper.CreateStretchUI<NewTeamsView>("UI/Monster/Team/NewTeamsView", ViewHolder)!;
        // The pager needs its data first, because the drop-down is filled from its source list
        // below.
        teamEditView.setData(teams);
        filterSelector =
            SceneObjectHelper.CreateScaleToParentUI<TeamFilterSelectorView>("UI/Monster/Team/TeamFilterSelectorView", TeamFilterHolder)!;
        filterSelector.Setup(teamEditView.GetSourceList(), JumpTo, () => SelectorMaskBtn.Node.SetActive(true));
    }

    protected void ResortSelector(int page) => filterSelector.ResortFilters(page);

    /// <summary>
    /// Needed when names or leaders have changed; ResortSelector would keep the old ones.
    /// </summary>
    protected void RebuildSelector(int page) => filterSelector.UpdateInfo(page, teamEditView.GetSourceList());

    /// <summary>
    /// The drop-down collapses by itself after a choice, so only the mask is left to hide.
    /// </summary>
    void JumpTo(int page)
    {
        teamEditView.SelectFilterTeam(page);
        SelectorMaskBtn.Node.SetActive(false);
    }

    /// <summary>
    /// A click on the mask chooses nothing, so here the list must be told to collapse.
    /// </summary>
    void CloseSelector()
    {
        SelectorMaskBtn.Node.SetActive(false);
        filterSelector.Collapse();
    }
}
