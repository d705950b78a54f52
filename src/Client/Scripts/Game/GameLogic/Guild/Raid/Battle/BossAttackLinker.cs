/*
 * Builds the chain of a boss turn: the lunge, then the damage to the team, then the end of the
 * round.
 */
namespace Pembra;

/// <summary>The boss's turn: it lunges, and the team is hurt.</summary>
public class BossAttackLinker : BaseActionLinker
{
    public const string Key = "Boss";

    public override string GetKey() => Key;

    protected override void Link()
    {
        var blow = (GuildRaidTurnTarget)targets[0];
        // With no team entity there is nothing to hang the chain on, and so no round end either;
        // the next turn is asked for directly.
        if (TurnBattleManager.Instance.GetEntity(blow.targetkey) is not { } team)
        {
            RunNextTurn();
            return;
        }
        var landing = LinkTarget(team, blow);
        // The round's end follows the damage def inside the landing, so it waits for the hit as
        // well as for the lunge.
        landing.LinkDef!.AddSequenceDef(RoundCompleteComponentDef.Create(0.5f));

        var attack = BossAttackComponentDef.Create(blow.IsCritical, 0);
        attack.AddSequenceDef(landing);
        attackEntity!.AddEntityComponent(attack.Link());
    }

    protected override ApplyTargetComponentDef LinkTarget(Entity target, BaseTurnTarget targetData)
    {
        var type = ((GuildRaidTurnTarget)targetData).IsCritical ? DamageType.ATTACK_CHIT_DAMAGE : DamageType.ATTACK_DAMAGE;
        return ApplyTargetComponentDef.Create(target, DamageComponentDef.Create(targetData.damage, type, 0), 0);
    }
}
