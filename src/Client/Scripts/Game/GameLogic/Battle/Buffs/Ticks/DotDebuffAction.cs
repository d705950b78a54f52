/*
 * OnEnter splits the total into perDamage, lastDamage and a number of ticks, and the base class
 * then calls Excute for each tick.
 */
namespace Pembra;

/// <summary>Poison or burn: a total damage dealt in ticks. A large one lasts longer instead of biting harder.</summary>
public class DotDebuffAction : TimePerSecAction
{
    public bool isPoison;

    int perDamage, lastDamage;
    VisualEffectComponent? DebuffView;

    public override bool IsDebuff() => true;

    public override bool CanCrossWave() => true;

    public override void OnEnter()
    {
        CreateDebuffView();
        float total = BuffData.GetExceedValue(false);
        if (BuffData.isPercent) total = total / 100 * (int)Owner.Data.HP;

        // At least one tick, or the division below could be by zero.
        int ticks = Math.Max(1, (int)BuffData.time);
        int most = GameConst.DotPerDamage;
        // With a cap of 100, a total of 250 over 2 ticks becomes 3 ticks of 100, 100 and 50; a
        // total of 300 leaves no rest and ends on a full 100.
        if (total > ticks * most)
        {
            int rest = (int)(total % most);
            perDamage = most;
            lastDamage = rest > 0 ? rest : most;
            ticks = (int)(total / most);
            if (rest > 0) ticks++;
        }
        else perDamage = lastDamage = (int)(total / ticks);
        // Comes last because the first tick may run inside this call and reads both damages.
        StartTicking(ticks);
    }

    public override void Excute()
    {
        float damage = Owner.Stat.DoDefenseModify(Owner.Stat.DoShieldModify(count == 1 ? lastDamage : perDamage));
        ActionBuffHelper.Hurt(Owner, CasterKey, CasterRarity, (int)damage, isPoison ? DamageColorType.Poison : DamageColorType.Burn);
    }

    public override void OnExit() => ClearDebuffView();

    public void CreateDebuffView() => DebuffView = CreateDebuffObject();

    public void ClearDebuffView() => FinishView(ref DebuffView);
}
