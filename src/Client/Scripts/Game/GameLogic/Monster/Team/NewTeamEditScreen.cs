namespace Pembra;

/// <summary>Where the player fills and arranges the teams.</summary>
public class NewTeamEditScreen : TeamPagerScreen
{
    /// <summary>The page to begin with; set it before the first frame.</summary>
    public int FirstPage { get; set; }

    public static void Show()
    {
        if (Game.Instance.CurrentScene?.CurrentScreen is TeamMemberSelectScreen chooser) chooser.Pop();
        else CreateRootByKey<MonsterSceneType>((int)MonsterSceneType.New_Team_Edit_SCREEN);
    }

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_CARD_PARTYEDIT);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        if (FTUEManager.GetStepData()?.DescId == "9") SetGuideModuleKey(GuideConst.M_TEAM_MEMBER);
        if (FTUEManager.GetStepData()?.DescId == "12") SetGuideModuleKey(GuideConst.M_TEAM_MEMBER_SECOND);
        ShowTeams(new() { CanEdit = true, TeamsSnapChangedAction = ResortSelector, TeamsInfoChangedAction = RebuildSelector });
        teamEditView.TeamsSnap.SetMoveToScreenAfterStartup(FirstPage);
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    /// <summary>Opens something else; if this screen is open, even beneath its chooser, only once it has saved.</summary>
    public static void AfterSaving(Action open)
    {
        if (NewTeamsView.InTeamEditView && SceneManager.Instance.sceneLayer.GetInChildren<NewTeamEditScreen>() is { } editor)
            editor.UpdateTeams(open);
        else open();
    }

    /// <summary>Saves before the caller leaves this screen. After a failed save it doesn't call back.</summary>
    public void UpdateTeams(Action callback)
    {
        if (!isCreated)
        {
            callback();
            return;
        }

        teamEditView.UpdateTeamsWithCallback(() =>
        {
            teamEditView.ClearTeamCallback();
            callback();
        });
    }

    public List<MonsterModel> GetSavedMonsters(int index) => teamEditView.GetSavedMonsters(index);
}
