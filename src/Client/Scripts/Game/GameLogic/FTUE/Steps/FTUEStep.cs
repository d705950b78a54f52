using static Pembra.Rpc.Methods.Ftue2;

namespace Pembra;

/// <summary>A step of the tutorial. As it stands it only guides the player over a screen; the other kinds derive from it.</summary>
public class FTUEStep
{
    const string Chapter = "1", NoEpisode = "0";

    protected FTUEStepData m_data = null!;

    protected static FTUEManager Manager => FTUEManager.Instance;

    public static FTUEStep Create(FTUEStepData data)
    {
        var step = data.FtueStepType switch
        {
            FtueStepType.Drama => new FTUEDramaStep(),
            FtueStepType.Battle => new FTUEBattleStep(),
            FtueStepType.IntroImage => new FTUEIntroStep(),
            FtueStepType.DramaGuide => new FTUEDramaGuideStep(),
            _ => new FTUEStep(),
        };
        step.SetData(data);
        return step;
    }

    public void SetData(FTUEStepData data) => m_data = data;

    public FTUEStepData GetData() => m_data;

    public virtual void Excute()
    {
        Manager.ShowGuide(m_data, m_data.FtueAction switch
        {
            FtueAction.SetTeamMember => SaveTeam,
            FtueAction.RaceRepress => () => FTUECalls.Call(RaceForward_MethodName, null, _ => OnComplete()),
            FtueAction.FriendAssistant => () => FTUECalls.Call(HelperForward_MethodName, null, _ => OnComplete()),
            _ => () => UploadStepToServer(),
        });
        if (m_data.FtueAction == FtueAction.SetTeamMember) NewTeamEditScreen.Show();
    }

    public void OnComplete()
    {
        PopupManager.ClearAllDialogs();
        Manager.StartNextStep();
    }

    public void UploadStepToServer(Action? accepted = null) => FTUECalls.Call(UserForward_MethodName, null, _ =>
    {
        accepted?.Invoke();
        OnComplete();
    });

    protected static void HideMenu() => NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);

    protected static void ShowMenu() => NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);

    /// <summary>Fetches the lines and pictures of all the tutorial's dramas, so that only the first of them has to wait.</summary>
    protected static void WhenDramasAreReady(Action next) =>
        DramaLoader.CheckDramas(Chapter, FTUEManager.GetData().Steps.SelectMany(step => step.Dramas), success =>
        {
            if (success) next();
            else FTUECalls.Apologize(() => WhenDramasAreReady(next));
        });

    /// <param name="stays">It doesn't fade to black at its end, but stays behind what follows until the step removes it.</param>
    protected static DramaScreen PlayDrama(string dramaId, Action finished, bool stays = false) => DramaScreen.CreateDrama(
        DramaModel.Create(DramaType.Pve_Drama, dramaId, NoEpisode, newEpisode: false, null, _ => finished(), black: !stays, delay: stays));

    void SaveTeam()
    {
        var editor = Game.Instance.CurrentScene?.CurrentScreen as NewTeamEditScreen;
        var team = editor?.GetSavedMonsters(0) ?? Player.Instance.Team.GetTeam(0, TeamType.pve, isClone: false);
        FTUECalls.SaveTeam([.. team.Select(member => member?.Id)], OnComplete);
    }
}
