namespace Pembra;

/// <summary>Which team is offered first before a battle.</summary>
public static class DefaultTeam
{
    /// <summary>The one that fought the same battle last time, else the fittest.</summary>
    public static int Choose(List<TeamItemRenderModel> pages, TeamsViewModel battle) =>
        battle.LastTeam ?? Fittest(pages, battle.CanViewRaceOver ? battle.CompareMonsterType : null);

    /// <summary>The strongest team whose leader beats the boss, else the strongest that is even with it, else the strongest.</summary>
    public static int Fittest(List<TeamItemRenderModel> pages, MonsterAttribute? boss) => pages
        .Where(page => page.Leader != null)
        .OrderByDescending(page => boss is { } foe and not 0 ? MonsterManager.CompareMonsterType(page.Leader!.Attribute, foe) : 0)
        .ThenByDescending(page => page.SumStr)
        .FirstOrDefault()?.TeamIndex ?? 0;
}
