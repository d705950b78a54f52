/*
 * Leads the player through the choice of a team and a helper before an event battle, then hands
 * that choice to whoever asked. A caller gets the component from Create, sets the view type and
 * starts it with ShowTeamAssistant. From there the inherited steps come back through the
 * overrides, which supply the battle, remember the team number and charge the energy. loadBattle
 * ends the flow by calling the stored callback.
 */
namespace Pembra;

/// <summary>Leads from an event's attack button to its battle, the way a story cell does: bag, team, helper, energy.</summary>
public class BattleTeamAssistantHelper : BattleGroupItemRender
{
    public delegate void LoadBattleCallback(int teamNo, List<MonsterModel> attackMonsters, BattleFriendAssistantModel? assistant);

    public TeamsViewType teamViewType = TeamsViewType.Raid;

    LoadBattleCallback? m_callback;
    BattleData? currentData;
    int currentTeamNo;

    /// <summary>The one on this object, so that a choice that was broken off can never call back later.</summary>
    public static BattleTeamAssistantHelper Create(SceneObject parent)
    {
        var helper = parent.GetOrAdd<BattleTeamAssistantHelper>();
        helper.ClearData();
        return helper;
    }

    public void SetScreenData(Enum teamScreen, Enum helperScreen) => (teamSelectScene, friendAssistantScene) = (teamScreen, helperScreen);

    public void SetTeamViewType(TeamsViewType type) => teamViewType = type;

    public void ClearData() => (m_callback, currentData) = (null, null);

    public void ShowTeamAssistant(BattleData data, LoadBattleCallback callback)
    {
        (currentData, m_callback) = (data, callback);
        checkCardbagAndDisplayBattle();
    }

    protected override BattleData? GetBattleData() => currentData;

    protected override void PostTeamModelData(SelectBattleTeamModel selection) => selection.ViewType = viewType = teamViewType;

    /// <summary>
    /// The number is kept because getTeamEnergy prices the attack by it.
    /// </summary>
    protected override void AfterTeamSelected(int teamNo) => base.AfterTeamSelected(currentTeamNo = teamNo);

    protected override void lastBattleAction(int teamNo, BattleFriendAssistantModel helper)
    {
        currentTeamNo = teamNo;
        if (teamViewType == TeamsViewType.Raid) LoadRaidBattleAction(teamNo, helper);
        else LoadWBBattleAction(teamNo, helper);
    }

    protected override void loadBattle(List<MonsterModel> monsters, int teamNo, BattleFriendAssistantModel? helper)
    {
        // ClearData empties the callback, so a load that finishes after it ends here without
        // effect.
        if (m_callback is not { } callback) return;
        // The callback is already held in a local, so clearing the fields and removing the
        // component first leaves it free to start a new choice.
        ClearData();
        DestroyComponent();
        callback(currentTeamNo, monsters, helper);
    }

    /// <summary>
    /// Energy is checked first, and the battle goes on inside the callback. A guild's shared boss
    /// starts at once, while other raid battles go through OpenBattleBeforeDrama.
    /// </summary>
    void LoadRaidBattleAction(int teamNo, BattleFriendAssistantModel helper) => checkAndExpendEnergy(() =>
    {
        if (currentData is RaidBossBattleData { IsGuildShareBoss: true }) base.lastBattleAction(teamNo, helper);
        else RaidEventManager.Instance.OpenBattleBeforeDrama(() => base.lastBattleAction(teamNo, helper));
    }, getTeamEnergy(), expend: true, playAnim: true);

    void LoadWBBattleAction(int teamNo, BattleFriendAssistantModel helper)
    {
        // Before an endless page has been loaded, GetCost answers 1.
        int cost = teamViewType == TeamsViewType.Endless ? EndlessEventManager.Instance.GetCost() : GameConst.WorldBossCostEnergy;
        checkAndExpendEnergy(() => base.lastBattleAction(teamNo, helper), cost, expend: true, playAnim: true);
    }

    int getTeamEnergy() => RaidEventManager.Instance.GetAttackCost(currentTeamNo);
}
