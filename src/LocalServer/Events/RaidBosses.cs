using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>The life of a raid boss: it is found, wounded, and falls or escapes. Each level pays once.</summary>
public sealed class RaidBosses(
    Store store, GameTables tables, ServerClock clock, Calendar calendar, Chance chance, Mishaps mishaps, Events events, Profiles profiles,
    Mail mail, Deeds deeds)
    : IRankedEvent, ITurnListener
{
    const int AmbushPercent = 8;
    const int LevelOfFiftieth = 9, LevelOfThird = 24;

    public EventType Type => EventType.Raid;
    public ChangeReason Reason => ChangeReason.RaidEvent;
    public (long Fiftieth, long Third) RivalPoints => (HpUpTo[LevelOfFiftieth - 1], HpUpTo[LevelOfThird - 1]);

    /// <summary>For each level, the health of it and all below it together.</summary>
    List<long> HpUpTo => field ??=
        [.. Enumerable.Range(1, tables.RaidBossMap.Count).Select(top => tables.RaidBossMap.allValue.Take(top).Sum(row => (long)row.Hp))];

    public long ProgressAt(long points) => HpUpTo.Count(hp => hp <= points);

    public RaidBossConfig Row(int level) => tables.RaidBossMap.findById($"{level}")!;

    public List<RaidBattlesConfig> Waves(FoundBoss boss) => tables.GetRaidBattleConfigs(Row(boss.Level).BattleId);

    /// <summary>One of the cards that the boss's wave lists.</summary>
    public string DrawCard(FoundBoss boss) => chance.Pick(Waves(boss)[^1].Rewards.Split(';'));

    /// <summary>A player's raid as it was left. One that has not begun is blank, and is only stored with its first boss.</summary>
    public RaidState Stored(string playerId, Turn turn) =>
        store.Find<RaidState>(KeyOf(turn.Id, playerId)) ?? new() { PlayerId = playerId, EventId = turn.Id };

    /// <summary>A player's raid as it stands now.</summary>
    public RaidState Of(string playerId, Turn turn)
    {
        var raid = Stored(playerId, turn);
        Expire(raid, clock.Seconds);
        return raid;
    }

    /// <summary>A living boss escapes when its time is up. A dying one falls, and its card goes by mail.</summary>
    public void Expire(RaidState raid, long now)
    {
        var boss = raid.Boss;
        if (now < boss.EscapesAt) return;
        if (boss.State == RaidBossState.Living)
        {
            boss.State = RaidBossState.Escaped;
            raid.EscapedLevel = boss.Level;
            raid.EscapedAt = boss.EscapesAt;
        }
        else if (boss.State == RaidBossState.Dying && store.Find<Account>(raid.PlayerId) is { } owner)
        {
            Fell(owner, raid);
            if (!owner.IsSimulated) mail.Send(owner, DrawCard(boss), Reason, $"mail_raid_final_hit;{boss.Level}");
        }
    }

    /// <summary>A level above one that was beaten, a level below one that escaped.</summary>
    public RaidState Raise(RaidState raid, int? level = null)
    {
        int step = raid.Boss.State == RaidBossState.Escaped ? -1 : 1;
        int next = Math.Clamp(level ?? raid.Boss.Level + step, 1, tables.RaidBossMap.Count);
        raid.SharedWith = "";
        raid.FormerBosses = [.. raid.FormerBosses.Append(raid.Boss).Where(IsUnderAttack)];
        raid.Boss = new()
        {
            Id = $"{store.Next("raid boss")}",
            Level = next,
            Hp = Row(next).Hp,
            FoundAt = clock.Seconds,
            EscapesAt = clock.Seconds + Row(next).DurationInMinute * TimeSpan.SecondsPerMinute,
        };
        string key = KeyOf(raid.EventId, raid.PlayerId);
        return store.Find<RaidState>(key) ?? store.Add(key, raid);
    }

    /// <summary>Who fights it; nobody else may until that battle is reported or broken off, or its time is up.</summary>
    public string? Fighter(FoundBoss boss, long now) => now < boss.FightEnds && IsAttackedBy(boss.FighterId, boss) ? boss.FighterId : null;

    /// <summary>For the result of any other victory: now and then a boss has been lying in wait.</summary>
    public RaidInfo? Ambush(Account player)
    {
        var turn = calendar.Event();
        if (!events.Admits(player, turn, Type) || !turn.IsRunning(clock.Seconds)) return null;
        var raid = Of(player.Id, turn);
        if (raid.Boss.State is not (RaidBossState.Clear or RaidBossState.Escaped)) return null;
        if (!mishaps.Ambush && !chance.Percent(AmbushPercent)) return null;
        mishaps.Ambush = false;
        return Info(player, turn, Raise(raid));
    }

    /// <summary>Takes no more than the boss has left, and gives what it took. Felled by another, it waits for its finder's last blow.</summary>
    public int Wound(Account attacker, Turn turn, RaidState raid, long damage) => Wound(attacker, turn, raid, raid.Boss, damage);

    /// <summary>The same for a boss whose finder may have gone on to the next; its level is lost to them.</summary>
    public int Wound(Account attacker, Turn turn, RaidState raid, FoundBoss boss, long damage)
    {
        int dealt = (int)Math.Min(damage, boss.Hp);
        if (dealt <= 0) return 0;

        boss.Hp -= dealt;
        boss.Wounds[attacker.Id] = boss.Wounds.GetValueOrDefault(attacker.Id) + dealt;
        if (boss.Hp == 0)
        {
            boss.State = RaidBossState.Dying;
            boss.KillerId = attacker.Id;
            boss.Retry = null;
            bool isLatest = boss == raid.Boss;
            if (isLatest) raid.SharedWith = "";
            if (isLatest && attacker.Id == raid.PlayerId) Fell(attacker, raid);
            else deeds.Tell(attacker, Deed.RaidBossKilled);
        }
        events.Score(attacker, turn, dealt, Stored(attacker.Id, turn).HighestLevel);
        return dealt;
    }

    /// <summary>Only a level that is beaten for the first time has a reward to be claimed.</summary>
    public void Fell(Account owner, RaidState raid)
    {
        raid.Boss.State = raid.Boss.Level > raid.HighestLevel ? RaidBossState.Killed : RaidBossState.Clear;
        raid.HighestLevel = Math.Max(raid.HighestLevel, raid.Boss.Level);
        if (calendar.FindEvent(raid.EventId) is { } turn) events.ShowProgress(owner, turn, raid.HighestLevel);
        deeds.Tell(owner, Deed.RaidBossKilled);
        deeds.Tell(owner, Deed.RaidLevelReached, raid.Boss.Level);
    }

    public RaidInfo Info(Account player, Turn turn, RaidState raid)
    {
        var ranks = events.Ranks(player, turn);
        return new()
        {
            EventId = turn.Id,
            RankRewardStat = events.Claimable(player, turn),
            Ranks = ranks,
            HighestLevelPassed = raid.HighestLevel,
            WatchedDrama = Events.VisitOf(player, turn).Watched,
            AccumulatedHp = ranks.ScoreFirst + ranks.ScoreSecond,
            Boss = View(raid),
        };
    }

    public void Close(Turn turn)
    {
        if (turn.Event?.EventType != Type) return;
        foreach (var raid in store.FindAll<RaidState>("WHERE EventId = ?1", turn.Id))
        {
            Expire(raid, long.MaxValue);
            if (raid.Boss.State != RaidBossState.Killed) continue;

            raid.Boss.State = RaidBossState.Clear;
            if (store.Find<Account>(raid.PlayerId) is { IsSimulated: false } owner)
                mail.Send(owner, Row(raid.Boss.Level).LevelReward, ChangeReason.RaidLevelReward, $"mail_raid_level;{raid.Boss.Level}");
        }
    }

    public void Clear(Turn turn)
    {
        if (turn.Event?.EventType != Type) return;
        foreach (var raid in store.PeekAll<RaidState>("WHERE EventId = ?1", turn.Id)) store.Remove<RaidState>(KeyOf(turn.Id, raid.PlayerId));
    }

    /// <summary>
    /// For an account that is being deleted. Its boss is on offer no longer, but stays until the event closes: somebody may be
    /// fighting it.
    /// </summary>
    public void Forget(string playerId)
    {
        foreach (var raid in store.FindAll<RaidState>("WHERE SharedWith > ''"))
            if (raid.PlayerId == playerId) raid.SharedWith = "";
    }

    // A paused battle may last long after others were let in.
    bool IsUnderAttack(FoundBoss boss) => boss.Fighters.Append(boss.FighterId).Any(id => IsAttackedBy(id, boss));

    bool IsAttackedBy(string playerId, FoundBoss boss) =>
        store.Peek<Account>(playerId)?.Battle is { Type: BattleType.RAID } battle && battle.Stage == boss.Id;

    static string KeyOf(string eventId, string playerId) => $"{eventId} {playerId}";

    RaidBoss View(RaidState raid)
    {
        var view = raid.Boss.View();
        view.EscapedLevel = raid.EscapedLevel;
        view.EscapedTime = raid.EscapedAt;
        view.BossShareState = raid.Boss.WasShared ? RaidBossShareState.Shared : RaidBossShareState.AllowButNotShare; // retries need it, guild or not
        view.Fighter = [.. raid.Boss.Wounds.OrderByDescending(wound => wound.Value).Select(wound =>
            new FighterInList { Name = profiles.Find(wound.Key)?.Name ?? UserBlobParser.DefaultName, Hurt = wound.Value })];
        return view;
    }
}
