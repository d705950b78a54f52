namespace Pembra;

public enum ImmediateEffectType { NONE, ATK, HEAL, ENERGY, VAMP, ERASE_BUFF, ERASE_DEBUFF }

/// <summary>What a skill does at the moment it lands: damage, healing, energy.</summary>
public class ImmeidateEffectData : BaseEffectData<ImmediateEffectType>
{
    public static ImmeidateEffectData? parse(string? data)
    {
        if (data == NoEffects) return null;

        var effects = new ImmeidateEffectData();
        effects.Read(data, keepUnknown: false);
        return effects;
    }
}
