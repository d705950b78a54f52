/*
 * Builds a skill from its table row or from given texts, keeps its immediate and delayed effects
 * at the skill's level, and fills the numbers into its description. The factories first parse the
 * texts into effect objects and only then set Level, because the setter passes the level on to
 * effects that already exist. GetSkillDesc reads the values back from those effects, so its text
 * depends on the current level.
 */
using System.Globalization;

namespace Pembra;

/// <summary>A card's active skill: its effects and targets at the skill's level, and its description with the numbers.</summary>
public class SkillModel
{
    const string RangeWord = "MainSkill";

    /// <summary>
    /// Parsing gives at most one entry; further ones come from AddDelayEffect, and the description
    /// shows only the first.
    /// </summary>
    List<DelayEffectData> delayEffects = [];
    int _level;

    SkillModel(MonsterSkillConfig config) => Config = config;

    public MonsterSkillConfig Config { get; }
    public ImmeidateEffectData? ImmeidateEffect { get; private set; }
    /// <summary>
    /// Filled by the parse methods, one of which runs in each factory before the skill is handed
    /// out.
    /// </summary>
    public TargetStragetyData TargetStragety { get; private set; } = null!;
    public List<DelayEffectData> DelayEffects => delayEffects;
    public bool HasDelayEffect { get; private set; }
    public LinkEffectData? LinkEffect { get; private set; }

    public int Level
    {
        get => _level;
        set
        {
            if (value == _level) return;

            _level = value;
            ImmeidateEffect?.SetLevel(value);
            foreach (var effects in delayEffects) effects.SetLevel(value);
        }
    }

    /// <summary>
    /// Null when there is no id or no row for it, so a card without a skill needs no special case.
    /// </summary>
    public static SkillModel? Create(string? resID, int level) =>
        resID != null && GameConfig.GetSkill(resID) is { } row ? Create(row, level) : null;

    public static SkillModel Create(string im, string target, string de, int level) =>
        Create(new MonsterSkillConfig { ImmediateEffect = im, Target = target, DelayEffect = de }, level);

    public static SkillModel? CreateDreamBossSkill(string resID, int level)
    {
        if (GameConfig.GetSkill(resID) is not { } row) return null;

        // The row supplies only Config, and with it the description; effect and target come from
        // the fixed texts in ParseDreamSkillData.
        var skill = new SkillModel(row);
        skill.ParseDreamSkillData();
        skill.Level = level;
        return skill;
    }

    // The row's texts as they are written, for the battle editor.
    public string? GetTestImmediateEffect() => Config.ImmediateEffect;
    public string? GetTestSkillTarget() => Config.Target;
    public string? GetTestDelayEffect() => Config.DelayEffect;

    public void AddDelayEffect(DelayEffectData data)
    {
        // The Level setter has already run, so a newcomer must be given the current level here.
        data.SetLevel(_level);
        delayEffects.Add(data);
    }

    public string GetSkillDesc(MonsterStat? stat, MonsterSlotDataStat? slotStat, bool isPVPFlag)
    {
        // The local functions below replace placeholders in this variable one after another. A
        // placeholder whose effect is missing stays in the text.
        string text = Config.DescStr ?? "";
        FillImmediate(ImmeidateEffect, "{value}");
        FillDelayed(delayEffects.FirstOrDefault(), "{probability}", "{delay1}");
        FillImmediate(LinkEffect?.ImmeidateEffect, "{value2}");
        FillDelayed(LinkEffect?.DelayEffect, "{probability2}", "{delay2}");
        return text;

        void FillImmediate(ImmeidateEffectData? effects, string placeholder)
        {
            if (effects?.GetDefaultData() is not { } item) return;

            // The sign is dropped, so an effect of -120 reads as 120.
            float value = MathF.Abs(item.GetBattleValue(isPVPFlag));
            // Rounded down after each step, so the skill modifier starts from a whole number:
            // 110.7 after the damage modifier goes on as 110. Without a stat the value goes on
            // unmodified.
            if (stat != null) value = MathF.Floor(stat.DoSkillDamageModify(MathF.Floor(stat.DoDamageModify(value))));
            if (slotStat != null) value = MathF.Floor(slotStat.GetSkillModifyData(value));
            text = text.Replace(placeholder, Plain(value));
        }

        void FillDelayed(DelayEffectData? effects, string chancePlaceholder, string valuePlaceholder)
        {
            if (effects?.GetDefaultData() is not { } item) return;

            text = text.Replace(valuePlaceholder, DelayedValue(item, isPVPFlag));
            // Only control effects show a chance, and as a translated word instead of a number.
            if (ControlDebuffAction.IsControlType(item.type))
                text = text.Replace(chancePlaceholder, VLoc.T("dialog", ChanceKey(effects.GetHitData(isPVPFlag))));
        }
    }

    /// <summary>A number as descriptions show it: seven digits at most, no exponent, no trailing zeros.</summary>
    public static string Plain(float number) => ((decimal)number).ToString("0.#######", CultureInfo.InvariantCulture);

    static SkillModel Create(MonsterSkillConfig row, int level)
    {
        var skill = new SkillModel(row);
        skill.ParseSkillData();
        skill.Level = level;
        return skill;
    }

    void ParseSkillData()
    {
        ImmeidateEffect = ImmeidateEffectData.parse(Config.ImmediateEffect);
        TargetStragety = TargetStragetyData.parse(Config.Target);
        // A null result becomes an empty list, so the loops over delayEffects need no null check.
        delayEffects = DelayEffectData.parse(Config.DelayEffect, RangeWord, Config.DeathClear) is { } delayed ? [delayed] : [];
        // The second target decides: without it the row's other Sub texts are ignored and
        // LinkEffect stays null.
        if (!string.IsNullOrEmpty(Config.TargetSub))
            LinkEffect = LinkEffectData.CreateLinkData(Config.TargetSub, Config.ImmediateEffectSub, Config.DelayEffectSub, RangeWord);
    }

    void ParseDreamSkillData()
    {
        ImmeidateEffect = ImmeidateEffectData.parse("ATK<980,28>");
        TargetStragety = TargetStragetyData.parse("enemy;count<5>");
    }

    /// <summary>
    /// Each bound belongs to the step above it: 24.9 is low, 25 is good, and 100 or more is
    /// certainty.
    /// </summary>
    static string ChanceKey(float percent) => percent switch
    {
        < 25 => "probability_low",
        < 50 => "probability_good",
        < 75 => "probability_high",
        < 100 => "probability_veryhigh",
        _ => "probability_Certainty",
    };

    static string DelayedValue(EffectTypeItemData item, bool isPVPFlag)
    {
        float value = item.GetBattleValue(isPVPFlag);
        // Plain amounts lose their sign and fraction: -12.7 shows as 12.
        if (!item.isPercent) return Plain(MathF.Floor(MathF.Abs(value)));

        value = MathF.Round(value);
        // An attack cut can't show more than 100%: -130 becomes -100 and reads "100%". The sign is
        // still needed for this, so Abs comes afterwards.
        if (item.type == (int)DelayEffectType.ATK) value = MathF.Max(value, -100);
        return Plain(MathF.Abs(value)) + "%";
    }
}
