/*
 * Draws one TeamItemRenderModel as a main line and a line of backs, and lets the player change
 * them where CellCanEdit is set. Created hooks up the places of PvE and PvP alike; setData then
 * shows the set that fits the model. A tap runs through onCellPressed to a TeamMemberSelectScreen,
 * whose choice comes back to onTeamSelected. That changes the model, redraws the page and reports
 * it through TeamInfoChanged.
 */
namespace Pembra;

/// <summary>One team on its page: the main line and the backs. A tap on a place chooses who stands there.</summary>
public class NewTeamItemRender : ItemRender
{
    /// <summary>
    /// The position in an array is the position in the team's line, and the first of a main line is
    /// the leader's.
    /// </summary>
    public TeamPlace[] TeamMemberHolder = [], SubTeamMemberHolder = [], PvPTeamMemberHolder = [], PvPSubTeamMemberHolder = [];
    public SceneObject TeamGo = null!, SubTeamGo = null!, PvPTeamGo = null!, PvPSubTeamGo = null!, SubTitle = null!;
    public Button SubTipBtn = null!, SearchBtn = null!, ShowTeamActivateAbilityBtn = null!;

    /// <summary>
    /// The place whose chooser was opened last; onTeamSelected reads it together with isSelectSub
    /// when the choice arrives.
    /// </summary>
    int selectIdx;
    bool isSelectSub;

    public TeamItemRenderModel Model { get; private set; } = new();

    protected override void Created()
    {
        Listen(TeamMemberHolder, isSub: false);
        Listen(PvPTeamMemberHolder, isSub: false);
        Listen(SubTeamMemberHolder, isSub: true);
        Listen(PvPSubTeamMemberHolder, isSub: true);
        SubTipBtn.Click += ShowSubTeamTips;
        SearchBtn.Click += SearchOpponent;
        ShowTeamActivateAbilityBtn.Click += ShowActiveAbilities;
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (TeamItemRenderModel)d!;
        initTeamHolder();
        // The main line goes first, since its method drops missing monsters from the model before
        // anything is drawn.
        renderTeamMemberViews();
        renderSubTeamMemberViews();
        handleGuide();
        ShowTeamActivateAbilityBtn.Node.SetActive(Model.CellCanEdit);
    }

    public MonsterModel? GetLeaderMonster() => Model.Leader;

    TeamPlace[] Places(bool isSub)
    {
        if (Model.IsPvP) return isSub ? PvPSubTeamMemberHolder : PvPTeamMemberHolder;
        return isSub ? SubTeamMemberHolder : TeamMemberHolder;
    }

    void Listen(TeamPlace[] places, bool isSub)
    {
        foreach (var (index, place) in places.Index())
        {
            // Each pass has its own index, so each handler keeps the number of its own place.
            place.onPress += _ => onCellPressed(index, isSub);
            place.onLongPress += _ => ShowDetails(index, isSub);
        }
    }

    void initTeamHolder()
    {
        TeamGo.SetActive(!Model.IsPvP);
        SubTeamGo.SetActive(!Model.IsPvP);
        PvPTeamGo.SetActive(Model.IsPvP);
        PvPSubTeamGo.SetActive(Model.IsPvP);
        SearchBtn.Node.SetActive(Model.CellCanEdit);
        // For a PvP attack only the first back place stays visible. The array must hold at least
        // one place, even for a PvE page, or AsSpan(1) throws.
        foreach (var place in PvPSubTeamMemberHolder.AsSpan(1)) place.Node.SetActive(!Model.IsPvPAttack);
    }

    void renderTeamMemberViews()
    {
        Model.DropMissingMonsters();
        Model.CaculateStrAndCost();
        RenderLine(isSub: false);
    }

    void renderSubTeamMemberViews() => RenderLine(isSub: true);

