/*
 * Opens attacks on a raid boss, settles them and repeats them. The own-boss calls pass the
 * player's own id to the shared ones, so both kinds follow one path. A start marks the boss with
 * its fighter and hands out the battle's key; the end needs that key, turns the reported damage
 * into a wound and decides what it was worth. What lasts between the calls lies on the boss
 * itself: its Hp, its fighter and the Retry that an end may leave for Retry to use.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Server;

/// <summary>Attacks on a raid boss, the player's own or one that a guild mate has shared.</summary>
sealed class RaidBattles(
    GameTables tables, ServerClock clock, Events events, RaidBosses bosses, Battles battles, Energies energies, Rewards rewards, Guilds guilds,
    PushChannel push)
{
    public const string Channel = "8";

    /// <summary>
    /// FightEnds allows SecondsToLoad on top of the battle's own time. The first repeat costs what
    /// the battle did and each further one RetrySurcharge more: 10, 12, 14.
    /// </summary>
    const int SecondsToLoad = 60, RetrySurcharge = 2;
    const int GuildXpPerHelp = 5;
    /// <summary>
    /// Multiplied by the battle's Times before it goes to Battles.Damage, so that Times of 3 gives
    /// 7.5.
    /// </summary>
    const double MostFromFavourites = 2.5;

    [Method(StartTapRaidBoss_MethodName)]
    public RaidBossBeforeTap Start(Account player, string bid, int pi, bool in3Atk = false, string helperUId = "") =>
        StartShared(player, player.Id, bid, pi, in3Atk, helperUId);

    [Method(StartTapSharedRaidBoss_MethodName)]
    public RaidBossBeforeTap StartShared(Account player, string oid, string bid, int pi, bool in3Atk = false, string helperUId = "")
    {
        var turn = events.Running(player, EventType.Raid);
        var raid = bosses.Of(oid, turn);
        var boss = Living(raid, bid);
        if (oid != player.Id && raid.SharedWith != guilds.Of(player.Id)?.Id) throw new GameError(GameErrorCodes.InvalidEventBoss);
        // Whoever already holds the boss may start again; only another fighter is turned away.
        if (bosses.Fighter(boss, clock.Seconds) is { } fighter && fighter != player.Id) throw new GameError(GameErrorCodes.RaidBossOccupied);

        var waves = bosses.Waves(boss);
        // A triple attack depends on the highest level in the player's own raid, not the owner's.
        // Asked for too early it isn't refused but opened as a common one, and In3xAtk in the
        // answer tells the client which it became.
        var battle = battles.Open(player, new(BattleType.RAID, bid)
        {
            Team = pi,
            HelperId = helperUId,
            Energy = battles.TeamEnergy(player, pi),
            IsTriple = in3Atk && bosses.Of(player.Id, turn).HighestLevel >= tables.Const.EventOpenMultiAttackLevel,
            NeedsRoom = true,
            Waves = waves.Count,
            Seconds = waves.Sum(wave => wave.TimeLimit),
        });
        // The boss is marked only once the battle is open, so an Open that throws leaves it free
        // for others.
        boss.FighterId = player.Id;
        boss.Fighters.Add(player.Id);
        // A battle of 90 seconds gives an end 150 seconds from now.
        boss.FightEnds = clock.Seconds + SecondsToLoad + battle.Seconds;
        // A new battle, even a guild mate's, ends the chance to repeat the one before.
        boss.Retry = null;
        return new()
        {
            CheckData = battles.TeamCheck(player, battle),
            BattleControlView = battle.Control(),
            ClientAbilityData = Events.AlbumFavourites(player, turn),
            SecretKey = battle.Key,
            BossHp = boss.Hp,
            In3xAtk = battle.Times > 1,
        };
    }

    [Method(SecureEndTapRaidBoss_MethodName)]
    public RaidBossTap End(Account player, [Key("p1")] string bossId, [Key("p4")] string key, [Key("p2")] int damage, [Key("p5")] string helperId) =>
        EndShared(player, player.Id, bossId, key, damage, helperId);

    /// <summary>
    /// A battle that began in time counts, even when the boss has escaped meanwhile. When others have felled it or the event is over, it
    /// scores nothing, and the energy comes back.
    /// </summary>
    [Method(SecureEndTapSharedRaidBoss_MethodName)]
    public RaidBossTap EndShared(
        Account player, [Key("p0")] string ownerId, [Key("p1")] string bossId, [Key("p4")] string key, [Key("p2")] int damage,
        [Key("p5")] string helperId)
    {
        // Current rather than Running, as a turn that has ended must still be found here;
        // isTooLate deals with it below.
        var turn = events.Current(player, EventType.Raid);
        var raid = bosses.Stored(ownerId, turn);
        var open = Battles.Running(player, BattleType.RAID, key);
        // The key finds the open battle, and its stage must be the boss named, or one battle could
        // be settled against another boss.
        if (open.Stage != bossId || raid.Find(bossId) is not { } boss) throw new GameError(GameErrorCodes.InvalidEventBoss);
        // Read before Wound changes Hp; afterwards the player's own kill would look like somebody
        // else's.
        bool isTaken = boss.Hp == 0;
        long honest = battles.Damage(open, damage, open.Times * MostFromFavourites);
        // Whether it was won is judged against the Hp before the wound: 800 damage wins against
        // 500 left, 400 doesn't.
        battles.Close(player, new(BattleType.RAID, Won: !isTaken && honest >= boss.Hp) { Stage = bossId, Key = key, HelperId = helperId });

        bool isFirstHalf = events.IsFirstHalf(turn);
        int dealt = bosses.Wound(player, turn, raid, boss, honest);
        bool isKill = !isTaken && boss.Hp == 0;
        // An escaped boss is not among these cases, which is why its battle still counts.
        bool isTooLate = isTaken || !turn.IsRunning(clock.Seconds);
        if (isTooLate) energies.Add(player, open.Energy);

        bool isOwn = ownerId == player.Id;
        // Only an own boss that was hurt and still lives can be struck again. The first dealt is
        // the damage of each repeat, the second the running total; the half is kept because a
        // repeat must fall in the same one.
        if (isOwn && dealt > 0 && boss.Hp > 0) boss.Retry = new(dealt, open.Energy, dealt, isFirstHalf);
        if (!isOwn && isKill)
            push.Send(ownerId, Channel, new GuildNotification { Id = player.Id, Type = GuildNotificationType.KillRaidBoss });
        // Help earns guild experience only when it did damage; a helper without a guild gets a
        // score of 0.
        var guild = isOwn || dealt == 0 ? null : guilds.Of(player.Id);
        guild?.Xp += GuildXpPerHelp;
        var hurt = isKill ? RaidBossHurtType.ValidAndKill : RaidBossHurtType.Valid;
        return new()
        {
            Reward = isKill ? CardOf(player, boss) : null,
            Type = isTooLate ? RaidBossHurtType.Invalid : hurt,
            HurtPoint = isTooLate ? 0 : dealt,
            FirstHalf = isFirstHalf,
            NextCost = open.Energy,
            GuildScore = guild is null ? 0 : GuildXpPerHelp,
            NewState = bosses.Info(player, turn, bosses.Of(player.Id, turn)),
        };
    }

    /// <summary>The last battle's damage once more, each time for a little more energy.</summary>
    [Method(RetryTap_MethodName)]
    public RaidRetryTap Retry(Account player, string bossHashId)
    {
        var turn = events.Current(player, EventType.Raid);
        var raid = bosses.Of(player.Id, turn);
        var boss = Living(raid, bossHashId);
        if (boss is not { Retry: { } last, WasShared: false }) throw new GameError(GameErrorCodes.InvalidEventBoss, "no battle to repeat");
        // Answered before any energy is spent, so a repeat that comes after its half or after the
        // event costs nothing.
        if (!turn.IsRunning(clock.Seconds) || last.InFirstHalf != events.IsFirstHalf(turn))
            return new() { CrossPhaseFail = true, NewState = bosses.Info(player, turn, raid) };

        // Paid before the wound, so that a Spend that throws leaves the boss unhurt.
        energies.Spend(player, last.Cost);
        int dealt = bosses.Wound(player, turn, raid, last.Damage);
        // The answer shows the total, not the last stroke: after a battle of 300, a repeat that
        // also deals 300 reports 600.
        var next = last with { Cost = last.Cost + RetrySurcharge, Dealt = last.Dealt + dealt };
        if (boss.Hp > 0) boss.Retry = next;
        return new() { KillReward = CardOf(player, boss), HurtPoint = next.Dealt, NextCost = next.Cost, NewState = bosses.Info(player, turn, raid) };
    }

    /// <summary>
    /// The raid's present boss, if it can be fought; otherwise an error that tells the client why.
    /// An empty id is refused first, since it would match a boss whose id is empty too.
    /// </summary>
    static FoundBoss Living(RaidState raid, string bossId)
    {
        if (bossId == "" || raid.Boss.Id != bossId) throw new GameError(GameErrorCodes.InvalidEventBoss);
        return raid.Boss.State switch
        {
            RaidBossState.Living => raid.Boss,
            RaidBossState.Escaped => throw new GameError(GameErrorCodes.EventBossEscaped),
            RaidBossState.Dying => throw new GameError(GameErrorCodes.EventBossDying),
            _ => throw new GameError(GameErrorCodes.EventBossKilled),
        };
    }

    /// <summary>
    /// Null while the boss has Hp left, and for simulated players. It doesn't ask who felled the
    /// boss, so End must check isKill before calling it.
    /// </summary>
    UserPropertiesChange? CardOf(Account killer, FoundBoss boss) =>
        boss.Hp == 0 && !killer.IsSimulated ? rewards.Grant(killer, bosses.DrawCard(boss), bosses.Reason) : null;
}
