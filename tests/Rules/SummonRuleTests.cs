/*
 * Checks drawing and trading on the test server: the odds, the guarantee, the free draw, and the
 * prices and limits of trades. The first two tests ask Draws directly, which allows many draws
 * without paying; the others send calls as a player would. Time matters throughout: the
 * constructor puts the player where it is noon, and tests move now or the player's offset to cross
 * midnight. Refused stands for a call that must fail, Call for one whose answer is looked at.
 */
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.GameErrorCodes;
using static Pembra.Rpc.Methods.Gacha;

namespace Pembra.Tests;

/// <summary>The odds are the published ones, and nobody summons or trades for less than the price.</summary>
public sealed class SummonRuleTests : ServerTest
{
    const string Free = "{'gachaId':'3','multi':1,'free':true}";

    GameTables Tables => server.Get<GameTables>();

    public SummonRuleTests() => server.Console.Edit(player => player.UtcOffsetMinutes = 8 * 60); // it is noon there

    [Theory]
    [InlineData("3")]
    [InlineData("2")]
    public void The_draws_agree_with_the_published_rates(string summonId)
    {
        const int count = 100_000;
        var summon = Tables.GachaMap.findById(summonId)!;
        // Guaranteed cards don't follow the rates, so they are left out, and expectations below
        // are reckoned from the cards that remain, not from count.
        var drawn = server.Get<Draws>().Draw(new Account(), summon, count)
            .Where(card => !card.IsGuaranteed).Select(card => card.Kind).ToList();
        var groups = Tables.GachaProbabilityMap.Where(row => row.GachaId == summonId).ConvertAll(row => row.SubGroupId);
        var listed = Tables.GachaContentsMap.Where(row => groups.Contains(row.SubGroupId))
            .ToLookup(row => Rarity(row.MonsterId), row => row.MonsterId);
        var times = drawn.CountBy(kind => kind).ToDictionary();

        // A rarity with monsters but no rate, or with a rate but no monsters, fails here.
        Assert.Equal(listed.Select(tier => tier.Key).Order(), summon.MonsterSummonRates.Keys.Order());
        foreach (var (rarity, text) in summon.MonsterSummonRates)
        {
            double expected = drawn.Count * double.Parse(text.TrimEnd('%')) / 100;
            AssertNear(expected, drawn.Count(kind => Rarity(kind) == rarity));
            // Monsters of one rarity share its rate evenly: at 10% and 20 monsters, each is due
            // 0.5% of the draws. One that never came up has no entry in times, and the lookup
            // throws.
            foreach (string kind in listed[rarity]) AssertNear(expected / listed[rarity].Count(), times[kind]);
        }

        int Rarity(string kind) => Tables.MonsterMap.findById(kind)!.Rarity;
        // Four times the root is at least four standard deviations of such a count, so chance
        // alone hardly ever fails it: 2500 expected allows 200 either way.
        static void AssertNear(double expected, int seen) => Assert.Equal(expected, seen, tolerance: 4 * Math.Sqrt(expected));
    }

    [Fact]
    public void The_guarantee_never_comes_late_even_when_its_monsters_change()
    {
        var player = new Account();
        var since = 0;
        // Seven hours a round make 300 rounds last 87.5 days, so the calendar moves on while the
        // player's count has to carry over.
        for (int round = 0; round < 300; round++, now += TimeSpan.FromHours(7))
        {
            var guarantee = server.Get<Calendar>().Guarantee("3")!;
            foreach (var (kind, isGuaranteed) in server.Get<Draws>().Draw(player, Tables.GachaMap.findById("3")!, 1 + round % 10))
            {
                // The count goes up before the test, so with a step of 10 the 10th and 20th cards
                // are guaranteed, wherever they fall in batches of one to ten.
                Assert.Equal(++since % guarantee.Step == 0, isGuaranteed);
                if (isGuaranteed) Assert.Contains(kind, guarantee.MonsterIds);
            }
            // After 23 cards with a step of 10, 7 are left; right after a guaranteed card it is
            // the full step, not zero.
            Assert.Equal(guarantee.Step - since % guarantee.Step, Draws.Left(player, guarantee));
        }
    }

