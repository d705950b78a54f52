/*
 * Runs a duel from the search for an opponent to the booking of its result for both sides.
 * Preparing and starting each check the opponent anew, and starting fixes the prize and marks the
 * defender as busy. Finishing closes the battle by its key, pays the attacker, takes coins from
 * the defender and files a record for each of them. The open battle carries the prize and the
 * opponent's id, as its stage, from start to finish. Defender state lives partly in the account
 * and partly in the standings.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra.Server;

public sealed record DuelPrize(int Coins, int Points);

/// <summary>PvP: finding an opponent, and a battle against their defence team.</summary>
sealed class Duels(
    Store store, GameTables tables, ServerClock clock, Chance chance, Profiles profiles, Standings standings, Battles battles,
    PlayerDetails details, DuelRecords records, Levels levels, Rewards rewards, Wallets wallets, PushChannel push, Deeds deeds)
{
    const int BestMatches = 6;
    const int RestSeconds = 30 * 60;
    const int CoinsPerLevel = 20, BaseCoins = 200, PointsPerRank = 20;
    const int MostLostPercent = 2; // of the defender's coins, and never more than a single prize
    const int MostCostlyDefeats = 5; // until the defender's next daily gift
    const int LongestLog = 64 * 1024;

    [Method(MakeMatch_MethodName)]
    public PvpMatch MakeMatch(Account player)
    {
        CheckAttacker(player);
        // Form is a percentage on top of the attack: 2000 with a form of 10 gives 2200.
        // Multiplying comes before the integer division, which would otherwise drop the
        // percentage.
        int strength = standings.Attack(player) * (100 + standings.Of(player.Id).Form) / 100;
        // The player and everyone now engaged are left out of the search.
        var rivals = Rivals(strength, [player.Id, .. standings.Engaged()]);
        if (rivals.Count == 0) throw new GameError(GameErrorCodes.OpponentNotAvailable);
        return new() { FriendDetailView = details.GetFriendDetail(player, chance.Pick(rivals).Id) };
    }

    [Method(PrepareDirectBattle_MethodName)]
    public TeamBattleData PrepareDirectBattle(Account player, string opponentId)
    {
        var opponent = Opponent(player, opponentId);
        int team = Standings.Defenders(opponent);
        return new() { MonsterBattleDataList = Fighters(opponent.PvpParties), BackupBattleDataList = Fighters(opponent.PvpBacks) };

        List<MonsterBattleData> Fighters(Dictionary<int, List<string>> teams) =>
            Standings.Cards(opponent, teams, team).ConvertAll(card => profiles.Fighter(opponent, card));
    }

    [Method(StartDirectBattle_MethodName)]
    public PvpBattleStart StartDirectBattle(Account player, string opponentId, bool in3x = false)
    {
        // Checked again here, as the opponent's state may have changed since the match was made or
        // prepared.
        var opponent = Opponent(player, opponentId);
        var battle = battles.Open(player, new(BattleType.PVP, opponentId)
        {
            Team = Standings.AttackTeam,
            Energy = tables.Const.PvpEnergyCost,
            IsTriple = in3x,
            Seconds = tables.Const.PVPBattleTime,
        });
        // Fixed at the start, so a change of level or team during the battle doesn't alter what it
        // pays.
        battle.Prize = PrizeFor(player, opponent);
        // Ends by itself after the battle time, so a duel that is never finished doesn't block the
        // defender for good.
        standings.Of(opponentId).BusyUntil = clock.Seconds + battle.Seconds;
        return new()
        {
            BattleControlView = battle.Control(),
            RandomBuff = chance.Range(0, Standings.MostExtraLevels + 1),
            Key = battle.Key,
        };
    }

    /// <summary>The defender will read declaration and log, so only what a client could have written is kept of them.</summary>
    [Method(FinishDirectBattle_MethodName)]
    public PvpBattleFinish FinishDirectBattle(
        Account player, string key, BattleResultType battleResult, string declaration = "", string log = "")
    {
        // Must come before the comparison below, which would take an undefined value under Win for
        // a victory.
        if (!Enum.IsDefined(battleResult)) throw new GameError(GameErrorCodes.BadRequest, "no battle ends like this");
        bool won = battleResult <= BattleResultType.Win;
        var battle = battles.Close(player, new(BattleType.PVP, won) { Key = key });
        // The account may have gone since the start. Then the battle still closes and counts for
        // the attacker, but pays nothing and leaves no records.
        var opponent = store.Find<Account>(battle.Stage);

        var prize = won && opponent != null ? battle.Prize : new(0, 0);
        // The multiplier applies to the attacker's gain only; the defender's loss is reckoned from
        // the single prize.
        var change = rewards.Grant(player, $"coin[{prize.Coins}];pvpPt[{prize.Points}]", ChangeReason.PvpDirectBattle, battle.Times);
        standings.CountAttack(player, won);
        deeds.Tell(player, Deed.DuelFought);
        if (won) deeds.Tell(player, Deed.DuelWon);

        if (opponent != null)
        {
            // Both records share one battle id, which works because each is filed under its
            // owner's id as well.
            var report = new Report($"{store.Next("duel")}", PVPManager.IsFitDeclaration(declaration) ? declaration : "", Cleaned(log));
            Record(player, opponent, won ? BattleRecordType.AttackWin : BattleRecordType.AttackLose, prize.Coins * battle.Times, report);
            // Has to run before the defender's record is written, which needs the coins really
            // lost.
            int lost = Defend(opponent, player, won, prize.Coins);
            Record(opponent, player, won ? BattleRecordType.DefendLose : BattleRecordType.DefendWin, -lost, report);
        }
        return new() { PropertiesChange = change, PvpSummary = standings.Summary(profiles.Find(player.Id)!, player) };
    }

    [Method(Methods.User.EnablePvp_MethodName)]
    public void EnablePvp(Account player, bool enable)
    {
        // Asking for the present state changes nothing, so it doesn't start the waiting time
        // again.
        if (enable == player.IsPvpOn) return;
        if (clock.Seconds < player.PvpSwitchedAt + tables.Const.PvpOnOffCooldownMin * 60L)
            throw new GameError(enable ? GameErrorCodes.PvPSwitchOnCoodown : GameErrorCodes.PvPSwitchOffCoodown);

        player.IsPvpOn = enable;
        player.PvpSwitchedAt = clock.Seconds;
    }

    /// <summary>Those with duels open whose defence is nearest to this strength.</summary>
    public List<Profile> Rivals(int strength, IEnumerable<string> besides, string among = "Defence > 0") =>
    [
        .. profiles.Around(nameof(Profile.Defence), strength, BestMatches, besides, among)
            .OrderBy(rival => Math.Abs(rival.Defence - strength)).Take(BestMatches),
    ];

    /// <summary>
    /// Reading and writing the log again keeps only what the reader understands. One that is too
    /// long or unreadable becomes empty, and the duel counts all the same.
    /// </summary>
    static string Cleaned(string log) => log.Length < LongestLog && PVPStatsData.Read(log) is { } read ? Json.Write(read) : "";

    void CheckAttacker(Account player)
    {
        if (!player.IsPvpOn) throw new GameError(GameErrorCodes.SelfPvpTurnedOff);
        // The team itself isn't used; the call is made for its checks.
        Battles.Team(player, BattleType.PVP, Standings.AttackTeam);
    }

    /// <summary>Refuses the call unless this player may challenge that one now.</summary>
    Account Opponent(Account player, string opponentId)
    {
        CheckAttacker(player);
        if (opponentId == player.Id || profiles.Find(opponentId) is not { } opponent) throw new GameError(GameErrorCodes.OpponentNotFound);
        return standings.StateOf(opponent) switch
        {
            ChallengeState.Ready => store.Peek<Account>(opponentId)!,
            ChallengeState.OpponentTeamLimit => throw new GameError(GameErrorCodes.OpponentTeamLimit),
            ChallengeState.OpponentInBattleLimit => throw new GameError(GameErrorCodes.OpponentInBattleLimit),
            ChallengeState.OpponentInRestLimit => throw new GameError(GameErrorCodes.OpponentInRestLimit),
            _ => throw new GameError(GameErrorCodes.OpponentPvpTurnedOff),
        };
    }

    /// <summary>
    /// Against a level 30 opponent the coins are 200 + 20 * 30 = 800, and a rank of value 3 gives
    /// 60 points.
    /// </summary>
    DuelPrize PrizeFor(Account player, Account opponent) => new(
        BaseCoins + CoinsPerLevel * levels.Of(opponent),
        PointsPerRank * (int)Standings.Rank(standings.Attack(player), standings.Defence(opponent)));

    /// <summary>Books the duel for the defender, and gives the coins that it cost them.</summary>
    int Defend(Account defender, Account attacker, bool beaten, int prize)
    {
        // With a prize of 800, a defender holding 30000 coins loses 600, and one holding 50000
        // loses 800 instead of 1000. The long keeps the product from overflowing. A failed attack
        // comes with a prize of 0 and so costs nothing.
        int lost = (int)Math.Min(prize, defender.Wallet.GetValueOrDefault(Currency.Coin) * (long)MostLostPercent / 100);
        if (defender.CostlyDefeats >= MostCostlyDefeats) lost = 0;
        // Only defeats that took coins count towards the limit; a purse under 50 coins rounds down
        // to a loss of 0.
        if (lost > 0) defender.CostlyDefeats++;
        wallets.Seize(defender, Currency.Coin, lost, ChangeReason.PvpDirectBattle);

        var standing = standings.Of(defender.Id);
        standing.Defences++;
        // Frees the defender at once instead of when the battle time would have run out.
        standing.BusyUntil = 0;
        standing.HasNewRecord = true;
        if (!beaten) standing.DefencesWon++;
        else if (!attacker.IsSimulated) standing.RestsUntil = clock.Seconds + RestSeconds; // no simulated player keeps a real one waiting
        push.Send(defender.Id, GuildManager.pvpChannel, new PvpMessage { AttackerWin = beaten, LostCoin = lost });
        return lost;
    }

    /// <summary>
    /// Coins are signed from the owner's view. A negative amount is what marks a record as bad news
    /// when old ones are cleared out, so the defender's loss must be passed as a minus.
    /// </summary>
    void Record(Account owner, Account opponent, BattleRecordType type, int coins, Report report) => records.Keep(owner, new()
    {
        BattleId = report.BattleId,
        OpponentId = opponent.Id,
        OpponentLevel = levels.Of(opponent),
        Type = type,
        Coin = coins,
        Declaration = report.Declaration,
        TimeStampEpochSec = clock.Seconds,
    }, report.Log);

    sealed record Report(string BattleId, string Declaration, string Log);
}
