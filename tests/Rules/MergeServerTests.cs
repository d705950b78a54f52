/*
 * Tests which merges and unmerges the server accepts, through real calls to its card methods. The
 * constructor builds two players whose card numbers overlap, and the calls are made as the second.
 * Refused calls are compared by error code through Refusal, while accepted ones are read from the
 * answer's data.
 */
using Pembra.Rpc;
using Pembra.Server;
using static Pembra.GameErrorCodes;

namespace Pembra.Tests;

/// <summary>
/// What the server lets be merged. Cards: 1 to 3 the team, 4 and 5 twins of 1, 6 locked, 7 the captain, 8 a PvP assistant of level 60,
/// 9 of level 55 with one limit break. Card 10 belongs to somebody else.
/// </summary>
public sealed class MergeServerTests : ServerTest
{
    public MergeServerTests()
    {
        // These go to the first player, who already has cards 1 to 3, so their numbers run up to
        // 10. The second player stops at 9, which makes "10" a card that exists but is not theirs.
        for (int i = 0; i < 7; i++) Console.Monster("4");

        Console.NewPlayer();
        // The order gives the cards their numbers, 4 to 7, and the two calls below add 8 and 9.
        // The rows of data depend on it.
        foreach (string kind in "13 13 4 8".Split(' ')) Console.Monster(kind);
        Console.Monster("2", 60);
        Console.Monster("2", 55);
        // The amounts let a row fail for one reason only: five of 30015 cover a base and four
        // materials, so the sixth star is what gets refused.
        Console.Give("monster_30011[12];monster_30015[5];monster_30041[5];monster_30052[1];monster_30053[2];gApple[2]");
        Console.Edit(player =>
        {
            player.Cards["6"].Locked = true;
            player.AvatarCardId = "7";
            player.PvpBacks[0] = ["8"];
        });
    }

    /// <summary>
    /// Within this class the name means the server's console and hides System.Console.
    /// </summary>
    ServerConsole Console => server.Console;

    /// <summary>
    /// Monsters and magas count together, so one card and ten magas make eleven. A negative count
    /// is refused even where the sum, 2 - 1, would be valid. Three of 30011 and one of 30015 make
    /// the required four, which leaves the mixed rarity as the reason. The description is compared
    /// along with the code so that a failure names its case.
    /// </summary>
    [Theory]
    [InlineData("another player's material", PleaseReturnToMainPage, "card.merge", "{'id':'1','monsters':['4','10']}")]
    [InlineData("another player's target", PleaseReturnToMainPage, "card.merge", "{'id':'10','monsters':['4']}")]
    [InlineData("locked", SacrificedMonsterInTeam, "card.merge", "{'id':'1','monsters':['4','6']}")]
    [InlineData("in a team", SacrificedMonsterInTeam, "card.merge", "{'id':'1','monsters':['2']}")]
    [InlineData("a PvP assistant", SacrificedMonsterInTeam, "card.merge", "{'id':'1','monsters':['8']}")]
    [InlineData("the captain", SacrificedMonsterInTeam, "card.merge", "{'id':'1','monsters':['7']}")]
    [InlineData("twice", BadRequest, "card.merge", "{'id':'1','monsters':['4','4']}")]
    [InlineData("itself", SacrificedMonsterInTeam, "card.merge", "{'id':'4','monsters':['4']}")]
    [InlineData("nothing", BadRequest, "card.merge", "{'id':'1'}")]
    [InlineData("eleven", BadRequest, "card.merge", "{'id':'1','monsters':['4'],'magas':{'30011':10}}")]
    [InlineData("more than there are", NoEnoughItem, "card.merge", "{'id':'1','magas':{'30021':3}}")]
    [InlineData("a count below 0", BadRequest, "card.merge", "{'id':'1','magas':{'30011':2,'30021':-1}}")]
    [InlineData("a coin maga", BadRequest, "card.merge", "{'id':'1','magas':{'30041':1}}")]
    [InlineData("an exceed card of another rarity", BadRequest, "card.merge", "{'id':'1','magas':{'30052':1}}")]
    [InlineData("too few coins", NoEnoughCurrencyTypeCoin, "card.merge", "{'id':'1','monsters':['4'],'magas':{'30015':5}}")]
    [InlineData("three magas", BadRequest, "card.magaEnhance", "{'baseMaga':'30011','sacMagas':{'30011':3}}")]
    [InlineData("the maga itself", NoEnoughItem, "card.magaEnhance", "{'baseMaga':'30021','sacMagas':{'30021':2,'30031':2}}")]
    [InlineData("mixed rarities", BadRequest, "card.magaEnhance", "{'baseMaga':'30011','sacMagas':{'30011':3,'30015':1}}")]
    [InlineData("a sixth star", BadRequest, "card.magaEnhance", "{'baseMaga':'30015','sacMagas':{'30015':4}}")]
    [InlineData("coin magas", BadRequest, "card.magaEnhance", "{'baseMaga':'30041','sacMagas':{'30041':4}}")]
    [InlineData("no step", BadRequest, "card.unmerge", "{'monsterId':'1'}")]
    [InlineData("too young for PvP", SacrificedMonsterInTeam, "card.unmerge", "{'monsterId':'8'}")]
    public void A_refused_call_changes_nothing(string what, GameErrorCodes code, string method, string parameters) =>
        Assert.Equal((what, code), (what, Refusal(method, parameters)));

    /// <summary>
    /// Card 9 has a limit break to give back, so only room or apples can stop it. The bag is filled
    /// while there are still apples, then gets room before the apples are taken, which keeps the
    /// two refusals apart.
    /// </summary>
    [Fact]
    public void An_unmerge_needs_room_and_apples()
    {
        Console.Edit(player => player.BagCapacity = Bags.Used(player));
        Assert.Equal(CardCapacityReachedLimit, Refusal("card.unmerge", "{'monsterId':'9'}"));

        Console.Edit(player =>
        {
            player.BagCapacity = 500;
            player.Wallet[Currency.GoldApple] = 0;
        });
        Assert.Equal(NoEnoughCurrencyTypeGoldApple, Refusal("card.unmerge", "{'monsterId':'9'}"));
    }

    [Fact]
    public void An_exceed_card_never_comes_out_as_a_monster()
    {
        // Card 4 gets two steps from exceed cards. Card 1 then gains three by eating it: one for
        // the twin and the two it carried.
        Call("card.merge", "{'id':'4','magas':{'30053':2}}");
        var summary = Call("card.merge", "{'id':'1','monsters':['4']}").DataAsObject<MergeSummary>();
        Assert.Equal((3, 2), (summary.Exceed, summary.SliceOffset));

        // One step comes off, from 3 to 2. The two that remain came from exceed cards, so there is
        // no monster to give back and the next call is refused.
        Assert.Equal(2, Call("card.unmerge", "{'monsterId':'1'}").DataAsObject<Unmerge>().Exceed);
        Assert.Equal(BadRequest, Refusal("card.unmerge", "{'monsterId':'1'}"));
    }

    GameErrorCodes Refusal(string method, string parameters) => Refused(method, parameters).Code();
}
