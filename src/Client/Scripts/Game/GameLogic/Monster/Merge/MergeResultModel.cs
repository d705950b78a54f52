/*
 * Carries the numbers of one merge from preview to replay. calculateMergeResultModel fills the old
 * and new values and the cost without changing the player's bag; MergeCalls.Merge adds the final
 * values from the answer, and MergeResultScreen plays from old to final. Material and Gain turn
 * monsters into the values that MergeRules works on.
 */
namespace Pembra;

/// <summary>One merge in numbers: "old" before it, "new" as previewed, "final" as the server decided.</summary>
public class MergeResultModel
{
    public string Id = "";
    public int oldLevel, newLevel, finalLevel, levelLimit;
    public long oldExp, newExp;
    public double expForCost;
    public long finalExp;
    public int oldAttack, newAttack, finalAttack;
    public int oldHp, newHp, finalHp;
    public int bigSucess;   // 1 or 0
    public int cost;
    public int oldExceed, exceed;
    public int materialsCount;
    public int sliceOffset;
    public List<SkillSnapModel> oldSnapScrollSource = [], newSnapScrollSource = [];

    public static MergeMaterial Material(MonsterModel monster) => new(monster.Config, monster.Level, monster.GetExceedTime());

    public static MergeGain Gain(MonsterModel target, IEnumerable<MonsterModel> materials) =>
        MergeRules.Gain(GameConfig.Tables.Const, target.Config, target.GetExceedTime(), [.. materials.Select(Material)]);

    /// <summary>Fills in the preview.</summary>
    public MergeResultModel calculateMergeResultModel(MonsterModel target, IEnumerable<MonsterModel> materials)
    {
        var gain = Gain(target, materials);
        expForCost = gain.Value;
        cost = gain.Cost;
        exceed = gain.Exceed;
        Id = target.Id;
        oldLevel = target.Level;
        oldExp = target.Exp;
        oldExceed = target.GetExceedTime();
        oldAttack = target.SimAttack;
        oldHp = target.SimHP;
        newExp = oldExp + gain.Experience;
        // newExp starts as the plain sum, such as 500 + 200 = 700, but goes by ref, so the
        // simulation can still change it.
        target.SimulateMergeData(ref newExp, out newLevel, out newAttack, out levelLimit, out newHp, exceed);
        return this;
    }
}
