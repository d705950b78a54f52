/*
 * Answers for the tower apart from its battles and dramas: the player's standing, trades for event
 * points and claims of rank rewards. The two queries take the event straight from the calendar,
 * whereas Trade goes through Events, which may refuse. Trade checks chapter, limit and room in
 * turn, and only then pays, counts and grants. The three claims differ only in the ranking they
 * name.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Server;

/// <summary>The tower outside its episodes: how the player stands, their trades, and their rank rewards.</summary>
sealed class TowerVisits(GameTables tables, Calendar calendar, Events events, Towers towers, Wallets wallets, Rewards rewards)
{
    /// <summary>Like <see cref="RankInfo"/> never refused, for the game asks at its start whatever the player's level.</summary>
    [Method(TowerBaseInfo_MethodName)]
    public TowerBaseInfo BaseInfo(Account player)
    {
        var turn = calendar.Event();
        var climb = Towers.ClimbOf(player, turn);
        return new()
        {
            EventId = turn.Id,
            HighestEpisodePassed = towers.Highest(climb),
            WatchedDrama = Events.VisitOf(player, turn).Watched,
            Episodes = climb.Stars,
            EpisodesOffset = towers.FirstEpisode,
        };
    }

    [Method(TowerRankInfo_MethodName, IsQuiet = true)]
    public TowerRank RankInfo(Account player) => towers.Rank(player, calendar.Event());

    /// <summary>Also in the event's last hours, for points that the last battles brought. The answer holds balances.</summary>
    [Method(EventTrade_MethodName)]
    public UserPropertiesChange Trade(Account player, string tradeId, bool isTen = false)
    {
        var climb = Towers.Enter(player, events.Current(player, EventType.Tower));
        var trade = tables.TowerTradeMap.findById(tradeId) ?? throw new GameError(GameErrorCodes.BadRequest, "no such trade");
        int made = climb.Trades.GetValueOrDefault(tradeId);
        // The whole chapter must lie at or below the highest episode passed. If it holds episodes
        // 11 to 15 and the player has reached 14, the trade is refused.
        if (tables.TowerChapterToEpisode.Members(trade.FinishChapter).Any(episode => episode > towers.Highest(climb)))
            throw Battles.OutOfOrder("the trade's chapter is not finished");
        // The limit is tested against what was made before and the size of this purchase, so a ten
        // can be refused where a single one still fits.
        if (!trade.Allows(made, isTen)) throw new GameError(GameErrorCodes.CanNotBuyAgain);
        int count = TowerTradeConfig.Count(isTen);
        string goods = $"monster_{trade.MonsterId}[{count}]";
        // Room for the whole count is required before the payment, so a full bag costs no points.
        Bags.RequireRoomFor(player, goods);

        // The price depends on the number made so far, so it has to be worked out before the count
        // is raised.
        wallets.Pay(player, Currency.EventSummonPoints, trade.PriceOf(made, isTen), ChangeReason.TowerTrade);
        climb.Trades[tradeId] = made + count;
        var change = rewards.Grant(player, goods, ChangeReason.TowerTrade);
        // Replaces the wallet part of the grant's result, so the client gets totals that already
        // include the payment.
        change.WalletChange = Wallets.Balances(player);
        return change;
    }

    [Method(ClaimTowerFirstHalfRankReward_MethodName)]
    public EventRankRewardStat ClaimFirstHalf(Account player) => events.Claim(player, towers, EventRankingName.Half1);

    [Method(ClaimTowerSecondHalfRankReward_MethodName)]
    public EventRankRewardStat ClaimSecondHalf(Account player) => events.Claim(player, towers, EventRankingName.Half2);

    [Method(ClaimTowerTotalRankReward_MethodName)]
    public EventRankRewardStat ClaimTotal(Account player) => events.Claim(player, towers, EventRankingName.All);
}
