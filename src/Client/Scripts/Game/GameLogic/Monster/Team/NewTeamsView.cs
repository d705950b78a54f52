namespace Pembra;

/// <summary>How the team pager is set up. Its callbacks are given a page.</summary>
public class TeamsViewModel
{
    public bool CanEdit { get; init; }
    public bool CanViewRaceOver { get; init; }
    public Action<int>? TeamSelectedAction { get; init; }
    public MonsterAttribute CompareMonsterType { get; init; }
    public BattleKind ViewType { get; init; } = TeamsViewType.PVE;

    /// <summary>The team that fought the same battle last time.</summary>
    public int? LastTeam { get; init; }
    public Action<int>? TeamsSnapChangedAction { get; init; }
    public Action<int>? TeamsInfoChangedAction { get; init; }

    /// <summary>Is told whether the current page has a leader.</summary>
    public Action<bool>? CheckEnterBattle { get; init; }
    public int EnergyCost { get; init; }
}

/// <summary>All teams as pages to swipe through, below a bar that tells name, strength and cost of the one in front.</summary>
public class NewTeamsView : BaseView
{
    const int MultiBattleRuns = 3;
    static NewTeamsView? newest;

    public Text TeamNameTxt = null!, TeamSTRTxt = null!, TeamCostTxt = null!;
    public Button TeamEditNameBtn = null!;
    public Image TeamTypeBGImg = null!, TeamTypeImg = null!;
    public SceneObject TeamCostGo = null!;
    public SnapScroll TeamsSnap = null!;

    readonly List<TeamItemRenderModel> source = [];
    TeamsViewModel model = new();
    int currentTeamIndex, lastTeamIndex = -1;
    bool isMulti, isSaving, isGameQuit;

    public static bool InTeamEditView => newest.IsAlive();

    /// <summary>Runs when a save is done, or when there was nothing to save.</summary>
    public Action? TeamUpdatedCallback { get; set; }

    static TeamData Teams => Player.Instance.Team;
    TeamItemRenderModel CurrentPage => source[currentTeamIndex];

    public override void Init() => newest = this;

    public override void ConfigListeners()
    {
        TeamsSnap.onValueChanged += onPageChanged;
        TeamsSnap.SnapInitedAction += onSnapInited;
        TeamEditNameBtn.Click += editTeamName;
        NotificationCenter.UpdateTeamSTR += updateTeamSTR;
    }

    public override void RemoveListeners()
    {
        TeamsSnap.onValueChanged -= onPageChanged;
        TeamsSnap.SnapInitedAction -= onSnapInited;
        TeamEditNameBtn.Click -= editTeamName;
        NotificationCenter.UpdateTeamSTR -= updateTeamSTR;
    }

    // A lesson may begin and end on the screen.
    protected override void Frame() => TeamsSnap.DisableDrag = FTUEManager.IsNewUser;

    // After a long pause the game returns to its title.
    protected override void AppPaused(bool paused)
    {
        if (paused) SaveOnLeaving();
    }

    // When the view is destroyed, the line to the server is gone already.
    protected override void AppQuitting()
    {
        isSaving = false; // a save that failed while the game was paused would wait for a tap on "Try again"
        SaveOnLeaving();
        isGameQuit = true;
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        SaveOnLeaving();
    }

    public void setData(TeamsViewModel data)
    {
        model = data;
        TeamEditNameBtn.Node.SetActive(model.CanEdit);
        renderTeamItems();
    }

    public List<MonsterModel> GetSavedMonsters(int index) => source[index].CurrentTeam;

    public List<TeamItemRenderModel> GetSourceList() => source;

    public void SelectFilterTeam(int index)
    {
        TeamsSnap.PinToScreen(index);
        TurnTo(index);
    }

    public void UpdateTeamMultiCost(bool multi)
    {
        isMulti = multi;
        updateTeamInfo();
    }

    public void GoBattle()
    {
        onPageChanged(TeamsSnap.currentScreen); // the pager reports a page only when it has nearly settled
        if (CurrentPage.Leader != null) model.TeamSelectedAction?.Invoke(currentTeamIndex);
    }

    public void TeamInfoChanged(int index)
    {
        if (index != currentTeamIndex) return;

        updateTeamInfo();
        model.TeamsInfoChangedAction?.Invoke(index);
    }

