namespace Pembra.Bench;

/// <summary>Battles in which nothing happens unless it is told to.</summary>
public static class Drills
{
    /// <summary>The left team, then the right, in their places: without abilities, and holding their attacks.</summary>
    public static List<MonsterComponent> Drill(this Play play, string left, string right, int seed = 1) =>
        play.Drill(left, Arena.Read(right), seed);

    public static List<MonsterComponent> Drill(this Play play, string left, List<BattleMonsterData> right, int seed = 1)
    {
        var sparring = play.Open(left, right, seed, timeLimit: 600);
        var units = sparring.Tallies.ConvertAll(sparring.UnitOf);
        units.ForEach(unit => unit.Data.MonsterAbilityIDList.Clear());
        play.Until(() =>
        {
            BattleManager.Instance.SetAutoData(false);
            units.ForEach(unit => unit.ChangeAttackSpeed());
            return units.TrueForAll(unit => unit.InBattle && unit.CanAction);
        });
        units.ForEach(unit => unit.AutoCastSkill = false);
        return units;
    }

    /// <summary>Lands an effect text such as "STUN&lt;3&gt;"; without a caster, the unit does it to itself.</summary>
    public static void Lay(this MonsterComponent target, string effects, MonsterComponent? caster = null) =>
        ActionBuffHelper.CaucalActionBuff(caster ?? target, target, DelayEffectData.parse(effects, "MainSkill", DeathClear: false)!);
}
