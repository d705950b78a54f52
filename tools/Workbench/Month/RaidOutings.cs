/*
 * Makes one attack on a raid boss or on the guild's, and returns false when no event is on, no
 * boss can be fought or the energy is lacking. Raid first settles the previous boss, then looks
 * for one, fights it on the bench and sends the damage to the server. GuildRaid leaves the
 * fighting to the server. Both use Ring to pay, to pass the time and to write the battle into the
 * diary.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Bench;

/// <summary>Raid and guild raid, an attack at a time. Each answers whether there was one to make.</summary>
sealed class RaidOutings(Keeper keeper, Ring ring)
{
    /// <summary>
    /// At double speed and with the banner, 10 + 30 / 2 = 25 seconds pass.
    /// </summary>
    const int GuildRaidSeconds = 30;

    static int Cost => GameConfig.Tables.Const.EventTeamMaxEnergy;

    /// <summary>A boss that outlasts the first attack is shared with the guild.</summary>
    public bool Raid()
    {
        if (keeper.Event(EventType.Raid) is not { } turn) return false;

        var boss = keeper.Call<RaidInfo>(RaidInfo_MethodName).Boss!;
        // The final hit returns the boss's new state, which the next line needs to see whether a
        // reward is due.
        if (boss.BossState == RaidBossState.Dying) boss = keeper.Call<RaidBossFinalHit>(FinalHit_MethodName).NewState!.Boss!;
        if (boss.BossState == RaidBossState.Killed) keeper.Call(ClaimRaidLevelReward_MethodName);
        // Room is checked first, so that no tonic is drunk for nothing.
        if (keeper.Room <= 0 || !ring.Afford(Cost + 1)) return false;
        // A search without a find still answers true, so the sitting doesn't count it as idle.
        if (keeper.Call<RaidSearching>(LookForRaidBoss_MethodName).RaidInfo?.Boss is not { } found) return true;

        string kind = turn.Event!.BossId;
        var party = ring.Muster(kind);
        var start = keeper.Call<RaidBossBeforeTap>(StartTapRaidBoss_MethodName,
            new() { ["bid"] = found.HashId, ["pi"] = 0, ["helperUId"] = party.HelperId });
        // The bench boss starts with its level's full HP, whatever the found one has left.
        int level = found.CurrentLevel, fullHp = GameConfig.GetRaidBossConfig($"{level}")!.Hp;
        var outcome = ring.Fight(Pastime.Raid,
            seed => ScoreTrials.Raid(ring.Play, level, kind, fullHp, party.Team, seed), $"raid {level}", days: 1);
        var tap = keeper.Call<RaidBossTap>(SecureEndTapRaidBoss_MethodName,
            new() { ["p1"] = found.HashId, ["p4"] = start.SecretKey, ["p2"] = outcome.Score, ["p5"] = party.HelperId });
        if (tap.NewState!.Boss!.BossState == RaidBossState.Killed) keeper.Call(ClaimRaidLevelReward_MethodName);
        else keeper.Try(ShareRaidBoss2Guild_MethodName);
        return true;
    }

    public bool GuildRaid()
    {
        if (keeper.Event(EventType.GuildRaid) is null) return false;
        var boss = keeper.Call<GuildRaidInfo>(GuildRaidInfo_MethodName).Boss;
        if (boss is not { BossState: RaidBossState.Living, CurrentLevel: > 0 }) return false;
        if (!ring.Afford(keeper.Call<Rpc.GuildRaidTeam>(GetGuildRaidTeam_MethodName).TeamCost)) return false;

        keeper.Call(TapGuildRaidBoss_MethodName, new() { ["bossLevel"] = boss.CurrentLevel });
        ring.Spend(Pastime.GuildRaid, GuildRaidSeconds);
        return true;
    }
}
