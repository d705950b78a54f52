namespace Pembra.Tests;

/// <summary>What the server makes of purchases and of items used, honest or not.</summary>
public sealed class ShopRules : ServerTest
{
    const string Buy = "goods.buyV3", Use = "item.use", DailyOffer = "2", Feather = "4";

    public ShopRules() => server.Console.Give("item_4[9];item_101[1]");

    [Theory]
    [InlineData(Buy, "6", 1, GameErrorCodes.NoEnoughCurrencyTypeGold)]
    [InlineData(Buy, "4", 31, GameErrorCodes.NoEnoughCurrencyTypeGold)]
    [InlineData(Buy, DailyOffer, 2, GameErrorCodes.CanNotBuyAgain)]
    [InlineData(Buy, "nothing", 1, GameErrorCodes.BadRequest)]
    [InlineData(Buy, "1", 0, GameErrorCodes.BadRequest)]
    [InlineData(Buy, "1", -1, GameErrorCodes.BadRequest)]
    [InlineData(Buy, "1", int.MaxValue, GameErrorCodes.BadRequest)]
    [InlineData(Buy, "1", 1e30, GameErrorCodes.BadRequest)]
    [InlineData(Use, "3", 1, GameErrorCodes.NoEnoughItem)]
    [InlineData(Use, "1", 3, GameErrorCodes.NoEnoughItem)]
    [InlineData(Use, "1", 100, GameErrorCodes.NoEnoughItem)]
    [InlineData(Use, "1", 0, GameErrorCodes.BadRequest)]
    [InlineData(Use, "1", -1, GameErrorCodes.BadRequest)]
    [InlineData(Use, "1", 4_294_967_297, GameErrorCodes.BadRequest)]
    [InlineData(Use, "101", 1, GameErrorCodes.BadRequest)]
    [InlineData(Use, Feather, 1, GameErrorCodes.PreconditionFail)]
    public void A_refused_call_changes_nothing(string method, string id, object count, GameErrorCodes code) =>
        Assert.Equal(code, Refused(() => Call(method, id, count)).Code());

    [Fact]
    public void The_daily_offer_returns_with_the_players_next_day_and_with_no_other_zone()
    {
        bool BuysIn(int zoneHours)
        {
            server.Console.Edit(player => player.UtcOffsetMinutes = zoneHours * 60);
            return Call(Buy, DailyOffer, 1).Success;
        }

        Assert.Equal([true, false, false, false], [BuysIn(8), BuysIn(8), BuysIn(-10), BuysIn(8)]);
        now += new TimeSpan(11, 59, 59);
        Assert.False(BuysIn(8));
        now += TimeSpan.FromSeconds(1);
        Assert.Equal([false, true, false], [BuysIn(0), BuysIn(8), BuysIn(8)]);
    }

    [Fact]
    public void Each_revive_of_a_battle_costs_what_the_table_says()
    {
        server.Console.Edit(player => player.Battle = new());
        int[] offers = [0, 1, 1, 1, 2];
        Assert.Equal([false, true, true, false, true], offers.Select(count => Call(Use, Feather, count).Success).ToList());
    }

    [Theory]
    [InlineData("20", 3, 60, false)]
    [InlineData("30%;x", 1, 30, true)]
    [InlineData("", 1, null, null)]
    [InlineData("lots%", 1, null, null)]
    public void An_item_names_its_energy(string parameters, int count, int? amount, bool? isPercent)
    {
        var gain = new ItemsConfig { Params = parameters }.Recovery(count);
        Assert.Equal((amount, isPercent), (gain?.Amount, gain?.IsPercent));
    }

    RawResponse Call(string method, string id, object count) =>
        server.Console.Call(method, new() { ["id"] = id, ["count"] = count, ["price"] = 0 });
}