    void RenderLine(bool isSub)
    {
        var line = Model.Line(isSub);
        // The first free place is marked as next: with two members that is index 2. Places beyond
        // the line get null.
        foreach (var (index, place) in Places(isSub).Index())
            place.Show(line.ElementAtOrDefault(index), Model.CellCanEdit, isNext: index == line.Count && CanFill(index, isSub));
    }

    void handleGuide()
    {
        // Only the first page offers its place to the tutorial.
        if (idx != 0) return;

        // The first free place, or the last one if the team is full: of four places, two members
        // give index 2 and four members give 3.
        int place = Math.Min(Model.CurrentTeam.Count, TeamMemberHolder.Length - 1); // in a full team, the last member makes way

        foreach (string key in (ReadOnlySpan<string>)[GuideConst.M_TEAM_MEMBER, GuideConst.M_TEAM_MEMBER_SECOND])
        {
            if (FTUEManager.GetGuideModule(key) is not { } module) continue;
            module.AddGuide(GuideConst.T_TEAM_SELECT, TeamMemberHolder[place].Node);
            module.IsModuleReady = true;
        }
    }

    /// <summary>The leader is set first.</summary>
    bool CanFill(int index, bool isSub) => Model.Leader != null || index == 0 && !isSub;

    void onCellPressed(int index, bool isSub)
    {
        // While the team has no leader, only the first place of the main line reacts.
        if (!Model.CellCanEdit || !CanFill(index, isSub)) return;

        selectIdx = index;
        isSelectSub = isSub;
        var request = TeamMemberSelectModel.For(Model, index, isSub);
        var screen = Game.Instance.CurrentScene?.CurrentScreen?.PushScreen(MonsterSceneType.Team_Member_Select_SCREEN, request);
        // Without a current screen, or if another kind of screen comes back, there is no chooser
        // to connect.
        if (screen is not TeamMemberSelectScreen chooser) return;

        chooser.TeamSelectedAction = onTeamSelected;
        chooser.IsPvP = Model.IsPvP;
        chooser.IsSub = isSub;
    }

    void onTeamSelected(List<MonsterModel> selectedMonsters)
    {
        var chosen = selectedMonsters.FirstOrDefault();
        // Compared before Place changes the line; afterwards the old occupant could no longer be
        // told. An empty selection is no change in this sense, yet it is still passed to Place and
        // redrawn.
        bool isChange = chosen != null && Model.Line(isSelectSub).ElementAtOrDefault(selectIdx)?.Id != chosen.Id;
        Model.Place(chosen, selectIdx, isSelectSub);
        setData(Model);
        Model.TeamInfoChanged?.Invoke(idx);
        if (!isChange) return;

        // The monster is looked up anew, so the bounce goes to where it stands after Place, which
        // need not be selectIdx. If it isn't in the line, IndexOf gives -1 and nothing bounces.
        Places(isSelectSub).ElementAtOrDefault(Model.Line(isSelectSub).IndexOf(chosen!))?.Bounce();
        // The first back place also has index 0 but counts as a member, hence the second
        // condition.
        if (selectIdx == 0 && !isSelectSub) StatNotification.SendEditLeader(idx, chosen!.DescId);
        else StatNotification.SendEditMember(idx, chosen!.DescId);
    }

    void ShowDetails(int index, bool isSub)
    {
        // A long press on an empty place does nothing.
        if (Model.Line(isSub).ElementAtOrDefault(index) is { } monster)
            MonsterDetailsView.ShowDetails(monster, false, false)?.SetSaleBtnState(false);
    }

    void ShowSubTeamTips() => PopupManager.Open<SubTeamTipsDialog>("UI/Monster/Team/SubTeamTipsDialog", dialog => dialog.SetData());

    void ShowActiveAbilities() =>
        PopupManager.Open<TeamActiveAbilitiesDialog>("UI/Monster/Team/TeamActiveAbilitiesDialog",
            dialog => dialog.setData(Model.CurrentTeam, Model.CurrentSubTeam));

    static void SearchOpponent() => SocialManager.Instance.DoSearch(found => AvartarScreen.ShowDirectPvPSearch(new(found)));
}
