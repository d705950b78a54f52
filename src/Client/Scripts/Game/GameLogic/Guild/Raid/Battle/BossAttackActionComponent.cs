/*
 * Plays the boss's strike as one action: the red overlay swells while the picture draws in, then
 * Lunge runs, either straight away or as the callback of the splash when the blow is critical.
 * Lunge shakes and enlarges both pictures, and the end of the body's last tween calls OnExit. The
 * def carries the critical flag and the delay from the linker to the component.
 */
namespace Pembra;

public class BossAttackComponentDef : ActionComponentDef
{
    public bool IsChit { get; init; }

    public static BossAttackComponentDef Create(bool isChit, float delay) => new() { IsChit = isChit, Delay = delay };

    protected override ActionGroupComponent CreateComponent() => ActionComponent.Create<BossAttackActionComponent>(this);
}

/// <summary>The boss draws back, has its splash if the blow is critical, and lunges at the screen.</summary>
public class BossAttackActionComponent : ActionGroupComponent
{
    static readonly Vector3 Thrash = new(40, 10, 0);

    BossEntity bossEntity = null!;

    SceneObject Body => bossEntity.BossImage.Node;
    SceneObject Ghost => bossEntity.BossRedImage.Node;

    protected override void Excute()
    {
        bossEntity = (BossEntity)entity!;
        bossEntity.ShowBossRedEffect(true);
        bossEntity.UseBossImage();
        Ghost.TweenScale(1.2f, 0.3f).Eased(Ease.InBack);
        // The body's tween carries the continuation. A critical blow with no boss data takes the
        // plain lunge, so the chain still reaches OnExit.
        Body.TweenScale(0.97f, 0.3f).From(1).OnComplete(() =>
        {
            if (((BossAttackComponentDef)m_def).IsChit && bossEntity.bossData is { } boss)
                GuildRaidSplashActionUI.CreateAction(boss, Lunge).UseGuildBossSplashAsset();
            else Lunge();
        });
    }

    void Lunge()
    {
        // The splash lives on the tips layer and not under the boss, so its callback can come when
        // the boss is already gone.
        if (!bossEntity.IsAlive()) return;
        Body.ShakePosition(0.3f, Thrash, 20, randomness: 0);
        Ghost.ShakePosition(0.15f, Thrash, 20, randomness: 0);
        bossEntity.Sequence().Append(Ghost.TweenScale(1.35f, 0.3f)).Append(Ghost.TweenScale(1, 0.01f)).OnComplete(() =>
        {
            bossEntity.BossRedImage.Color = Color.White;
            bossEntity.ShowBossRedEffect(false);
        });
        Body.TweenScale(1.25f, 0.3f).OnComplete(() =>
        {
            ((GuildRaidBattle)TurnBattleManager.Instance.Battle).ShowBossHitEffect();
            MusicManager.PlayUISound("SE_Guild_Player_Hit");
            Body.TweenScale(1, 0.15f).OnComplete(OnExit);
        });
    }
}
