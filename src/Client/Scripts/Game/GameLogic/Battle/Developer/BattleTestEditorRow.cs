/*
 * Turns the text typed in one editor row into a MonsterModel, and keeps the raw text so that it
 * can be put back later. Typed and InitData carry plain strings, so unfinished input survives,
 * while SaveData checks and converts. The base row sets id, level and skill level; the full row
 * calls it first and then replaces attack, HP, speed, critical and skill values. Numbers are read
 * through TypedNumbers, whose FormatException carries a message for the editor.
 */
using System.Globalization;

namespace Pembra;

public record BattleTestEditorSimpleItemSaveData(string id, string level, string skilllevel);

/// <summary>
/// All values are strings, so swapping two would still compile; Typed and InitData must both keep
/// this order.
/// </summary>
public record BattleTestEditorItemSaveData(
    string id, string level, string baseAtk, string maxAtk, string baseHp, string maxHp,
    string speed, string critical, string skilllevel, string skillvalue);

static class TypedNumbers
{
    /// <exception cref="FormatException">It is no number, or below 0. Says so in words for the editor.</exception>
    public static T Number<T>(this InputField field, T? ifEmpty = null) where T : struct, INumber<T>
    {
        // Without ifEmpty an empty field goes on to the parser and is refused.
        if (field.text == "" && ifEmpty is { } usual) return usual;
        // IsFinite turns away NaN and infinity, which a float parse accepts. A refusal in level_if
        // reads "Expected a number in level."
        return T.TryParse(field.text, CultureInfo.InvariantCulture, out var number) && T.IsFinite(number) && number >= T.Zero
            ? number
            : throw new FormatException($"Expected a number in {field.Node.Name.Replace("_if", "")}.");
    }

    /// <summary>
    /// Lets callers leave out the type, which could not be inferred from a call without arguments.
    /// </summary>
    public static int Number(this InputField field, int? ifEmpty = null) => field.Number<int>(ifEmpty);
}

/// <summary>One monster of a battle editor.</summary>
public abstract class BattleTestEditorRow<TSaved> : Component
{
    public InputField id_if = null!, level_if = null!, skilllevel_if = null!;

    public int Index { get; set; }
    public bool IsEnemy { get; set; }

    public abstract TSaved Typed { get; }

    protected bool CanFight => GameConfig.GetMonster(id_if.text) is { Type: CardType.Monster };

    public abstract void InitData(TSaved saved);

    public void ResetData() => Node.GetAllInChildren<InputField>().ForEach(field => field.text = "");

    /// <summary>None for a row without an id.</summary>
    /// <exception cref="FormatException">No monster can be made of what is typed.</exception>
    public virtual MonsterModel? SaveData()
    {
        if (id_if.text == "") return null;
        if (!CanFight) throw new FormatException($"There is no monster {id_if.text}.");

        var card = MonsterModel.CreateTest(id_if.text);
        // Side and place make the id unique, so one monster can stand in several rows; the first
        // on the right is R_0.
        card.Id = $"{(IsEnemy ? "R" : "L")}_{Index}";
        card.Level = Math.Max(1, level_if.Number(ifEmpty: 1));
        // Read even for a monster without a skill, so a wrong entry is refused there too.
        int skillLevel = skilllevel_if.Number(ifEmpty: 1);
        if (card.HasSkill()) card.SkillLevel = skillLevel;
        return card;
    }
}

public class BattleTestEditorSimpleItemRender : BattleTestEditorRow<BattleTestEditorSimpleItemSaveData>
{
    public override BattleTestEditorSimpleItemSaveData Typed => new(id_if.text, level_if.text, skilllevel_if.text);

    public override void InitData(BattleTestEditorSimpleItemSaveData saved) => (id_if.text, level_if.text, skilllevel_if.text) = saved;
}

public class BattleTestEditorItemRender : BattleTestEditorRow<BattleTestEditorItemSaveData>
{
    public InputField baseAtk_if = null!, maxAtk_if = null!, baseHp_if = null!, maxHp_if = null!;
    public InputField speed_if = null!, critical_if = null!, skillvalue_if = null!;

    public override BattleTestEditorItemSaveData Typed => new(id_if.text, level_if.text, baseAtk_if.text, maxAtk_if.text,
        baseHp_if.text, maxHp_if.text, speed_if.text, critical_if.text, skilllevel_if.text, skillvalue_if.text);

    public override void InitData(BattleTestEditorItemSaveData saved) => (id_if.text, level_if.text, baseAtk_if.text, maxAtk_if.text,
        baseHp_if.text, maxHp_if.text, speed_if.text, critical_if.text, skilllevel_if.text, skillvalue_if.text) = saved;

    /// <summary>Fills in the numbers of the tables.</summary>
    public void LoadData()
    {
        if (!CanFight) return;

        var card = MonsterModel.CreateTest(id_if.text);
        var row = card.Config;
        baseAtk_if.text = $"{row.BaseAtk}";
        maxAtk_if.text = $"{row.MaxAtk}";
        baseHp_if.text = $"{row.BaseHp}";
        maxHp_if.text = $"{row.MaxHp}";
        speed_if.text = $"{row.Speed}";
        critical_if.text = $"{row.Chit}";
        // One field stands for all blows: the last one's value is shown, and SaveData writes the
        // typed number into each.
        skillvalue_if.text = Blows(card).LastOrDefault()?.baseValue.ToString(CultureInfo.InvariantCulture) ?? "";
    }

    public override MonsterModel? SaveData()
    {
        // The base call sets card.Level, which the calculations below depend on; a row without an
        // id ends here.
        if (base.SaveData() is not { } card) return null;

        int maxLevel = card.Config.MaxLevel;
        card.Attack = MonsterModel.CalculateAttackFromSimData(GetLevelData(baseAtk_if.Number(), maxAtk_if.Number(), card.Level, maxLevel));
        card.HP = Math.Max(1, GetLevelData(baseHp_if.Number(), maxHp_if.Number(), card.Level, maxLevel));
        // A typed speed of 1500 becomes 1.5, and a typed critical of 25 becomes 0.25.
        card.Speed = speed_if.Number<float>() / 1000;
        card.Critical = critical_if.Number<float>() / 100;
        if (skillvalue_if.text != "")
            foreach (var blow in Blows(card)) blow.baseValue = skillvalue_if.Number<float>();
        return card;
    }

    /// <summary>Only an enemy grows beyond its last level.</summary>
    public int GetLevelData(int baseData, int maxData, int level, int maxLevel)
    {
        // Returns the maximum itself, because the whole-number steps below can fall short of it.
        if (!IsEnemy && level >= maxLevel) return maxData;

        // Base 100, maximum 195 and 10 levels give a step of 95 / 9 = 10, so level 4 has 130. At
        // level 10 a player gets 195 and an enemy 190, which grows to 200 at level 11. With a
        // single level the step is 0, which avoids dividing by zero.
        int step = maxLevel > 1 ? (maxData - baseData) / (maxLevel - 1) : 0;
        return baseData + step * (level - 1);
    }

    /// <summary>
    /// Yields nothing for a card without a skill or immediate effects, so callers need no check of
    /// their own.
    /// </summary>
    static IEnumerable<EffectTypeItemData> Blows(MonsterModel card) => (card.Skill?.ImmeidateEffect?.Values.ToList() ?? [])
        .Where(effect => (ImmediateEffectType)effect.type is ImmediateEffectType.ATK or ImmediateEffectType.HEAL);
}
