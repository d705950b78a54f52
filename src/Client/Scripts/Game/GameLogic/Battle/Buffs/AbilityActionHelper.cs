namespace Pembra;

/// <summary>Stand-in until abilities act in battle: only their share of a team's strength.</summary>
public static class AbilityActionHelper
{
    public static int CalculMonsterAbilitySTR(MonsterModel monster, List<string> team) =>
        CalculAssistantAbilitySTR(monster, monster.GetAbilities(true), team);

    public static int CalculAssistantAbilitySTR(MonsterModel monster, List<AbilityModel> abilities, List<string> team) =>
        abilities.Where(ability => IsMonsterAbilityOpen(monster, ability, team)).Sum(ability => ability.Config.AbilityStr);

    public static bool IsMonsterAbilityOpen(MonsterModel monster, AbilityModel ability, List<string> team) =>
        (ability.type != AbilityType.entry_leader || monster.IsCaptain) && ability.MonsterActiveData?.IsAbilityActive(team) != false;
}
