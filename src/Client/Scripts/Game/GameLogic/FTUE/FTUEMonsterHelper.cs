namespace Pembra;

/// <summary>Knows the cast of the dream battle.</summary>
public static class FTUEMonsterHelper
{
    public static bool IsInitMonster(MonsterModel monster) => monster.DescId is "13" or "14" or "15";

    public static bool IsDreamBattleBoss(MonsterModel monster) => monster.DescId == "16";
}
