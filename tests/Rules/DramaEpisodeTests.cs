using Pembra.Server;

namespace Pembra.Tests;

/// <summary>What the server charges and pays for episodes that are only a drama.</summary>
public sealed class DramaEpisodeTests : ServerTest
{
    const string Main = "story.endEpisode", Side = "story.endSubEpisode";

    GameTables Tables => server.Get<GameTables>();
    Account Account => server.Console.Account;
    (int Energy, long Gold) Purse => (server.Get<Energies>().Current(Account), Account.Wallet[Currency.Gold]);

    [Theory]
    [InlineData(false, 0, 0)]
    [InlineData(true, 0, 1)]
    [InlineData(true, 1, 0)]
    [InlineData(true, 1, 1)]
    public void A_drama_costs_once_and_pays_once_when_it_is_read(bool pays, int first, int second)
    {
        var drama = Tables.MainEpisodeMap.findById("9")!;
        var before = Purse;
        Assert.True(End(Main, "9", first).Success && End(Main, "9", second).Success);
        Assert.Equal((before.Energy - drama.Energy, before.Gold + (pays ? drama.RewardF.Amount(Currency.Gold) : 0)), Purse);
        Assert.Equal((9, Math.Max(first, second)), (Account.LastEpisode, Account.EpisodeStars[9]));
    }

    [Theory]
    [InlineData(Main, "14", 1)]     // not reached
    [InlineData(Main, "2", 1)]      // a battle
    [InlineData(Main, "9", 3)]
    [InlineData(Main, "9", -1)]
    [InlineData(Main, "10001", 1)]
    [InlineData(Side, "10003", 1)]  // its battle is not won
    [InlineData(Side, "10004", 1)]  // Sir Tinsel is too young
    [InlineData(Side, "10010", 1)]  // Boxhop is missing
    public void A_drama_out_of_turn_changes_nothing(string method, string episode, int star)
    {
        var before = Purse;
        Assert.False(End(method, episode, star).Success);
        Assert.Equal((before, 8, 0), (Purse, Account.LastEpisode, Account.SubSections.Count));
    }

    [Fact]
    public void Without_energy_a_new_drama_does_not_count()
    {
        server.Console.Energy(0);
        Assert.Equal(GameErrorCodes.NoEnoughEnergy, End(Main, "9", 1).Code());
        Assert.Equal(8, Account.LastEpisode);
    }

    [Fact]
    public void The_last_drama_of_a_side_story_pays_for_the_whole_once()
    {
        server.Console.Edit(player => player.SubSections["1"] = 10002);
        int energy = Tables.SubEpisodeMap.findById("10003")!.Energy, gold = Tables.SubSectionMap.findById("1")!.CompleteReward.Amount(Currency.Gold);
        var before = Purse;
        Assert.True(End(Side, "10003", 1).Success && End(Side, "10003", 1).Success && End(Side, "10001", 1).Success);
        Assert.Equal(((before.Energy - energy, before.Gold + gold), 10003), (Purse, Account.SubSections["1"]));
    }

    RawResponse End(string method, string episode, int star) => server.Console.Call(method, new() { ["eId"] = episode, ["star"] = star });
}
