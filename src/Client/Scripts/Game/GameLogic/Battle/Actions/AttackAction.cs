namespace Pembra;

/// <summary>Stand-in until battles are built: an exceed adds nothing.</summary>
public class AttackAction : Component
{
    public static float CalculateExceedRandomValueByTimes(int exceedTimes, float damage) => damage;
}
