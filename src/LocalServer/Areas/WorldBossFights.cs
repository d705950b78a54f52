/*
 * Shows the current world boss with its rankings, and carries a player's attack from start to end.
 * StartTap checks the turn, cool-down, level and boss, opens a battle and notes on the account
 * when it began and what the boss had left. EndTap closes that battle and uses the note to limit
 * the damage before it strikes, so it relies on an earlier StartTap. Info and the two row builders
 * turn standings into what the client lists.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Wb;

namespace Pembra.Server;

/// <param name="At">When it began; 0 after a last blow, which lifts the cool-down.</param>
/// <param name="Hp">What the boss had left then.</param>
public sealed record WorldBossAttack(long At, int Level, long Hp);

public sealed partial class Account
{
    /// <summary>
    /// StartTap replaces it whole; EndTap reads its Level and Hp, and sets only At back to 0 after
    /// a kill. The initial zeros mean that no cool-down is running.
    /// </summary>
    public WorldBossAttack LastWorldBossAttack { get; set; } = new(0, 0, 0);

    /// <summary>Each boss introduces itself once, however often its turn comes round.</summary>
    public HashSet<string> WorldBossDramas { get; set; } = [];
}

/// <summary>What a player sees of the world boss, and their attacks on it.</summary>
sealed class WorldBossFights(
    GameTables tables, ServerClock clock, Calendar calendar, WorldBosses bosses, Battles battles, Energies energies, Levels levels,
    Rankings rankings, Profiles profiles, Guilds guilds, Deeds deeds)
{
    /// <summary>
    /// The length of both lists. The player's own row, or their guild's, is looked up separately,
    /// so it is there even from place 101 on.
    /// </summary>
    const int Listed = 100;

    /// <summary>
    /// A player with no standing gets a row with rank -1 and no points, not an empty field.
    /// </summary>
    [Method(WbInfo_MethodName, IsQuiet = true)]
    public WorldBossInfo Info(Account player)
    {
        var turn = calendar.WorldBoss();
        var boss = bosses.Of(turn);
        string board = WorldBosses.PlayerBoard(turn);
        return new()
        {
            EventId = turn.Id,
            BossId = turn.WorldBoss!.BossId,
            CurBossLevel = boss.Level,
            CurBossHp = boss.Hp,
            CurBossMaxHp = WorldBosses.Row(turn, boss.Level).Hp,
            CurBossLoseTime = boss.KilledAt,
            AccumulatedHurt = boss.Hurt,
            LastBattleTime = player.LastWorldBossAttack.At,
            DramaWatched = player.WorldBossDramas.Contains(turn.WorldBoss.DramaId),
            Rank = PlayerRow(rankings.Find(board, player.Id) ?? new(player.Id, Rank: -1, 0, 0)),
            RanksList = rankings.Page(board, 0, Listed).ConvertAll(PlayerRow),
        };
    }

    /// <summary>
    /// A guild without a standing is shown with rank -1, while a player without a guild gets null
    /// for MyGuild.
    /// </summary>
    [Method(GetWbGuildRankingList_MethodName)]
    public WbGuildRankingInfo GuildRanking(Account player)
    {
        var turn = calendar.WorldBoss();
        bosses.Of(turn);
        string board = WorldBosses.GuildBoard(turn);
        return new()
        {
            Ranks = rankings.Page(board, 0, Listed).ConvertAll(GuildRow),
            MyGuild = guilds.Of(player.Id) is { } own ? GuildRow(rankings.Find(board, own.Id) ?? new(own.Id, Rank: -1, 0, 0)) : null,
        };
    }

    [Method(RecordWatchedDramaWb_MethodName)]
    public void RecordWatchedDrama(Account player, string eventId)
    {
        // The id only serves to find the turn; what is kept is its drama's id. A later turn with
        // the same drama therefore counts as watched, and repeating the call changes nothing.
        var turn = calendar.FindWorldBoss(eventId) ?? throw new GameError(GameErrorCodes.BadRequest, "no such world boss");
        player.WorldBossDramas.Add(turn.WorldBoss!.DramaId);
    }

    /// <summary>The cool-down runs from the start, so that leaving a poor battle buys no second one.</summary>
    [Method(StartTapWorldBoss_MethodName)]
    public WorldBossBeforeTap StartTap(
        Account player, [Key("l")] int level, [Key("pi")] int team, string helperUId = "", string? helperAvatarId = null)
    {
        var turn = calendar.WorldBoss();
        if (!turn.IsRunning(clock.Seconds)) throw new GameError(GameErrorCodes.WorLdBossHasBeenEnd);
        // With a cool-down of 30 minutes, an attack begun at second 1000 blocks the next until
        // 2800, when it is allowed again.
        bool isResting = clock.Seconds < player.LastWorldBossAttack.At + tables.Const.WorldBossBattleCDTime * TimeSpan.SecondsPerMinute;
        if (isResting || levels.Of(player) < tables.Const.WorldBossUserMinLevel) throw new GameError(GameErrorCodes.BannedFromWorldBoss);
        var boss = bosses.Of(turn);
        // The client names the level it saw. If the boss has since moved to another level, the
        // attack is refused before any battle is opened.
        if (boss.Hp == 0 || boss.Level != level) throw new GameError(GameErrorCodes.WorLdBossHasBeenKilled);

        var battle = battles.Open(player, new(BattleType.WorldBoss, turn.Id)
        {
            Team = team,
            HelperId = helperUId,
            HelperKind = helperAvatarId,
            Energy = tables.Const.WorldBossCostEnergy,
            Seconds = tables.Const.WorldBossBattleTime,
        });
        // Written only once the battle is open, so a failure in Open starts no cool-down. Level
        // and Hp keep the boss as it stood now, whatever others do to it before EndTap.
        player.LastWorldBossAttack = new(clock.Seconds, level, boss.Hp);
        return new()
        {
            CheckData = battles.TeamCheck(player, battle),
            BattleControlView = battle.Control(),
            SecretKey = battle.Key,
            BossHp = boss.Hp,
        };
    }

    /// <summary>A battle that ends after the prizes have gone out counts no more, and its energy comes back.</summary>
    [Method(EndTapWorldBoss_MethodName)]
    public WorldBossTap EndTap(Account player, string secretKey, long hurtPoint, string helperUId)
    {
        var battle = battles.Close(player, new(BattleType.WorldBoss, Won: false) { Key = secretKey, HelperId = helperUId });
        var turn = calendar.WorldBoss();
        // The battle's stage is the turn id that StartTap gave it, so one begun in an earlier turn
        // is caught even when the next boss is already up. This way out strikes nothing, tells no
        // deeds and leaves the cool-down running.
        if (turn.Id != battle.Stage || clock.Seconds >= WorldBosses.PaidAt(turn))
        {
            energies.Add(player, battle.Energy);
            return new() { NewRank = WorldBossTap.TooLate };
        }

        var attack = player.LastWorldBossAttack;
        // Nobody does more damage than the boss had left when they began: with 5000 left then, a
        // result of 8000 counts as 5000. The same figure goes to the strike, the deeds and the
        // answer.
        long damage = Math.Min(battles.Damage(battle, hurtPoint), attack.Hp);
        bool killed = bosses.Strike(player, turn, attack.Level, damage);
        if (killed) player.LastWorldBossAttack = attack with { At = 0 };
        deeds.Tell(player, Deed.WorldBossAttacked);
        deeds.Tell(player, Deed.WorldBossDamaged, damage);
        // Read after the strike, so that rank and remaining health include it. The rank lookup
        // expects the player to have a standing by now.
        return new()
        {
            NewRank = rankings.Find(WorldBosses.PlayerBoard(turn), player.Id)!.Rank,
            HurtPoint = damage,
            BossRestHp = bosses.Of(turn).Hp,
            NoCoolDown = killed,
        };
    }

    /// <summary>
    /// A standing whose profile isn't found still gets its row, with the values of an empty
    /// profile.
    /// </summary>
    PlayerInRankingList PlayerRow(Standing standing)
    {
        var profile = profiles.Find(standing.Id) ?? new();
        return new()
        {
            UserId = standing.Id,
            Rank = standing.Rank,
            Score = standing.Points,
            BossLevel = (int)standing.Detail, // the number of attacks
            Name = profile.Name,
            Level = profile.Level,
            Avatar2 = profile.Avatar,
        };
    }

    /// <summary>
    /// Unlike a player's row, this one needs its guild to exist. The avatar is the leader's, or
    /// null when the leader has no profile.
    /// </summary>
    GuildInRankingList GuildRow(Standing standing)
    {
        var guild = guilds.Find(standing.Id)!;
        return new()
        {
            Id = guild.Id,
            Rank = standing.Rank,
            Score = standing.Points,
            Name = guild.Name,
            Level = guilds.Level(guild),
            Avatar = profiles.Find(guild.LeaderId)?.Avatar,
        };
    }
}
