/*
 * Adds an aiming phase to a skill: at aimedFrame of the clip AimedHandler puts a marker on each
 * target, and the shot follows at the attack frame set up by the base class. The markers in
 * aimedList belong to this action and go when the main projectile arrives, the cast completes or
 * the action is disabled, whichever comes first.
 */
namespace Pembra;

/// <summary>A skill that marks its targets before it shoots.</summary>
public class AimedHunterAttackAction : SkillAttackAction
{
    static readonly Vector3 MarkerOffset = new(0, 0.5f, -1);

    public int aimedFrame = 1;
    public Template? aimedVFX;

    readonly List<SceneObject> aimedList = [];

    public override void Initialize()
    {
        needUpdateLogic = true;
        base.Initialize();
        // Without a skill the base has registered no attack either.
        if (Skill != null) monsterAnim.AddEventListener(skillActionState, aimedFrame, AimedHandler);
    }

    protected override void Disabled() => ClearMarkers();

    public override void Attack() => CastSkillAction();

    public void AimedHandler()
    {
        ClearMarkers();
        ShowPreVFX(preAttackVFX, isMain: true);
        foreach (var target in targets)
        {
            if (aimedVFX?.Instantiate(Node) is not { } marker) return;

            marker.Position = target.GetAttachPoint(AttachmentPoint.Attach_Center) + MarkerOffset;
            aimedList.Add(marker);
        }
    }

    public override void FinishAttackProjectile()
    {
        base.FinishAttackProjectile();
        ClearMarkers();
    }

    // A cast that was broken off has no projectile that would take the markers away.
    public override void CastComplete()
    {
        ClearMarkers();
        base.CastComplete();
    }

    void ClearMarkers()
    {
        // Emptying the list makes repeated calls harmless, as several endings can follow one cast.
        aimedList.ForEach(static marker => marker.Destroy());
        aimedList.Clear();
    }
}
