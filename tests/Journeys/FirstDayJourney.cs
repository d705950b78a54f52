using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>What the collection offers a new player who has only the gifts of the first sections.</summary>
public sealed class FirstDayJourney
{
    const string Continue = "Tap to continue";

    [Fact]
    public void The_first_episodes_bring_enough_to_merge_split_sell_buy_back_and_fill_the_team()
    {
        using var play = Play.Start();
        play.PlayEpisode("9").PlayEpisode("10").PlayEpisode("11").Console.Story(13);
        play.Restart().PlayEpisode("14");

        play.Tap("monsterBtn").Tap("MagaTab").Tap("MagaMergeBtn").Tap("MagaMergeBtn").UntilSees(Continue).TapAt(default);
        play.Tap("EnhanceTab").Tap("MergeBtn").Tap("MergeBtn").AgreeToMerge().UntilSees(Continue, seconds: 20).Back();
        string grown = Assert.Single(play.Account.Cards.Values, card => card.ExceedTime > 0).Id!;
        play.Tap("UnmergeTab").ChooseTarget(grown).Tap("UnmergeBtn").UntilSees(Continue).Back();

        string twin = $"{play.Account.LastCardId}";
        play.OpenMyMonsters().FromDrawer("SaleViewBtn").TapCard(twin).Tap("SaleBtn").UntilSees("Auto").Back().Wait(0.5f);
        Assert.DoesNotContain(twin, play.Account.Cards.Keys);
        play.FromDrawer("HistoryBtn").Tap("LeftTab").Tap("Cell0/clickBtn").Tap("Button1");

        play.FromMore("TeamBtn").Tap("Member4").TapCard(twin).Tap("homeBtn").Wait(1);
        Assert.Equal(twin, play.Account.Parties[0][3]);
        play.AssertSameCollection();
    }
}
