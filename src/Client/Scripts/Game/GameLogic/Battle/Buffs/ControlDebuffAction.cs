namespace Pembra;

/// <summary>Stand-in until buffs are built: knows which effects count as control.</summary>
public class ControlDebuffAction
{
    public static bool IsControlType(int type) =>
        (DelayEffectType)type is DelayEffectType.POISON or DelayEffectType.BURN or (>= DelayEffectType.STUN and <= DelayEffectType.NUMB);
}
