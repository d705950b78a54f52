using static Pembra.Bench.TutorialCalls;

namespace Pembra.Tests;

public class TutorialRuleTests : ServerTest
{
    public TutorialRuleTests() => server.Console.NewPlayer(tutorial: true);

    Server.Account Player => server.Console.Account;

    [Fact]
    public void A_step_is_refused_before_its_turn_and_answers_as_before_after_it()
    {
        Assert.Empty(Player.Cards);
        for (int step = 1; step <= 15; step++)
        {
            var (method, parameters) = CallOf(step, Player);
            foreach (int later in Enumerable.Range(step + 1, 15 - step).Where(later => later != 12)) // which is the call of step 9 again
            {
                var early = CallOf(later, Player);
                Refused(() => server.Console.Call(early.Method, early.Parameters));
            }
            foreach (string afterwards in (string[])["ftue2.raceForward", "ftue2.helperForward", "ftue2.firstLoginBonus"]) Refused(afterwards);

            var answer = server.Console.Call(method, parameters);
            string after = Json.Write(Player);
            Assert.True(answer.Success, method);
            Assert.Equal($"{answer.d}", $"{server.Console.Call(method, parameters).d}");
            Assert.Equal(after, Json.Write(Player));
        }
        string gift = server.Get<GameTables>().LoginBonusMap.findById("1")!.Reward;
        Assert.Equal(gift, Call("ftue2.firstLoginBonus").DataAsObject<Rpc.LoginBonus>().Reward);
        Assert.Equal("", Call("ftue2.firstLoginBonus").DataAsObject<Rpc.LoginBonus>().Reward);
    }

    [Theory]
    [InlineData(2, "ftue2.firstCard", "{'id':'47'}")]
    [InlineData(2, "ftue2.firstCard", "{'id':'13;14'}")]
    [InlineData(2, "ftue2.endBattle", "{'action':1}")]
    [InlineData(3, "ftue2.startBattle", "{'action':5}")]
    [InlineData(4, "ftue2.firstName", "{'name':'  '}")]
    [InlineData(4, "ftue2.firstName", "{'name':'Twentyone letters long'}")]
    [InlineData(4, "ftue2.firstName", "{'name':'夢夢夢夢夢夢夢夢夢夢夢'}")]
    [InlineData(4, "ftue2.firstName", "{'name':'two\\nlines'}")]
    [InlineData(9, "ftue2.updateFirstParty", "{'party':[null]}")]
    [InlineData(9, "ftue2.updateFirstParty", "{'party':['nobody']}")]
    public void What_a_step_does_not_offer_is_refused(int step, string method, string parameters)
    {
        while (Player.Tutorial["1"] != $"{step}") PassStep(server.Console);
        Refused(method, parameters);
    }

    [Fact]
    public void The_console_skips_what_is_left_and_leaves_no_starter_out()
    {
        while (Player.Tutorial["1"] != "4") PassStep(server.Console);
        server.Console.SkipTutorial();
        server.Console.SkipTutorial();

        Assert.Equal(["14", "13", "15"], Player.Parties[0].Select(id => Player.Cards[id].DescId));
        Refused("ftue2.firstRareGacha");
    }
}