    // Changed pages go to the server together, when the page is turned or the view closes. Only its answer changes the player's teams.
    public void UpdateTeamsWithCallback(Action? callback)
    {
        TeamUpdatedCallback = callback;
        updateTeams();
    }

    public void ClearTeamCallback() => TeamUpdatedCallback = null;

    void renderTeamItems()
    {
        source.Clear();
        for (int no = 0; no < TeamData.pveTeamCount; no++) AddPage(no, TeamType.pve, TeamType.pveSub);
        if (model.CanEdit && PVPManager.EnablePVP() && Teams.HasPvPTeam())
            for (int no = 0; no < TeamData.pvpTeamCount; no++) AddPage(no, TeamType.pvp, TeamType.pvpSub);
        TeamsSnap.setDataProvider([.. source]);
    }

    void AddPage(int no, TeamType main, TeamType backs)
    {
        var page = new TeamItemRenderModel
        {
            CurrentTeam = Teams.GetTeam(no, main, isClone: false),
            CurrentSubTeam = Teams.GetTeam(no, backs, isClone: false),
            CellCanEdit = model.CanEdit,
            ViewType = model.ViewType,
            CanViewRaceOver = model.CanViewRaceOver,
            CompareMonsterType = model.CompareMonsterType,
            TeamInfoChanged = TeamInfoChanged,
            TeamName = Teams.GetTeamName(no, isPVE: main == TeamType.pve),
            TeamIndex = source.Count,
        };
        page.CaculateStrAndCost();
        source.Add(page);
    }

    void onSnapInited()
    {
        if (model.CanEdit) return;
        int no = DefaultTeam.Choose(source, model);
        if (no is <= 0 or >= TeamData.pveTeamCount) return;

        TeamsSnap.PinToScreen(no);
        onPageChanged(no);
    }

    void onPageChanged(int page)
    {
        if (page == lastTeamIndex) return; // a settling pager reports its page every frame

        TurnTo(page);
        model.TeamsSnapChangedAction?.Invoke(page);
    }

    void TurnTo(int page)
    {
        currentTeamIndex = page;
        if (page != lastTeamIndex) updateTeams();
        lastTeamIndex = page;
        updateTeamInfo();
    }

    void updateTeamInfo()
    {
        var page = CurrentPage;
        var leader = page.Leader?.Config;
        page.CaculateStrAndCost();
        TeamTypeBGImg.Node.SetActive(leader != null);
        TeamTypeImg.Node.SetActive(leader != null);
        TeamTypeBGImg.Sprite = leader?.GetMonsterTypeBGSprite();
        TeamTypeImg.Sprite = leader?.GetMonsterTypeBigSprite();
        TeamNameTxt.text = page.TeamName;
        TeamSTRTxt.Node.SetActive(leader != null && page.SumStr > 0);
        TeamSTRTxt.text = $"STR: {Numbers.Amount(page.SumStr)}";

        int cost = model.ViewType.CostsByTeam ? page.SumCost : model.EnergyCost;
        TeamCostGo.SetActive(cost > 0 && leader != null && !model.CanEdit);
        TeamCostTxt.text = $"{cost * (isMulti ? MultiBattleRuns : 1)}";
        model.CheckEnterBattle?.Invoke(leader != null);
    }

    void updateTeamSTR()
    {
        if (source.Count > 0) updateTeamInfo();
    }

    void editTeamName() =>
        PopupManager.Open<EditTeamNameDialog>("UI/Monster/Team/EditTeamNameDialog", dialog => dialog.SetData(CurrentPage, TeamInfoChanged));

    void SaveOnLeaving()
    {
        if (!isGameQuit && Player.Exists && !FTUEManager.IsNewUser) updateTeams();
    }

    void updateTeams()
    {
        if (!model.CanEdit) return;

        if (!source.Exists(page => page.NeedUpdate))
        {
            TeamUpdatedCallback?.Invoke();
            return;
        }
        if (isSaving) return;

        isSaving = true;
        TeamCalls.Save(source, Saved);
    }

    // The view may be gone by now, so this touches no widget.
    void Saved(bool success)
    {
        isSaving = false;
        if (!success)
        {
            ClearTeamCallback(); // or the next turn of a page would take the player somewhere else
            return;
        }
        TeamUpdatedCallback?.Invoke();
        NotificationCenter.RaiseUpdatePlayerCaptin();
    }
}
