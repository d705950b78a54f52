/*
 * Leads a raid boss through its states outside battle. A search raises one when the last is Clear
 * or Escaped, FinalHit fells one that is Dying, and claiming the level reward turns a Killed one
 * to Clear, which opens the next search. Each step checks the state it needs, so the calls work
 * only in this order. Rank rewards go through Events, apart from the boss's state.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Server;

/// <summary>The raid outside its battles: the search for a boss, the last blow, and the rewards.</summary>
sealed class Raids(GameTables tables, Calendar calendar, Chance chance, Events events, RaidBosses bosses, Energies energies, Rewards rewards)
{
    const int SearchCost = 1, FindPercent = 70;

    /// <summary>Never refused, for the game asks at its start whatever the player's level.</summary>
    [Method(RaidInfo_MethodName, IsQuiet = true)]
    public RaidInfo Info(Account player)
    {
        // Straight from the calendar, without the checks of Events that could refuse the player.
        var turn = calendar.Event();
        return bosses.Info(player, turn, bosses.Of(player.Id, turn));
    }

    /// <summary>A boss that is not done with is the answer, at no cost. After a beaten one the next is certain, whatever the call says.</summary>
    [Method(LookForRaidBoss_MethodName)]
    public RaidSearching LookForBoss(Account player)
    {
        var turn = events.Running(player, EventType.Raid);
        var raid = bosses.Of(player.Id, turn);
        // A Killed boss whose level reward is unclaimed also counts as not done with, and holds up
        // the search.
        if (raid.Boss.State is RaidBossState.Clear or RaidBossState.Escaped)
        {
            // Paid before the draw, so a search that finds nothing costs energy as well.
            energies.Spend(player, SearchCost);
            // Only an escaped boss leaves the next to chance: 70 of 100 searches find one, the
            // others give experience alone. After Clear nothing is drawn.
            if (raid.Boss.State == RaidBossState.Escaped && !chance.Percent(FindPercent))
                return new() { PropertiesChange = rewards.Grant(player, $"xp[{tables.Const.RaidSearchGainXP}]", bosses.Reason) };
            bosses.Raise(raid);
        }
        return new() { RaidInfo = bosses.Info(player, turn, raid) };
    }

    [Method(FinalHit_MethodName)]
    public RaidBossFinalHit FinalHit(Account player)
    {
        var turn = events.Current(player, EventType.Raid);
        var raid = bosses.Stored(player.Id, turn);
        // Dying is the only state that allows the blow, and the card is granted here instead of at
        // the end of a battle.
        if (raid.Boss.State != RaidBossState.Dying) throw new GameError(GameErrorCodes.InvalidEventBoss, "no boss waits for its last blow");

        bosses.Fell(player, raid);
        return new() { Reward = rewards.Grant(player, bosses.DrawCard(raid.Boss), bosses.Reason), NewState = bosses.Info(player, turn, raid) };
    }

    [Method(ClaimRaidLevelReward_MethodName)]
    public UserPropertiesChange ClaimLevelReward(Account player)
    {
        var boss = bosses.Of(player.Id, events.Current(player, EventType.Raid)).Boss;
        if (boss.State != RaidBossState.Killed) throw new GameError(GameErrorCodes.InvalidEvent, "no level reward waits");

        // The state changes before the grant, so a second claim is refused. The level stays on the
        // boss and still finds the reward's row.
        boss.State = RaidBossState.Clear;
        return rewards.Grant(player, bosses.Row(boss.Level).LevelReward, ChangeReason.RaidLevelReward);
    }

    [Method(ClaimRaidFirstHalfRankReward_MethodName)]
    public EventRankRewardStat ClaimFirstHalf(Account player) => events.Claim(player, bosses, EventRankingName.Half1);

    [Method(ClaimRaidSecondHalfRankReward_MethodName)]
    public EventRankRewardStat ClaimSecondHalf(Account player) => events.Claim(player, bosses, EventRankingName.Half2);

    [Method(ClaimRaidTotalRankReward_MethodName)]
    public EventRankRewardStat ClaimTotal(Account player) => events.Claim(player, bosses, EventRankingName.All);
}
