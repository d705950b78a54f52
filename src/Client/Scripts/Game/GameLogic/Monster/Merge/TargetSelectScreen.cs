/*
 * Lets the player pick one monster, hands it to TargetSelectedAction and closes. SetData stores
 * the purpose, and CreateChildren creates the picker and builds a view model to suit it. The
 * purpose decides who is left out, who counts as locked and how the list is ordered. Subclasses
 * can adjust the model in SetupViewModel.
 */
namespace Pembra;

public enum TargetSelectScreenType { Merge, Maga, Unmerge, Captain, Auction }

/// <summary>The choice of one monster. Its data says what for.</summary>
public class TargetSelectScreen : SceneScreen
{
    public SceneObject SelectViewParent = null!;

    /// <summary>
    /// CreateChildren builds the model from this, so SetData has to come first. If the data names
    /// no purpose it stays at Merge, the first value of the enum.
    /// </summary>
    TargetSelectScreenType selectType;

    public Action<MonsterModel>? TargetSelectedAction { get; set; }
    public MonstersSelectView SelectView { get; private set; } = null!;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        SetGuideModuleKey(GuideConst.M_ENHANCE_MONSTER_VIEW);
    }

    public override void SetData(object? data)
    {
        base.SetData(data);
        if (data is TargetSelectScreenType type) selectType = type;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        SelectView = MonstersSelectView.Create(SelectViewParent);
        var model = BuildViewModel();
        SelectView.Setup(model);
        model.ShowLockedMonsters = selectType == TargetSelectScreenType.Auction; // a padlock keeps nobody from growing
        SetupViewModel(model);
    }

    /// <summary>The ids of the player's cards and magas that match.</summary>
    public static HashSet<string> Ids(Func<MonsterModel, bool> match) =>
        [.. MonsterCache.Instance._Values.Where(match).Select(monster => monster.Id)];

    /// <summary>
    /// Runs last, after the picker has been given the same model object, so an override sees and
    /// can change the settings made for the purpose.
    /// </summary>
    protected virtual void SetupViewModel(MonstersSelectViewModel model) { }

    /// <summary>
    /// The captain is ruled out before the trade table is asked.
    /// </summary>
    static bool IsTraded(MonsterModel monster) =>
        monster.Id != Player.Instance.CaptainMonsterId && AuctionManager.IsTraded(GameConfig.TradeMonsterMap.findById(monster.DescId));

    MonstersSelectViewModel BuildViewModel()
    {
        // The id sets below are worked out once, when the model is built. They don't follow a
        // monster whose lock or exceed time changes later.
        var teams = Player.Instance.Team;
        var members = teams.GetTeamSet();
        var model = new MonstersSelectViewModel
        {
            SelectCount = 1,
            SelectFinishAction = selectFinish,
            IncludeMagas = selectType is TargetSelectScreenType.Merge or TargetSelectScreenType.Maga,
            HideSelector = selectType is not (TargetSelectScreenType.Merge or TargetSelectScreenType.Captain),
            ShowBagCapacity = selectType != TargetSelectScreenType.Auction,
            ShowIdSelector = true,
            CanReplaceTeamMember = true,
            ShowDetailsLongPressed = true,
            BattleMainTeamMonsters = teams.GetMainTeamSet(),
            BattleSubTeamMonsters = teams.GetSubTeamSet(),
            ExcludeMonsters = Ids(monster => selectType switch
            {
                TargetSelectScreenType.Maga => !MergeRules.IsEnhanceable(monster.Config),
                TargetSelectScreenType.Unmerge => monster.GetExceedTime() <= 0,
                TargetSelectScreenType.Captain => monster.IsSaverType,
                TargetSelectScreenType.Auction => members.Contains(monster.Id) || !IsTraded(monster),
                _ => false,
            }),
        };
        if (selectType == TargetSelectScreenType.Merge)
        {
            // Magas are included for a merge but count as locked, so they can be told apart from
            // cards that may become the target.
            model.LockedMonsters = Ids(monster => monster.IsMaga());
            model.BattleTeamMonsters = members;
            model.ShowFullRankCardLast = model.ShowLockedCardLast = model.ShowTeamMembersFirst = true;
            model.SortDataType = LocalDataType.Monsters_TargetSort;
        }
        else if (selectType == TargetSelectScreenType.Auction)
        {
            model.AlwaysLocked = Ids(monster => monster.GetExceedTime() > 0);
            // This reads ExcludeMonsters and so has to follow the initializer. A listed monster
            // with exceed 1 is in both sets, one with exceed 0 and a padlock only in this one, and
            // an excluded one never in this one.
            model.LockedMonsters =
                Ids(monster => !model.ExcludeMonsters.Contains(monster.Id) && (monster.GetExceedTime() > 0 || monster.IsLock));
            model.ShowLockedCardLast = true;
        }
        return model;
    }

    void selectFinish()
    {
        // First throws on an empty result, so this relies on the picker finishing with a choice.
        // The action runs while this screen is still open.
        TargetSelectedAction?.Invoke(SelectView.GetSelectResult().Values.First());
        Pop();
    }
}
