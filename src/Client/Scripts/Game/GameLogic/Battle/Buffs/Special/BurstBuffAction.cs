namespace Pembra;

/// <summary>The unit goes out with a bang that hurts all its enemies.</summary>
public class BurstBuffAction : BuffAction
{
    public override void OnEnter()
    {
        MusicManager.PlayBattleSFX("SFX_Exploration", manager.VFXLayer);
        NotificationCenter.MonsterDead += BurstActionHandler;
    }

    public override void OnExit() => NotificationCenter.MonsterDead -= BurstActionHandler;

    public void BurstActionHandler(string killerKey, MonsterComponent dead)
    {
        if (dead != Owner) return;
        if (dead.Node.Get<BurstAttackAction>() is not { BurstVFX: { } picture } burst)
        {
            TakeDamage(useDelay: false);
            return;
        }
        var effect = picture.Instantiate();
        Show(effect, manager.VFXLayer, dead.Spot.Position);
        if (TakeDamage(useDelay: true) is { Count: > 0 } hits) effect.Add(new DelayAttackAction { Delay = burst.delay }).StartDamage(hits);
    }

    /// <summary>With a delay the hits are only worked out; without, they are dealt and the list is empty.</summary>
    public List<DelayDamage> TakeDamage(bool useDelay)
    {
        var hits = MonsterManager.Instance.GetEnemyMonsterList(Owner.Side)
            .ConvertAll(enemy => DelayDamage.Create(Owner, enemy, (int)ValueOrShareOf(enemy.CurrentHP)));
        if (useDelay) return hits;

        foreach (var hit in hits) ActionBuffHelper.Hurt(hit.target, hit.castKey, hit.castRatity, hit.Damage);
        return [];
    }
}
