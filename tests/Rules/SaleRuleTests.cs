using Pembra.Rpc;
using static Pembra.GameErrorCodes;

namespace Pembra.Tests;

/// <summary>What the server sells and gives back. Cards: 1 to 3 the first team, 4 free, 5 locked, 6 a PvP back, 7 the captain.</summary>
public class SaleRuleTests : ServerTest
{
    public SaleRuleTests() => server.Console.Edit(player =>
    {
        server.Console.Give("monster_24[4]");
        player.Cards["5"].Locked = true;
        player.PvpBacks[0] = ["6"];
        player.AvatarCardId = "7";
    });

    [Theory]
    [InlineData("['4','5']", "{}", SacrificedMonsterInTeam)]
    [InlineData("['4','2']", "{}", SacrificedMonsterInTeam)]
    [InlineData("['6']", "{}", SacrificedMonsterInTeam)]
    [InlineData("['7']", "{}", SacrificedMonsterInTeam)]
    [InlineData("['4','4']", "{}", BadRequest)]
    [InlineData("['4']", "{'30011':3}", NoEnoughItem)]
    [InlineData("['4']", "{'30011':-1}", BadRequest)]
    [InlineData("[]", "{'24':1}", NoEnoughItem)]
    public void A_bad_sale_changes_nothing(string monsters, string magas, GameErrorCodes code) =>
        Assert.Equal(code, Refused("card.sell", $"{{'monsters':{monsters},'magas':{magas}}}").Code());

    [Fact]
    public void Another_players_monsters_can_be_neither_sold_nor_bought_back()
    {
        Sell("4");
        server.Console.Monster("3");
        server.Console.NewPlayer();
        server.Console.Give("gApple[100]");
        Refused("card.sell", "{'monsters':['8'],'magas':{}}");
        Refused("card.ransomMonster", "{'id':'4'}");
    }

    [Fact]
    public void A_sold_monster_comes_back_once_for_its_price_and_only_into_a_bag_with_room()
    {
        server.Console.MonsterLevel("4", 37);
        string card = Json.Write(server.Console.Account.Cards["4"]);
        Sell("4");
        server.Console.Give("gApple[3]");
        Assert.Equal(NoEnoughCurrencyTypeGoldApple, Refused("card.ransomMonster", "{'id':'4'}").Code());

        server.Console.Give("gApple[5];monster_30011[108]");
        Assert.Equal(CardCapacityReachedLimit, Refused("card.ransomMonster", "{'id':'4'}").Code());

        Call("card.sell", "{'monsters':[],'magas':{'30011':2}}");
        var change = Call("card.ransomMonster", "{'id':'4'}").DataAsObject<UserPropertiesChange>();
        Assert.Equal((card, 4), (Json.Write(change.Monsters![0]), change.WalletChange![(int)Currency.GoldApple]));
        Refused("card.ransomMonster", "{'id':'4'}");
    }

    [Fact]
    public void What_was_merged_or_sold_over_a_week_ago_stays_gone()
    {
        server.Console.Give("gApple[100];monster_26[1]");
        Sell("4");
        server.Get<Server.ServerClock>().Now += TimeSpan.FromDays(7.01);
        Assert.True(Call("card.merge", "{'id':'1','monsters':['8'],'magas':{}}").Success);

        var gone = Assert.Single(Call("card.getRecentAwayMonsters").DataAsObject<RecentMonsters>().List!);
        Assert.Equal(("8", ChangeReason.MergeForXp), (gone.MonsterId, gone.AwayReason));
        Refused("card.ransomMonster", "{'id':'4'}");
        Refused("card.ransomMonster", "{'id':'8'}");
    }

    void Sell(string id) => Assert.True(Call("card.sell", $"{{'monsters':['{id}'],'magas':{{}}}}").Success);
}
