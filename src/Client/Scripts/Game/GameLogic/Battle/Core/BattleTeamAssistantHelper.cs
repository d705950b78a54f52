using Pembra.Rpc;

namespace Pembra;

/// <summary>The way from a tap into a battle: past the card bag, over team, helper and energy, and through the drama before the fight.</summary>
public class BattleTeamAssistantHelper
{
    /// <param name="attackMonsters">Copies, for the battle to write into; the helper's monster comes last.</param>
    public delegate void LoadBattleCallback(int teamNo, List<MonsterModel> attackMonsters, BattleFriendAssistantModel? assistant);

    static BattleTeamAssistantHelper? newest;

    BattleKind teamViewType = TeamsViewType.PVE;
    BattleData currentData = null!;
    LoadBattleCallback? m_callback;
    int currentTeamNo, teamSelectScene, friendAssistantScene;

    static UIScreen? CurrentScreen => Game.Instance.CurrentScene?.CurrentScreen;

    /// <summary>A way that was broken off can never call back later.</summary>
    public static BattleTeamAssistantHelper Create()
    {
        newest?.ClearData();
        return newest = new();
    }

    public void SetTeamViewType(BattleKind type) => teamViewType = type;

    public void ClearData() => m_callback = null;

    /// <param name="callback">Starts the battle. If that fails, the player can choose again from the screens that are still open.</param>
    public void ShowTeamAssistant(BattleData data, LoadBattleCallback callback)
    {
        currentData = data;
        m_callback = callback;
        checkCardbagAndDisplayBattle();
    }

    /// <summary>Goes on once the player has the energy, if need be by way of the energy dialog.</summary>
    /// <param name="playAnim">The menu bar counts it down first; it is taken when the battle starts.</param>
    public static void checkAndExpendEnergy(Action next, int cost, bool playAnim)
    {
        var screen = CurrentScreen;
        if (cost <= 0) next();
        else EnergyNotEnoughDialog.Require(cost, () =>
        {
            if (!screen.IsAlive()) return;
            if (playAnim) Game.Instance.GameMenuInstance.EnergyView.PlayAnimation(cost, TouchHold.Lock(screen.Node).Then(next));
            else next();
        });
    }

    void checkCardbagAndDisplayBattle() =>
        new CardbagCapacityCheckLogic(showCloseBtn: false, checkCardbagAndDisplayBattle, DisplayBattle).CheckCapacity();

    void DisplayBattle()
    {
        if (CurrentScreen is not { } screen) return;

        SetScreenData(screen.Scene);
        screen.PushScreen(teamSelectScene, new SelectBattleTeamModel
        {
            SelectTeamAction = AfterTeamSelected,
            BattleData = currentData,
            ViewType = teamViewType,
            EnergyCost = currentData.Energy,
        });
    }

    // Every scene that leads into battles has these two screens, under numbers of its own.
    void SetScreenData(UIScene scene)
    {
        teamSelectScene = scene.KeyOf("Monster/Team/NewSelectTeamScreen");
        friendAssistantScene = scene.KeyOf("Drama/SelectFriendAssistantScreen");
    }

    void AfterTeamSelected(int teamNo)
    {
        currentTeamNo = teamNo;
        if (Team().Count == 0) return;

        if (!teamViewType.TakesHelper(currentData)) checkAndExpendEnergy(() => loadBattle(null), getTeamEnergy(), playAnim: false);
        else if (CurrentScreen?.PushScreen(friendAssistantScene) is SelectFriendAssistantScreen helpers)
        {
            helpers.Setup(teamViewType);
            helpers.AssistantSelectedAction = lastBattleAction;
        }
    }

    void lastBattleAction(BattleFriendAssistantModel helper) =>
        checkAndExpendEnergy(() => teamViewType.Introduce(currentData, () => loadBattle(helper)), getTeamEnergy(), playAnim: true);

    void loadBattle(BattleFriendAssistantModel? helper)
    {
        var attackMonsters = Team();
        if (attackMonsters.Count == 0) return;

        if (helper != null && MonsterModel.CreateRPCMonster(helper.Avatar) is { IsMonsterExsit: true } guest)
        {
            guest.Id = "H";
            guest.IsHelperMonster = true;
            guest.IsStrangerMonster = helper.HelperType is HelperType.Stranger or HelperType.Robot;
            attackMonsters.Add(guest);
        }
        m_callback?.Invoke(currentTeamNo, attackMonsters, helper);
    }

    int getTeamEnergy() => teamViewType.GetTeamEnergy(currentData, currentTeamNo);

    List<MonsterModel> Team() => Player.Instance.Team.GetTeam(currentTeamNo, TeamType.pve, isClone: true);
}
