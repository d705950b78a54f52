namespace Pembra;

public enum FilterSelectorType { MonsterAttrSort, RarityFilter }

/// <summary>What a screen asks of the monster picker: whom to list, whom to refuse, how many to choose, and whom to tell.</summary>
public class MonstersSelectViewModel
{
    /// <summary>With 0 the list can only be looked at.</summary>
    public int SelectCount;
    public MonsterViewRenderType RenderType;

    /// <summary>Where the list keeps its order and filter from one visit to the next.</summary>
    public LocalDataType SortDataType;
    public FilterSelectorType SelectorFilterType;
    public bool HideSelector, ShowBagCapacity;

    /// <summary>The grid ends above the screen's own buttons, which lie on the foot of the tray.</summary>
    public bool SaveSpaceForActionArea;
    public bool ShowIdSelector, orderAsc;   // for the sort-key drop-down

    // Who is listed.
    public HashSet<string> ExcludeMonsters = [];
    public bool IncludeMagas, ExcludeLockedMonsters, UseMonstersCollectionSource;
    public HashSet<string> BattleTeamLeaders = [], BattleTeamMonsters = [];
    public HashSet<string> BattleMainTeamMonsters = [], BattleSubTeamMonsters = [];     // they wear badges

    /// <summary>Listed, but disabled. A screen that supplies the set has it follow the locks of the details view.</summary>
    public HashSet<string>? LockedMonsters;
    public bool ShowLockedMonsters;

    /// <summary>Those of <see cref="LockedMonsters"/> whom opening the padlock doesn't free.</summary>
    public HashSet<string> AlwaysLocked = [];

    // Groups that stand before and after the rest.
    public string? ShowSameDescIdFirst;
    public bool ShowTeamMembersFirst, ShowFullRankCardLast, ShowLockedCardLast;

    // Who can be chosen, and how.
    public bool SelectAnotherToDeselect, CanDeselectSelf, UseDefaultDragToSelect;
    public bool CanReplaceTeamMember, NotSelectTeamLeaders, TeamCannotSelectSameDescId;
    public bool ShowDetailsLongPressed, ShowCollectionTypeDetail;

    /// <summary>Runs after every tap, whatever came of it.</summary>
    public Action<MonstersSelectItemRender>? MonsterSelected;
    public Action<MonstersSelectItemRender>? MonsterLongPressed, MonsterDragOver, MonsterDragEnd;

    /// <summary>Runs when the selection becomes full, and when a monster that would make room for another is tapped away.</summary>
    public Action? SelectFinishAction;

    /// <summary>Asked before a tap that the rules accept takes effect; the screen calls back to let it through.</summary>
    public Action<MonsterModel, Action>? SelectAction;

    /// <summary>For giving many up at once: locked monsters, team members and the captain aren't even listed.</summary>
    public static MonstersSelectViewModel ForSpares()
    {
        var player = Player.Instance;
        return new()
        {
            LockedMonsters = [.. MonsterCache.Instance.GetLockedMonsters(), .. player.Team.GetTeamSet(), player.CaptainMonsterId],
            ExcludeLockedMonsters = true,
            IncludeMagas = true,
            orderAsc = true,
            UseDefaultDragToSelect = true,
            SaveSpaceForActionArea = true,
            ShowBagCapacity = true,
            ShowDetailsLongPressed = true,
            BattleMainTeamMonsters = player.Team.GetMainTeamSet(),
            BattleSubTeamMonsters = player.Team.GetSubTeamSet(),
        };
    }

    public void RaiseSelectAction(MonsterModel monster, Action callback)
    {
        if (SelectAction != null) SelectAction(monster, callback);
        else callback();
    }

    public void DoLockedMonster(string id, bool locked)
    {
        if (ShowLockedMonsters) LockedMonsters?.Include(id, locked || AlwaysLocked.Contains(id));
        if (ExcludeLockedMonsters) ExcludeMonsters.Include(id, locked);
    }

    public void DoSoldMonster(string id)
    {
        HashSet<string>?[] sets =
            [ExcludeMonsters, LockedMonsters, BattleTeamLeaders, BattleTeamMonsters, BattleMainTeamMonsters, BattleSubTeamMonsters];
        foreach (var set in sets) set?.Remove(id);
    }
}
