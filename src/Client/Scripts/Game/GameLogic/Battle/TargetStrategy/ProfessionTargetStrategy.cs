/*
 * Groups the candidates by up to three professions and draws from each group in turn until enough
 * are chosen. Whatever is still wanted stays open for the next link.
 */
namespace Pembra;

/// <summary>Random units of the first profession named, then of the second and third.</summary>
public class ProfessionTargetStrategy(EffectTypeItemData FilterData) : TargetStrategy
{
    public override void Execute(List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        List<Profession> professions = [];
        foreach (float number in (float[])[FilterData.baseValue, FilterData.lvValue, FilterData.time]) AddProfession(professions, number);

        // With no profession named, the first candidates are taken in list order and the loop
        // below has nothing to do.
        if (professions.Count == 0) SelectedTargets(source, targets);
        foreach (var profession in professions)
            AddRandomTargetsFromList(source.FindAll(unit => unit.Data.Profession == profession), source, targets);
    }

    static void AddProfession(List<Profession> professions, float number)
    {
        if ((int)number != 0) professions.Add((Profession)(int)number);
    }

    void AddRandomTargetsFromList(List<MonsterComponent> group, List<MonsterComponent> source, List<MonsterComponent> targets)
    {
        while (group.Count > 0 && Wanted(targets) > 0)
        {
            // Chance matters only while the group is larger than the need: three for two places
            // are drawn, two for two are simply taken.
            var unit = group.Count <= Wanted(targets) ? group[0] : RandomUtil.GetRandomMonster(group)!;
            group.Remove(unit);
            Take(unit, source, targets);
        }
    }
}
