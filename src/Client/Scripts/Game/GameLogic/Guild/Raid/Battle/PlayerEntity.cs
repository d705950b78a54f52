/*
 * Drives the team's side of the show. DoCardStartMove starts a chain in which each step starts the
 * next by a timer or a tween's end: StepForward, Gather, TurnEdgeOn, a splash for each critical
 * card, Fly and Strike. The steps share currentAttackers and currentCallback, so one attack must
 * end before another begins. EndAttack hands control back to the action that waits for it.
 */
namespace Pembra;

/// <summary>The raid team. Its cards step forward, gather themselves, shrink to darts and are thrown at the boss.</summary>
public class PlayerEntity : Entity
{
    const float ResultHeight = 220, PartyDelay = 0.6f;

    public GuildRaidPlayerCardView cardsView = null!;
    public TeamParade Party = null!;

    List<GuildBattleItemRender> currentAttackers = [];
    /// <summary>
    /// The critical strikers whose splash is still to come; refilled in TurnEdgeOn for each attack.
    /// </summary>
    Queue<MonsterModel> ChitMonsters = [];
    Action? currentCallback;

    public override void Damage(int damage, DamageType type)
    {
        base.Damage(damage, type);
        // The type is the only sign of a critical blow here; BossAttackLinker chooses it from the
        // blow.
        GuildRaidPlayerCardView.ShowNumber(damage, type == DamageType.ATTACK_CHIT_DAMAGE, cardsView.EffectView, new(0, -130, 0));
        cardsView.Node.ShakePosition(0.3f, new(10, 14, 0));
    }

    public void InitCardData(List<MonsterModel> monsters) => cardsView.CreatePlayerCards(monsters);

    /// <summary>The cards and their bar make room for the result.</summary>
    public void StepUp()
    {
        cardsView.MoveToMiddle(ResultHeight);
        HPView.Node.TweenAnchoredY(ResultHeight, 0.5f).Relative().Eased(Ease.OutBack);
    }

    /// <summary>The first of the team come out of their cards and take the fallen boss's place.</summary>
    public void Celebrate(List<MonsterModel> team)
    {
        Party.Team = team;
        CallAfter(PartyDelay, () => Party.Node.SetActive(true));
    }

    /// <summary>Calls back when the cards have struck; at once if none of them is in the row.</summary>
    public void DoCardStartMove(List<GuildRaidTurnTarget> targetData, Action callback)
    {
        // Kept in a field because the end is reached several timed steps later, in EndAttack.
        currentCallback = callback;
        currentAttackers = cardsView.GetCurrentAttackers(targetData);
        // Blows whose cards are not in the row make no copies, and with none at all the flight
        // would never reach Strike, so the attack ends here.
        if (currentAttackers is []) EndAttack();
        else CallAfter(0.2f, StepForward);
    }

    void StepForward()
    {
        cardsView.TeamMask.SetActive(true);
        // The moves all last 0.2 s, and only the first card carries Arrived, so Gather runs once
        // and not once per card. Three attackers stand at -130, 0 and 130.
        foreach (var (place, card) in currentAttackers.Index())
            card.MoveToTarget(GuildRaidPlayerCardView.EffectTarget(place, currentAttackers.Count), place == 0 ? Arrived : null);
        cardsView.DoListMove();
        MusicManager.PlayUISound("SE_Battle_UI_Ball_Appear");

        void Arrived() => CallAfter(0.1f, Gather);
    }

    void Gather()
    {
        foreach (var card in currentAttackers) card.ShowPreAttackEffect();
        CallAfter(0.85f, TurnEdgeOn);
    }

    void TurnEdgeOn()
    {
        var turning = this.Sequence();
        foreach (var card in currentAttackers)
        {
            // Inserted at 0, the tweens run together, so the sequence takes 0.25 s however many
            // cards there are.
            turning.Insert(0, card.Node.TweenScaleX(0.2f, 0.25f).Eased(Ease.OutBack));
            card.Particles?.StartScaleAnimation(new(0.4f, 1, 1), 0.25f);
            card.Particles?.StopParticle();
        }
        ChitMonsters = new(currentAttackers.Where(card => card.DamageData.IsCritical).Select(card => card.MonsterData));
        turning.OnComplete(PlayNextSplash);
    }

    void PlayNextSplash()
    {
        // A splash calls back from the tips layer, and the team may be gone by then.
        if (!this.IsAlive()) return;
        // Each splash gets this method as its callback, so they play one after another in the
        // order of the blows. Two criticals make three calls, and the third finds the queue empty
        // and lets the cards fly.
        if (ChitMonsters.TryDequeue(out var monster)) GuildRaidSplashActionUI.CreateAction(monster, PlayNextSplash);
        else Fly();
    }

    void Fly()
    {
        CallAfter(0.15f, () => MusicManager.PlayUISound("SE_Guild_Card_Fly"));
        foreach (var (place, card) in currentAttackers.Index())
        {
            // Each card first flattens for 0.1 s and then leans: three cards lean by -10, 0 and 10
            // degrees.
            float tilt = GuildRaidPlayerCardView.AngleTarget(place, currentAttackers.Count);
            card.ShowFlyEffect(cardsView.VFXView);
            card.Node.TweenScaleY(0.15f, 0.1f).OnComplete(() => card.MoveToAngle(tilt));
            card.Particles?.StartScaleAnimation(new(0.3f, 0.3f, 1), 0.1f);
        }
        // The copies are children of EffectView, so moving it carries them all in one tween, and
        // Strike runs once.
        cardsView.EffectView.TweenLocalY(350, 0.5f).Eased(Ease.InBack).OnComplete(Strike);
    }

    void Strike()
    {
        // ShowDamage destroys each copy, so the list is emptied before anything else can use it.
        foreach (var card in currentAttackers) card.ShowDamage();
        MusicManager.PlayUISound("SE_Guild_Boss_Hit");
        currentAttackers.Clear();
        cardsView.EffectView.Scale = 1;
        // The view goes back to its origin for the next attack; the team's own damage numbers are
        // placed in it too.
        cardsView.EffectView.LocalPosition = default;
        cardsView.TeamMask.SetActive(false);
        EndAttack();
    }

    void EndAttack()
    {
        // The field is cleared before the call, so an attack begun from within the callback keeps
        // its own.
        var callback = currentCallback;
        currentCallback = null;
        callback?.Invoke();
    }
}
