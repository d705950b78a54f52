namespace Pembra;

/// <summary>A carrier that is lobbed in an arc at where its target stood.</summary>
public class CurveProjectileComponent : BaseProjectileComponent
{
    public float height = 1, heightPerDistance = 0.03f;
    /// <summary>It turns along its path as the screen shows it.</summary>
    public bool turnFace = true;

    float heightAdjusted, accumLerpSpeed;

    public override void InitializeFx()
    {
        base.InitializeFx();
        heightAdjusted = height + heightPerDistance * (1 + Vector3.Distance(targetPosition, castPosition));
        accumLerpSpeed = 0;
    }

    public override void OnUpdate()
    {
        float share = MathF.Min(accumLerpSpeed, 1);
        Vector3 from = Node.Position, to = Vector3.Lerp(castPosition, targetPosition, share);
        to.Y += 4 * heightAdjusted * share * (1 - share);
        Node.Position = to;
        if (turnFace && from != to)
        {
            var back = BattleUIHelper.ConvertWorldToUIPosition(from) - BattleUIHelper.ConvertWorldToUIPosition(to);
            Node.Angles = new(180 - MathF.Atan2(back.Y, back.X) * Geometry.ToDegrees, 90, 0);
        }

        accumLerpSpeed += DeltaTime / duration;
        if (share < 1) return;

        HitTargets();
        DestoryProjectile();
    }
}
