namespace Pembra;

public enum ModifyType { MODIFY_ABS, MOFIFY_PERCENT }

/// <summary>One change to a stat: an amount, or percent points. Whoever adds it takes the same object away again.</summary>
public class StatModify
{
    public ModifyType type;
    public SafeFloat value;
    /// <summary>False for a change that runs out.</summary>
    public bool isAura = true;

    public static StatModify Create(ModifyType mtype, float mvalue) => new() { type = mtype, value = mvalue };

    public static StatModify Create(bool isPercent, float mvalue) =>
        Create(isPercent ? ModifyType.MOFIFY_PERCENT : ModifyType.MODIFY_ABS, mvalue);
}

/// <summary>A number with modifiers: base × (1 + percent / 100) + amount.</summary>
public class StatModifers
{
    public delegate float LimitCheck(float percent);

    readonly List<StatModify> modifers = [];
    SafeFloat m_baseValue;
    bool ignoreShieldMaxLimit;

    public event LimitCheck? LimitCheckCallback;

    public SafeFloat Value { get; private set; }
    public bool IsPVPMode { get; set; }
    public bool UseABSLimit { get; set; }
    public bool UseLimitCallback { get; set; }
    public bool IgnoreShieldMaxLitmitFlag => ignoreShieldMaxLimit;

    /// <summary>The modifiers apply again at the next change.</summary>
    public float BaseValue
    {
        set => Value = m_baseValue = value;
    }

    public static StatModifers CreateModifer(bool IsPVP) => new() { IsPVPMode = IsPVP };

    public static float LimitPVPBUFFData(float percent) => Math.Clamp(percent, -GameConst.PVPBuffTopData, GameConst.PVPBuffTopData);

    public virtual void AddModify(StatModify modify)
    {
        modifers.Add(modify);
        ReCalculateModify();
    }

    public virtual void RemoveModify(StatModify modify)
    {
        modifers.Remove(modify);
        ReCalculateModify();
    }

    public void ClearModifers()
    {
        modifers.Clear();
        ReCalculateModify();
    }

    // Each step passes through a SafeFloat, whose rounding to seven digits belongs to the result.
    public void ReCalculateModify()
    {
        if (modifers.Count == 0)
        {
            Value = m_baseValue;
            return;
        }
        SafeFloat factor = GetModifyData(isPercent: true) / 100 + 1;
        SafeFloat amount = GetModifyData(isPercent: false);
        Value = m_baseValue * factor + amount;
    }

    public float ChangeBaseValueAndModify(float value)
    {
        BaseValue = value;
        ReCalculateModify();
        return Value;
    }

    public void SetIgnoreShieldLimit() => ignoreShieldMaxLimit = true;

    /// <summary>The percent sum as a share with its sign turned: +50 % gives -0.5.</summary>
    public float GetModifyPercent()
    {
        float percent = Sum(isPercent: true, timedOnly: false);
        return (IsPVPMode ? LimitPVPBUFFData(percent) : percent) / -100;
    }

    /// <summary>The percent or the absolute sum within its limits.</summary>
    public float GetModifyData(bool isPercent)
    {
        if (modifers.Count == 0) return 0;

        float sum = Sum(isPercent, timedOnly: false);
        if (IsPVPMode) return isPercent || UseABSLimit ? LimitPVPBUFFData(sum) : sum;

        return isPercent && UseLimitCallback && LimitCheckCallback != null ? LimitCheckCallback(sum) : sum;
    }

    public float GetTimeBuffData(bool isPercent) => Sum(isPercent, timedOnly: true);

    float Sum(bool isPercent, bool timedOnly)
    {
        SafeFloat sum = default;
        foreach (var modify in modifers)
        {
            if (isPercent == (modify.type == ModifyType.MOFIFY_PERCENT) && !(timedOnly && modify.isAura)) sum += modify.value;
        }
        return sum;
    }
}
