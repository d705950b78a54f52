/*
 * Plays the boss's reaction to the team's hit with two sequences side by side, one for the red
 * overlay and one for the body, over a short shake of the background.
 */
namespace Pembra;

public class BossHitActionComponentDef : ActionComponentDef
{
    public static BossHitActionComponentDef Create(float delay) => new() { Delay = delay };

    protected override ActionGroupComponent CreateComponent() => ActionComponent.Create<BossHitActionComponent>(this);
}

/// <summary>The boss flinches and flashes red, and the ground shakes.</summary>
public class BossHitActionComponent : ActionGroupComponent
{
    protected override void Excute()
    {
        var bossEntity = (BossEntity)entity!;
        var body = bossEntity.BossImage.Node;
        var flash = bossEntity.BossRedImage.Node;
        bossEntity.BossBG.Node.ShakePosition(0.3f, new(20, 5, 0), 20);
        // The overlay is shared with the boss's own strike, which also scales it, so the size is
        // set here and not taken as left.
        flash.Scale = 1;
        bossEntity.ShowBossRedEffect(true);
        bossEntity.UseBossHitImage();
        bossEntity.Sequence().Append(flash.TweenScale(1.1f, 0.25f).Eased(Ease.OutBack)).Append(flash.TweenScale(1, 0.1f))
            .OnComplete(() => bossEntity.ShowBossRedEffect(false));
        // The body takes 0.25 + 0.15 = 0.4 s and the flash 0.35 s, so OnExit hangs on the longer
        // of the two.
        bossEntity.Sequence().Append(body.TweenScale(0.97f, 0.25f).Eased(Ease.InBack)).Append(body.TweenScale(1, 0.15f)).OnComplete(OnExit);
    }
}
