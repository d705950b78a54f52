/*
 * Reads one item of an effect text and works out its numbers for a level. parseItem splits the
 * text and fills the raw values, while type stays -1 until the list that reads the item, or
 * SetDelayItemType, looks the name up. The owning effect classes then set level and the flags, and
 * the Get methods compute from them on each call, so nothing needs refreshing after a change of
 * level.
 */
using System.Globalization;

namespace Pembra;

/// <summary>An effect text that can't be read. <see cref="Column"/> counts from 1 within that text.</summary>
public class EffectFormatException(string problem, int column) : FormatException($"{problem} at column {column}")
{
    public int Column => column;
}

/// <summary>One item of an effect text, NAME&lt;P1,P2,P3,P4&gt;, with its numbers at a level.</summary>
public class EffectTypeItemData
{
    public int type = -1;
    public string name = "";
    public float baseValue;
    public float lvValue;
    public float exValue;
    public bool isPercent;
    public float time;
    /// <summary>
    /// True if a third value was written, even when it is 0.
    /// </summary>
    public bool timeBase;
    public int level = 1;
    public bool isAura;
    public bool isEventAura;
    public bool isDeathClear;
    public bool abilityChecker;
    public string attrRang = "";
    public List<string>? targetList;
    public int casterExceedTime;

    /// <param name="column">Where the item starts in its whole text, for error messages.</param>
    public static EffectTypeItemData parseItem(string item, int column = 1)
    {
        int open = item.IndexOf('<');
        // A bare name is a full item: its numbers stay 0 and timeBase stays false.
        if (open < 0) return new() { name = item };

        int close = item.IndexOf('>');
        // A missing '>' gives -1, so this one test catches both no '>' and a '>' that stands
        // before the '<'.
        if (close < open) throw new EffectFormatException($"expected '>' after the '<' of \"{item}\"", column + open);

        var data = new EffectTypeItemData { name = item[..open] };
        string[] values = item[(open + 1)..close].Split(',');
        // The parameters here are ids and not numbers: "monster<12,13>" gives targetList "12" and
        // "13" and leaves the values at 0.
        if (data.name == nameof(TargetStragetyType.monster))
        {
            data.targetList = [.. values];
            return data;
        }

        // Values not written stay 0, and those past the fourth are ignored.
        Span<float> numbers = stackalloc float[4];
        // Moves to the first character after '<'. In "ATK<10,x>" from column 1 that is 5, and the
        // bad "x" is then reported at 5 + 2 + 1 = 8.
        column += open + 1;
        for (int i = 0; i < Math.Min(values.Length, numbers.Length); i++)
        {
            numbers[i] = parseNumber(values[i], column);
            // A '%' marks the whole item when it is in either of the first two values; in the last
            // two it is dropped without effect.
            data.isPercent |= i < 2 && values[i].Contains('%');
            column += values[i].Length + 1;
        }
        data.baseValue = numbers[0];
        data.lvValue = numbers[1];
        data.time = numbers[2];
        data.exValue = numbers[3];
        data.timeBase = values.Length > 2;
        return data;
    }

    /// <summary>
    /// Drops everything from the '%' on without dividing, so "15%" gives 15. The invariant culture
    /// keeps '.' as the decimal point on every device, and IsFinite refuses overflowing numbers,
    /// "NaN" and "Infinity". Empty text throws too.
    /// </summary>
    public static float parseNumber(string data, int column = 1)
    {
        int percent = data.IndexOf('%');
        var digits = percent < 0 ? data.AsSpan() : data.AsSpan(0, percent);
        return float.TryParse(digits, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
            ? number
            : throw new EffectFormatException($"expected a number, found \"{data}\"", column);
    }

    public static float GetPVPUpdateData(float baseData) => GameConst.PVPDisCutRate * baseData;

    /// <summary>
    /// Level 1 is the written value: 10 with 2 per level gives 10 + 2 * 4 = 18 at level 5.
    /// </summary>
    public float GetValue() => level <= 1 ? baseValue : baseValue + lvValue * (level - 1);

    /// <summary>
    /// Reads the same parameters one place on, with lvValue as the base and time as its growth:
    /// &lt;10,2,0.5&gt; at level 3 gives 2 + 0.5 * 2 = 3.
    /// </summary>
    public float Get2ndValue() => level <= 1 ? lvValue : lvValue + time * (level - 1);

    public float GetBattleValue(bool flag) => flag ? GetPVPUpdateData(GetValue()) : GetValue();

    public float GetExceedValue(bool flag) => AttackAction.CalculateExceedRandomValueByTimes(casterExceedTime, GetBattleValue(flag));

    public void SetCasterExceed(int exceedTimes) => casterExceedTime = exceedTimes;

    public void SetTargetList(List<string>? mtarget)
    {
        // Copies the list, so two items don't share one; null leaves the present list as it is.
        if (mtarget != null) targetList = [.. mtarget];
    }

    /// <summary>
    /// Looks the name up among the delay effects; one that isn't there gives 0, NONE.
    /// </summary>
    public void SetDelayItemType() => type = (int)DelayEffectData.GetType(name);

    public EffectTypeItemData clone()
    {
        var copy = (EffectTypeItemData)MemberwiseClone();
        // MemberwiseClone copies just the reference, so the list is copied here. The marks reset
        // below belong to one use of the item, while level, isAura and isDeathClear carry over.
        copy.SetTargetList(targetList);
        copy.isEventAura = false;
        copy.abilityChecker = false;
        copy.casterExceedTime = 0;
        return copy;
    }
}
