namespace Pembra;

/// <summary>Which team is offered first before a battle.</summary>
public static class DefaultTeam
{
    public static int Choose(List<TeamItemRenderModel> pages, TeamsViewModel battle) => battle.ViewType switch
    {
        TeamsViewType.Endless => LocalData.Get<int>(LocalDataType.Endless_Last_Team_Id),
        TeamsViewType.World_Boss => LocalData.Get<int>(LocalDataType.World_Boss_Last_Team_Id),
        TeamsViewType.Raid => RaidEventManager.Instance.LastSelectedTeam,
        _ when !Player.Instance.IsSameBattle => Fittest(pages, battle.CanViewRaceOver ? battle.CompareMonsterType : null),
        TeamsViewType.Tower => Player.Instance.LastTowerTeam,
        TeamsViewType.Routine => Player.Instance.LastRoutineTeam,
        _ => Player.Instance.LastPvETeam,
    };

    /// <summary>The strongest team whose leader beats the boss, else the strongest that is even with it, else the strongest.</summary>
    public static int Fittest(List<TeamItemRenderModel> pages, MonsterAttribute? boss) => pages
        .Where(page => page.Leader != null)
        .OrderByDescending(page => boss is { } foe and not 0 ? MonsterManager.CompareMonsterType(page.Leader!.Attribute, foe) : 0)
        .ThenByDescending(page => page.SumStr)
        .FirstOrDefault()?.TeamIndex ?? 0;
}
