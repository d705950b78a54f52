/*
 * Opens a monster list in which one member of a team is picked, and hands the result to
 * TeamSelectedAction. A TeamMemberSelectModel supplies the place and the present members, and
 * CreateChildren turns them into the settings of a MonstersSelectView. That view calls back into
 * SelectMonster for a pick, which must pass the slot checks, into ShowDetails for a long press,
 * and into selectFinish at the end.
 */
namespace Pembra;

/// <summary>The monster picker, set to the rules of a team: no Savers, each kind once, and never without a leader.</summary>
public class TeamMemberSelectScreen : SceneScreen
{
    public enum SelectType { SelectLeader, SelectMember }

    public SceneObject SelectViewParent = null!;

    /// <summary>Is given the chosen monster, or nobody when the occupant was taken out.</summary>
    public Action<List<MonsterModel>>? TeamSelectedAction { get; set; }
    /// <summary>
    /// This and IsSub must be set before CreateChildren runs, as it reads both just once.
    /// </summary>
    public bool IsPvP { get; set; }
    public bool IsSub { get; set; }
    public MonstersSelectView SelectView { get; private set; } = null!;

    /// <summary>
    /// The screen's data must be a TeamMemberSelectModel, or the cast throws.
    /// </summary>
    TeamMemberSelectModel selectModel => (TeamMemberSelectModel)m_data!;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        // Outside these two steps, or with no step data, no guide key is set.
        if (FTUEManager.GetStepData()?.DescId == "9") SetGuideModuleKey(GuideConst.M_MONSTER_VIEW);
        if (FTUEManager.GetStepData()?.DescId == "12") SetGuideModuleKey(GuideConst.M_MONSTER_VIEW_SECOND);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        var occupant = selectModel.PreselectMonsters.Values.FirstOrDefault();
        bool isMember = selectModel.SelectType == SelectType.SelectMember;
        // Savers stay in the main and sub sets, so ShowDetails still recognises them as members.
        selectModel.TeamMonsters.RemoveWhere(id => MonsterCache.Get(id) is { IsSaverType: true });

        SelectView = MonstersSelectView.Create(SelectViewParent);
        SelectView.PresetSelectMonsters(selectModel.PreselectMonsters);
        // A leader can be exchanged but not taken out, hence CanDeselectSelf only for members.
        // Choosing somebody who is in the team swaps him with the occupant (see
        // TeamItemRenderModel.Place). For that reason a Saver in the back bars such a swap, which
        // could bring it into the main line, and an empty place doesn't accept the leader, who
        // would leave his own place with nobody in exchange.
        SelectView.Setup(new MonstersSelectViewModel
        {
            SelectCount = 1,
            RenderType = MonsterViewRenderType.BATTLE_SELECT_TYPE,
            SortDataType = LocalDataType.Monsters_TeamSort,
            MonsterLongPressed = cell => ShowDetails(cell.Model!),
            ShowTeamMembersFirst = true,
            TeamCannotSelectSameDescId = true,
            SelectAnotherToDeselect = true,
            CanDeselectSelf = isMember,
            CanReplaceTeamMember = !(IsSub && occupant is { IsSaverType: true }),
            NotSelectTeamLeaders = isMember && occupant == null && selectModel.TeamLeader != null,
            ExcludeMonsters = [.. MonsterCache.Instance.MonstersList.Where(IsUnfit).Select(monster => monster.Id)],
            BattleTeamMonsters = selectModel.TeamMonsters,
            BattleMainTeamMonsters = selectModel.MainTeamMonsters,
            BattleSubTeamMonsters = selectModel.SubTeamMonsters,
            BattleTeamLeaders = selectModel.TeamLeader is { } leader ? [leader.Id] : [],
            SelectAction = SelectMonster,
            SelectFinishAction = selectFinish,
        });
    }

    /// <summary>
    /// The level counts for PvP only, and a monster exactly at the minimum is allowed. Savers are
    /// unfit in either mode.
    /// </summary>
    bool IsUnfit(MonsterModel monster) => monster.IsSaverType || IsPvP && monster.Level < GameConst.PvpMinCardLevelInTeam;

    // The details view knows only the teams as they were saved, and would sell a newcomer off this page.
    void ShowDetails(MonsterModel monster)
    {
        var details = MonsterDetailsView.ShowDetails(monster, isCollect: false, isInitSelect: false);
        if (selectModel.MainTeamMonsters.Concat(selectModel.SubTeamMonsters).Contains(monster.Id)) details.SetSaleBtnState(false);
    }

    /// <summary>
    /// The pick takes effect only when select is called, so a cancelled check leaves the selection
    /// as it was. The answers come through callbacks, by which time this screen may be gone; hence
    /// WhileAlive.
    /// </summary>
    void SelectMonster(MonsterModel monster, Action select) => MonsterSlotChecker.CheckSlot(monster, cancelled =>
    {
        if (cancelled) return;

        MonsterSlotChecker.CheckSlotRemoveOwner(monster, this.WhileAlive(select));
    });

    void selectFinish()
    {
        // With nobody selected the list is empty, not null. The caller is told before the screen
        // leaves the stack.
        TeamSelectedAction?.Invoke([.. SelectView.GetSelectResult().Values]);
        Pop();
    }
}