    /// <summary>
    /// The account can't pay for ten draws, yet eleven give CheaterActionWarning and not a lack of
    /// gold, so the number is checked before the price. The same goes for coupons: one lacks the
    /// item, none or -10 is cheating.
    /// </summary>
    [Theory]
    [InlineData(GachaV2_MethodName, "{'gachaId':'3','multi':10,'free':false}", NoEnoughCurrencyTypeGold)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'2','multi':1,'free':false}", NoEnoughCurrencyTypeFreeSummonPoint)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'2','multi':1,'free':true}", FreeGachaNotAvailable)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'3','multi':10,'free':true}", CheaterActionWarning)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'3','multi':0,'free':false}", CheaterActionWarning)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'3','multi':11,'free':false}", CheaterActionWarning)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'3','multi':-1,'free':false}", CheaterActionWarning)]
    [InlineData(GachaV2_MethodName, "{'gachaId':'9','multi':1,'free':false}", BadRequest)]
    [InlineData(CouponGachaV3_MethodName, "{'multi':1}", NoEnoughItem)]
    [InlineData(CouponGachaV3_MethodName, "{'multi':0}", CheaterActionWarning)]
    [InlineData(CouponGachaV3_MethodName, "{'multi':-10}", CheaterActionWarning)]
    [InlineData(GachaTrade_MethodName, "{'tradeId':'1'}", NoEnoughCurrencyTypeGoldApple)]
    [InlineData(TradeItem_MethodName, "{'tradeId':'99'}", BadRequest)]
    [InlineData(AddGachaIntro_MethodName, "{'dramaId':'99'}", BadRequest)]
    public void A_refused_call_changes_nothing(string method, string parameters, GameErrorCodes code) =>
        Assert.Equal(code, Refused(method, parameters).Code());

    [Fact]
    public void A_full_bag_refuses_cards_but_not_items()
    {
        // Apples and a coupon are at hand, so that the full bag is what stands in the way.
        server.Console.Give("gApple[99];item_101[1]");
        server.Console.Edit(player => player.BagCapacity = Bags.Used(player));
        // A full bag is reported by either of two codes, and both are accepted.
        Assert.All(
            [Refused(GachaV2_MethodName, Free), Refused(CouponGachaV3_MethodName, "{'multi':1}"),
                Refused(GachaTrade_MethodName, "{'tradeId':'1'}")],
            answer => Assert.True(answer.Code() is CardCapacityReachedLimit or NoEnoughCardBagCapacityForClaim));
        Assert.True(Call(TradeItem_MethodName, "{'tradeId':'1'}").Success);
    }

    [Fact]
    public void The_free_chance_is_had_once_a_day_within_its_hours()
    {
        Assert.True(Call(GachaV2_MethodName, Free).Success);
        Refused(GachaV2_MethodName, Free);

        // From +8 to -12 hours the local clock goes back 20 hours, from noon to four in the
        // afternoon of the day before. An earlier date mustn't open the chance again.
        server.Console.Edit(player => player.UtcOffsetMinutes = -12 * 60); // yesterday afternoon
        Refused(GachaV2_MethodName, Free);

        server.Console.Edit(player => player.UtcOffsetMinutes = 8 * 60);
        // It is now 11:59:59 on the next day: a new date, but still too early. One second later it
        // is noon and the draw is free.
        now += TimeSpan.FromDays(1) - TimeSpan.FromSeconds(1);
        Refused(GachaV2_MethodName, Free);
        now += TimeSpan.FromSeconds(1);
        Assert.True(Call(GachaV2_MethodName, Free).Success);
    }

    // The first day is Wednesday, 10 March.
    [Theory]
    [InlineData(TradeItem_MethodName, "1", 1)]
    [InlineData(GachaTrade_MethodName, "1", 5)]
    [InlineData(GachaTrade_MethodName, "5", 5)]
    [InlineData(GachaTrade_MethodName, "4", 22)]
    public void A_trade_gets_dearer_up_to_its_limit_and_starts_afresh_with_its_period(string method, string id, int days)
    {
        // The id is looked up in both tables, but only the row that belongs to the method is read
        // further down.
        var item = Tables.GachaTradeItemMap.findById(id)!;
        var card = Tables.GachaTradeMap.findById(id)!;
        var (price, rise, limit) = method == TradeItem_MethodName ? (item.Price, item.PriceAdd, item.Limit) : (card.Price, card.PriceAdd, card.Limit);
        // A price of 2 that rises by 1 with a limit of 3 gives 2, 3, 4.
        int[] prices = [.. Enumerable.Range(0, limit).Select(made => price + made * rise)];
        string trade = $"{{'tradeId':'{id}'}}";
        server.Console.Give("gApple[999];pvpPt[9999]");
        Assert.Equal(prices, prices.Select(_ => Paid()).ToList());

        // The clock starts at noon, so taking off twelve hours leads to midnight and one more
        // second to just before it. One day ends Wednesday, five reach Monday the 15th, and 22
        // reach 1 April: a daily, a weekly and a monthly limit.
        now += TimeSpan.FromDays(days) - TimeSpan.FromHours(12) - TimeSpan.FromSeconds(1);
        Assert.Equal(CanNotBuyAgain, Refused(method, trade).Code());
        now += TimeSpan.FromSeconds(1);
        Assert.Equal(prices[0], Paid());

        // The left side is evaluated first, so the wallet is summed before the trade. WalletChange
        // is read as the balances afterwards: 10 before and 8 after mean a price of 2.
        int Paid() => server.Console.Account.Wallet.Values.Sum()
            - Call(method, trade).DataAsObject<UserPropertiesChange>().WalletChange!.Values.Sum();
    }

    [Fact]
    public void A_lapsed_trade_is_refused()
    {
        server.Console.Give("gApple[99]");
        // It is 1 April by now. Trade 5 starts afresh after five days in the test above, so the
        // refusal here comes from its end and not from its limit.
        now += TimeSpan.FromDays(22);
        Assert.Equal(IapPromotionNotAvailable, Refused(GachaTrade_MethodName, "{'tradeId':'5'}").Code());
    }
}
