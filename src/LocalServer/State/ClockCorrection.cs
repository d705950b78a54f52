/*
 * Mends stored times after the clock was set back. The agenda calls Correct, which takes one kind
 * of document after another through Each, then the scores table, and moves clock.Seen last. A
 * moment gets one of three treatments: Past cuts it down to the present second, Rested turns it
 * into 0, and a deadline with a start of its own moves back as far as that start, so its length
 * stays. In the third case the deadline has to be moved first, because the shift is read from the
 * uncorrected start.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>
/// When the clock ran ahead and has been set right, what was written meanwhile lies in the future. Then all that has happened did so now at
/// the latest, and binds nobody any longer. Every stored moment stands here, so that nothing else has to doubt one.
/// </summary>
public sealed class ClockCorrection(Store store, ServerClock clock, Agenda agenda, Energies energies, Towers towers)
{
    /// <summary>
    /// The agenda plans this at 0, so it runs ahead of appointments with a real date, at a start
    /// and also when CatchUp sees the clock go back. PlanRounds has restarted the timed
    /// appointments by then.
    /// </summary>
    [Job("clock.correct", AtStart = true)]
    public void Correct()
    {
        if (!clock.RanAhead(clock.Seen)) return;

        Each<Account>(Correct);
        Each<Membership>(place =>
        {
            place.JoinedAt = Past(place.JoinedAt);
            place.MayJoinAt = Past(place.MayJoinAt);
        });
        Each<GuildState>(guild =>
        {
            guild.FoundedAt = Past(guild.FoundedAt);
            // Cut to now, the renaming would count as just done and its rest would begin anew; 0
            // puts it long ago.
            guild.RenamedAt = Rested(guild.RenamedAt);
            guild.BulletinAt = Past(guild.BulletinAt);
            Correct(guild.Raid);
            guild.OtherRaids.ForEach(Correct);
            foreach (string asker in guild.Applicants.Keys) guild.Applicants[asker] = Past(guild.Applicants[asker]);
            foreach (string suitor in guild.Suitors.Keys) guild.Suitors[suitor] = Past(guild.Suitors[suitor]);
            foreach (string refused in guild.Refused.Keys) guild.Refused[refused] = Past(guild.Refused[refused]);
        });
        Each<Post>(post => post.Time = Past(post.Time));
        Each<OpenRequest>(request => request.SentAt = Past(request.SentAt));
        Each<Friendship>(side =>
        {
            side.Since = Past(side.Since);
            side.LastMessage?.EpochSec = Past(side.LastMessage.EpochSec);
        });
        Each<Conversation>(talk => talk.Messages.ForEach(message => message.EpochSec = Past(message.EpochSec)));
        Each<Duel>(duel => duel.Record.TimeStampEpochSec = Past(duel.Record.TimeStampEpochSec));
        Each<DuelStanding>(standing =>
        {
            // Past ends a wait at once: with now at 1000, a rest until 1500 is over at 1000.
            standing.BusyUntil = Past(standing.BusyUntil);
            standing.RestsUntil = Past(standing.RestsUntil);
            standing.RecordsSeenAt = Past(standing.RecordsSeenAt);
        });
        Each<Lot>(lot =>
        {
            lot.ListedAt = Past(lot.ListedAt);
            lot.BidAt = Past(lot.BidAt);
            // The agenda has already replanned a timed end, so its date is taken over to keep lot
            // and job in step. Without a plan the end is cut to now.
            lot.EndsAt = agenda.DueOf(AuctionHouse.EndJob, lot.Id) ?? Past(lot.EndsAt);
        });
        Each<RaidState>(raid =>
        {
            raid.EscapedAt = Past(raid.EscapedAt);
            Correct(raid.Boss);
            raid.FormerBosses.ForEach(Correct);
        });
        Each<WorldBossLife>(boss => boss.KilledAt = Past(boss.KilledAt));
        // An expiry rightly lies ahead, so it is held to one full lifetime from now instead of to
        // now.
        Each<Session>(session => session.Expires = Math.Min(session.Expires, clock.Seconds + Sessions.Lifetime));
        // Scores are rows, not documents, so Each doesn't reach them. Those cut to the same second
        // and equal in points are then ranked by id.
        store.Database.Run("UPDATE scores SET since = ?1 WHERE since > ?1", clock.Seconds);
        // Last, because the check at the top reads it: if a step before fails, the agenda's next
        // try corrects everything again.
        clock.Seen = clock.Seconds;
    }

    void Correct(Account player)
    {
        energies.FollowClock(player);
        towers.FollowClock(player);
        player.LastLogin = Past(player.LastLogin);
        player.LastCall = Past(player.LastCall);
        player.SettledAt = Past(player.SettledAt);
        player.FirstNews = Past(player.FirstNews);
        player.PvpSwitchedAt = Rested(player.PvpSwitchedAt);
        player.LastWorldBossAttack = player.LastWorldBossAttack with { At = Rested(player.LastWorldBossAttack.At) };
        foreach (string refused in player.Refused.Keys) player.Refused[refused] = Past(player.Refused[refused]);
        // With now at 1000, a ban from 5000 to 8600 moves back by 4000 and ends at 4600, still
        // 3600 long. For a start that isn't in the future the shift is 0.
        player.BannedUntil -= player.BannedAt - Past(player.BannedAt);
        player.BannedAt = Past(player.BannedAt);
        foreach (var letter in player.Mail.Values) letter.EpochSec = Past(letter.EpochSec);
        // These stamps are in milliseconds, so Past, which compares seconds, would ruin them.
        foreach (var entry in player.WalletLogs.Values.SelectMany(log => log)) entry.TimeStamp = Math.Min(entry.TimeStamp, clock.Milliseconds);
        foreach (var entry in player.CardsCome.Concat(player.CardsGone)) entry.Time = Past(entry.Time);
        foreach (var (id, steps) in player.Achievements) player.Achievements[id] = steps with { Time = Past(steps.Time) };
        foreach (var (sku, last) in player.LastPurchases) player.LastPurchases[sku] = last with { Seconds = Past(last.Seconds) };
    }

    void Correct(GuildRaidState raid)
    {
        // Keeps the gap between PlayedUntil and the next boss, so it must come before PlayedUntil
        // is cut.
        raid.NextBossAt -= raid.PlayedUntil - Past(raid.PlayedUntil);
        raid.PlayedUntil = Past(raid.PlayedUntil);
        raid.WatchedAt = Past(raid.WatchedAt);
        Correct(raid.Boss);
    }

    // It lives as long as ever, even if it escaped while the clock was ahead.
    void Correct(FoundBoss boss)
    {
        boss.EscapesAt -= boss.FoundAt - Past(boss.FoundAt);
        boss.FoundAt = Past(boss.FoundAt);
        boss.FightEnds = Past(boss.FightEnds);
        // Found at 900 and due to escape at 2000, a boss that escaped under a clock at 5000 lives
        // again when now is 1000. Other states stay.
        if (boss.State == RaidBossState.Escaped && boss.EscapesAt > clock.Seconds) boss.State = RaidBossState.Living;
    }

    long Past(long moment) => Math.Min(moment, clock.Seconds);

    /// <summary>For what can only be done again after a rest.</summary>
    long Rested(long moment) => clock.RanAhead(moment) ? 0 : moment;

    /// <summary>
    /// The action changes the loaded objects in place; SaveAndForget then closes this kind before
    /// the next one is loaded.
    /// </summary>
    void Each<T>(Action<T> correct) where T : class
    {
        store.FindAll<T>("").ForEach(correct);
        store.SaveAndForget();
    }
}
