using static Pembra.GameErrorCodes;

namespace Pembra.Tests;

/// <summary>
/// Who may sit in a slot. Cards: 4 with two open slots and 5 with one; 6 and 7 twins; 8 of level 49; 9 and 10 Savers; 11 in a team.
/// </summary>
public class SlotRuleTests : ServerTest
{
    public SlotRuleTests() => server.Console.Edit(player =>
    {
        foreach (var (kind, level) in new[] { (3, 89), (7, 70), (2, 50), (2, 50), (5, 49), (52, 50), (54, 50), (9, 50) })
            server.Console.Monster($"{kind}", level);
        player.Backs[0] = ["11"];
    });

    [Theory]
    [InlineData("4", "'5','6','9'", MaxMatesReached)]
    [InlineData("6", "'9'", MaxMatesReached)]
    [InlineData("4", "'6','8'", LevelTooLowAsEntanglement)]
    [InlineData("4", "'6','7'", EntanglementShouldBeUnique)]
    [InlineData("4", "'6','6'", EntanglementShouldBeUnique)]
    [InlineData("4", "'11'", TeamMemberCannotBeEntanglements)]
    [InlineData("4", "'9','10'", EntanglementSaverNumberOveract)]
    [InlineData("4", "'4'", PleaseReturnToMainPage)]
    [InlineData("4", "'99'", PleaseReturnToMainPage)]
    [InlineData("99", "'6'", PleaseReturnToMainPage)]
    public void Bad_slots_change_nothing(string owner, string placed, GameErrorCodes code) =>
        Assert.Equal(code, Refused("card.saveEntanglements", Slots(owner, placed)).Code());

    [Fact]
    public void No_card_sits_in_a_slot_and_has_filled_ones_too()
    {
        Call("card.saveEntanglements", Slots("5", "'6'"));
        Call("card.saveEntanglements", Slots("4", "'5','9'"));
        Assert.Equal("4: 5 9", Filled());
        Call("card.saveEntanglements", Slots("5", "'9'"));
        Assert.Equal("5: 9", Filled());
    }

    [Fact]
    public void Automatic_filling_prefers_the_owners_type_and_robs_nobody()
    {
        Assert.Equal(TeamMemberCannotFindAnyEntanglement, Refused("card.autoSetEntanglementsForAllMainTeam").Code());
        Call("card.saveEntanglements", Slots("5", "'6'"));
        Call("card.autoSetEntanglements", "{'monsterId':'4'}");
        Assert.Equal("4: 7 9, 5: 6", Filled());
    }

    [Fact]
    public void The_last_word_on_a_rarity_holds_and_nonsense_is_skipped() =>
        Assert.Equal(new() { [4] = 1, [5] = 3 }, SlotRules.ParseCounts("4_2;;3;x_1;5_3_9;4_1"));

    static string Slots(string owner, string placed) => $"{{'monsterId':'{owner}','entanglementIds':[{placed}]}}";

    string Filled() => string.Join(", ", server.Console.Account.Cards.Values
        .Where(card => card.Entanglements!.Count > 0).Select(card => $"{card.Id}: {string.Join(' ', card.Entanglements!)}"));
}
