/*
 * Turns an effect text such as "ATK<10,2>;HIT<80>" into items keyed by type, and keeps the chance
 * to land apart from the effects themselves. The static parse does all the reading, then SetLevel
 * and the hit getters work on its result. HitData is no longer in the inherited list after
 * parsing, so whatever walks Values must treat it separately.
 */
namespace Pembra;

/// <summary>
/// Unnumbered members count on from the last number given, so HEAL_DOT is 13 and NUMB is 26. The
/// order up to DEFENSE matters, as parse compares against it.
/// </summary>
public enum DelayEffectType
{
    NONE, ATK, SHIELD, SPD, CHIT, DEFENSE,
    POISON = 10, BURN, HEAL, HEAL_DOT,
    STUN = 20, FROZEN, SILENCE, STONE, DISAPPEAR, SLEEP, NUMB,
    IMMUNE = 30, VAMP, REVENGE, BURST, RESPAWN, RESIST,
    HIT = 50,
    HP = 100, CHIT_ATK, SKILL_ATK, LEVEL, SKILLPTS_CD, ITEM, COIN, NORM_ATK, EXP, TIME, SKILL_TIME, ITEM_DOUBLE,
    HPP_IN = 201,
}

/// <summary>What a skill or ability leaves on its targets, and the chance that it lands.</summary>
public class DelayEffectData : BaseEffectData<DelayEffectType>
{
    /// <summary>
    /// Without a HIT item the chance is 100 at any level, since lvValue is 0.
    /// </summary>
    public EffectTypeItemData HitData { get; private set; } = new() { baseValue = 100 };
    public bool UsePVPHit { get; private set; }
    public bool IsControlDebuffType { get; private set; }

    public static DelayEffectData? parse(string? data, string attrRange, bool DeathClear)
    {
        if (data == NoEffects) return null;

        var effects = new DelayEffectData();
        effects.Read(data, keepUnknown: false);
        foreach (var item in effects.Values)
        {
            // Types up to DEFENSE (5) carry the range word; POISON (10) and above get none.
            item.attrRang = item.type <= (int)DelayEffectType.DEFENSE ? attrRange : "";
            item.isDeathClear = DeathClear;
            effects.IsControlDebuffType |= ControlDebuffAction.IsControlType(item.type);
        }
        // Removed after the loop, as the list must not change while it is walked. From here
        // GetDefaultData finds a real effect even if HIT was written first.
        if (effects.Take(DelayEffectType.HIT) is { } hit)
        {
            effects.HitData = hit;
            effects.UsePVPHit = true;
        }
        return effects;
    }

    public override void SetLevel(int level)
    {
        // The base method reaches just the list, so HitData needs its own line.
        base.SetLevel(level);
        HitData.level = level;
    }

    /// <summary>The chance to land, in percent.</summary>
    public float GetHitData(bool isPVPFlag) => HitData.GetBattleValue(isPVPFlag && UsePVPHit && IsControlDebuffType);

    public float GetBattleHitData() => GetHitData(BattleManager.InPvPBattle);
}
