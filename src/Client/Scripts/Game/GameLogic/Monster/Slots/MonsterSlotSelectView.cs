namespace Pembra;

/// <summary>Chooses the monster for one slot. A tap on a candidate places it; a tap on the one that sits there takes it out.</summary>
public class MonsterSlotSelectView : BaseDialog, IHardwareBackButtonHandler
{
    public Button CloseBtn = null!;
    public SceneObject SelectViewParent = null!;

    MonsterModel targetMonster = null!;

    /// <summary>The chosen monster, if any, and whether to act on it; false when the player only closed the dialog.</summary>
    public event Action<MonsterModel?, bool>? SelectMonsterCallback;

    public MonstersSelectView selectView { get; private set; } = null!;

    public static MonsterSlotSelectView ShowSlotSelectView(MonsterModel owner, MonsterModel? current) =>
        PopupManager.Open<MonsterSlotSelectView>("UI/Monster/MonsterSlotSelectView", dialog => dialog.SetupData(owner, current));

    protected override void Created() => CloseBtn.Click += OnHardwareBackButtonPressed;

    public void SetupData(MonsterModel owner, MonsterModel? current)
    {
        targetMonster = owner;
        var teams = Player.Instance.Team;
        var placed = owner.GetSlotMosterList();
        var members = teams.GetTeamSet();
        var unfit = MonsterCache.Instance.MonstersList.Where(IsUnfit);
        var model = new MonstersSelectViewModel
        {
            LockedMonsters = [.. unfit.Select(monster => monster.Id), owner.Id],
            SortDataType = LocalDataType.None,
            SelectCount = 1,
            SelectAnotherToDeselect = true,
            CanDeselectSelf = true,
            ShowLockedCardLast = true,
            ShowBagCapacity = true,
            BattleTeamMonsters = members,
            BattleMainTeamMonsters = teams.GetMainTeamSet(),
            BattleSubTeamMonsters = teams.GetSubTeamSet(),
            SelectFinishAction = selectFinish,
            SelectAction = SelectMonster,
        };

        selectView = MonstersSelectView.Create(SelectViewParent);
        selectView.Setup(model);
        model.ShowLockedMonsters = false;   // a padlock keeps nobody out of a slot
        if (current != null) selectView.PresetSelectMonsters(new() { [current.Id] = current });

        bool IsUnfit(MonsterModel monster)
        {
            var others = placed.Where(other => other.Id != monster.Id).Select(other => other.Config);
            var objection = SlotRules.Objection(
                GameConfig.Tables.Const, monster.Config, monster.Level, members.Contains(monster.Id), [.. others]);
            return objection is not (null or GameErrorCodes.EntanglementSaverNumberOveract); // a second Saver may replace the first
        }
    }

    public void SelectSlot(MonsterModel? monster) => SelectMonsterCallback?.Invoke(monster, true);

    public void OnHardwareBackButtonPressed() => SelectMonsterCallback?.Invoke(null, false);

    protected virtual void selectFinish() => SelectSlot(selectView.GetSelectResult().Values.FirstOrDefault());

    void SelectMonster(MonsterModel monster, Action next)
    {
        if (monster.SlotOwnerID == targetMonster.Id) next();
        else MonsterSlotChecker.CheckSlot(monster, cancelled =>
        {
            if (!cancelled) next();
        });
    }
}
