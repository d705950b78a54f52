namespace Pembra;

public enum CriticleType { NONE, CRITICLE }

public enum HitType { DAMAGE = 1, ADD_HP, ADD_ENERGY }

public enum DamageColorType { Common, Poison, Burn, SkillKilled }

/// <summary>A value with its exceed bonus, and that bonus in percent.</summary>
public readonly record struct ExceedRandomData(float damage, float randomData);

/// <summary>One hit or heal on its way from an action to a unit.</summary>
public class DamageData
{
    public CriticleType Type;
    public int Damage;
    public HitType hitType;
    public string CasterKey = "";
    public int CasterRarity;
    public bool isSkillAttack;
    /// <summary>On a piece of a split hit: the action's buffs land with it.</summary>
    public bool needCalBuff;
    /// <summary>On a piece of a split hit: it shakes the camera for the whole cast.</summary>
    public bool useShakeDamge;
    public float shakeDamage;

    public DamageData CutDamage(int value, float percent = 0) =>
        new() { Type = Type, hitType = hitType, isSkillAttack = isSkillAttack, Damage = value };
}
