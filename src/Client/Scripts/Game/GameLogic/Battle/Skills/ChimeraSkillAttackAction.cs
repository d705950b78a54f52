/*
 * Spreads a timed skill over its targets, one per volley. ActionHandler moves the chosen targets
 * to TempTargets, and PostTargetsData then puts back the one whose index matches the volley.
 */
namespace Pembra;

/// <summary>A skill that strikes its targets one after another, each with a whole hit and a volley of its own.</summary>
public class ChimeraSkillAttackAction : MultiVFXAttackAction
{
    List<MonsterComponent> TempTargets = [];

    public override void Initialize()
    {
        cutDamageFlag = useCutSkillShake = false;
        base.Initialize();
    }

    public override void ActionHandler()
    {
        TempTargets = [.. targets];
        // Emptied first, so a dead first target leaves nobody to strike.
        targets.Clear();
        base.ActionHandler();
    }

    public override bool PostTargetsData(int index)
    {
        if (index >= TempTargets.Count)
        {
            // With two targets, volley 2 finds none left and ends the whole sequence.
            CastDelayActionDone();
            return false;
        }
        if (TempTargets[index].Dead) return false;

        targets = [TempTargets[index]];
        return true;
    }

    public override void CastDelayActionDone()
    {
        base.CastDelayActionDone();
        TempTargets.Clear();
    }

    /// <summary>
    /// Left empty so that no pieces are handed over and the projectile asks for a whole hit on
    /// arrival.
    /// </summary>
    public override void PostProjectileData(BaseProjectileComponent projectile, MonsterComponent target) { }

    public override void PostProjectileData(BaseProjectileComponent projectile, List<MonsterComponent> targets) { }
}
