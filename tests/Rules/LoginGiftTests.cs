/*
 * Checks the gift that AutoLoad returns: the table's rewards in order, one a day, with an empty
 * one for a second call on the same day.
 */
using Pembra.Rpc;

namespace Pembra.Tests;

public sealed class LoginGiftTests : ServerTest
{
    [Fact]
    public void Each_day_brings_one_gift_and_the_round_begins_again()
    {
        var round = server.Get<GameTables>().LoginBonusMap.allValue.Select(day => day.Reward).ToList();
        foreach (string gift in round.Concat(round))
        {
            Assert.Equal([gift, ""], [Gift(), Gift()]);
            now += TimeSpan.FromDays(1);
        }
    }

    [Fact]
    public void A_round_number_of_days_brings_a_gift_of_its_own()
    {
        // The call in Gift makes this day 30, whose special reward is returned instead of the one
        // from the daily round.
        server.Console.Edit(player => player.LoginDays = 29);
        Assert.Equal(server.Get<GameTables>().LoginBonusSpecialMap.findById("30")!.Reward, Gift());
    }

    string? Gift() => Call(Methods.User.AutoLoad_MethodName).DataAsObject<LoginBonus>().Reward;
}
