using Pembra.Rpc;

namespace Pembra;

/// <summary>Base of every cell that leads into a battle: past the card bag, the team, the helper and the energy.</summary>
public class BattleGroupItemRender : ItemRender
{
    protected Enum friendAssistantScene = DramaSceneType.SELECT_Assistant_SCREEN;
    protected Enum teamSelectScene = DramaSceneType.SELECT_Team_SCREEN;
    protected TeamsViewType viewType = TeamsViewType.PVE;

    protected static UIScreen? CurrentScreen => Game.Instance.CurrentScene?.CurrentScreen;

    public virtual void onClick() { }

    protected virtual void loadBattle(List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper) { }

    protected virtual void lastBattleAction(int teamNo, BattleFriendAssistantModel helper)
    {
        var monsters = TeamOf(teamNo);
        if (monsters.Count == 0) return;
        if (MonsterModel.CreateRPCMonster(helper.Avatar) is { IsMonsterExsit: true } guest)
        {
            guest.Id = "H";
            guest.IsHelperMonster = true;
            guest.IsStrangerMonster = helper.HelperType is HelperType.Stranger or HelperType.Robot;
            monsters.Add(guest);
        }
        loadBattle(monsters, teamNo, helper);
    }

    protected virtual void DisplayBattle()
    {
        var selection = new SelectBattleTeamModel { SelectTeamAction = AfterTeamSelected, BattleData = GetBattleData()! };
        PostTeamModelData(selection);
        CurrentScreen?.PushScreen(teamSelectScene, selection);
    }

    protected virtual void PostTeamModelData(SelectBattleTeamModel selection) { }

    protected virtual void AfterTeamSelected(int teamNo)
    {
        if (TeamOf(teamNo).Count == 0 || CurrentScreen?.PushScreen(friendAssistantScene) is not SelectFriendAssistantScreen helpers) return;
        helpers.Setup(viewType);
        helpers.AssistantSelectedAction = helper => lastBattleAction(teamNo, helper);
    }

    protected virtual BattleData? GetBattleData() => null;

    /// <summary>Copies of the members, for a battle to write into.</summary>
    protected static List<MonsterModel> TeamOf(int teamNo) => Player.Instance.Team.GetTeam(teamNo, TeamType.pve, isClone: true);

    protected static Vector2 getCanvasPosition(SceneObject area) => SceneObjectHelper.GetUIPosition(area);

    protected void checkCardbagAndDisplayBattle() =>
        new CardbagCapacityCheckLogic(showCloseBtn: false, checkCardbagAndDisplayBattle, DisplayBattle).CheckCapacity();

    /// <summary>Goes on once the player has the energy, if need be by way of the energy dialog.</summary>
    /// <param name="playAnim">The menu bar only counts the energy down; the battle takes it when it starts.</param>
    protected void checkAndExpendEnergy(Action next, int cost, bool expend, bool playAnim)
    {
        if (cost <= 0) next();
        else EnergyNotEnoughDialog.Require(cost, () =>
        {
            if (this.IsAlive()) Spend(next, cost, expend, playAnim);
        });
    }

    /// <summary>Keeps taps and the back key away until the action runs: the list must not hand this cell another row meanwhile.</summary>
    protected static Action Undisturbed(Action next)
    {
        int lockKey = LockScreenManager.Lock();
        return () =>
        {
            LockScreenManager.UnLock(lockKey);
            next();
        };
    }

    static void Spend(Action next, int cost, bool expend, bool playAnim)
    {
        if (expend && playAnim)
        {
            Game.Instance.GameMenuInstance.EnergyView.PlayAnimation(cost, Undisturbed(next));
            return;
        }
        if (expend) Player.Instance.PlayerEnergyData.ExpendEnergy(cost);
        next();
    }
}
