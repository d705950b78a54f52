/*
 * Builds the chain of a team turn: the flight, then all the hits at once, then the boss's flinch
 * and the end of the round.
 */
namespace Pembra;

/// <summary>The team's turn: the cards fly, all their damage lands, the boss flinches.</summary>
public class PlayerAttackLinker : BaseActionLinker
{
    public const string Key = "Player";

    public override string GetKey() => Key;

    protected override void Link()
    {
        // The blows of a team turn share one target, so the first one's key stands for all.
        if (TurnBattleManager.Instance.GetEntity(targets[0].targetkey) is not { } boss)
        {
            RunNextTurn();
            return;
        }
        var landing = LinkTarget(boss, targets[0]);
        var damage = landing.LinkDef!;
        // The first blow is already in the landing; the others run beside it, so several cards hit
        // together and the flinch is added once for the lot.
        foreach (var further in targets.Skip(1)) damage.AddParallelDef(DamageComponentDef.Create(further.damage, DamageType.ATTACK_DAMAGE, 0));
        damage.AddSequenceDef(BossHitActionComponentDef.Create(0));
        damage.AddSequenceDef(RoundCompleteComponentDef.Create(0.5f));

        var attack = PlayerAttackComponentDef.Create([.. targets.Cast<GuildRaidTurnTarget>()], 0.5f);
        attack.AddSequenceDef(landing);
        attackEntity!.AddEntityComponent(attack.Link());
    }
}
