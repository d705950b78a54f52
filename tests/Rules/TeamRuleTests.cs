/*
 * Sends teams, team names and captains to the test server and checks which are taken. The
 * constructor adds cards to the three starters, and the tests name them by the ids they get there.
 * Refused calls have to leave the account as it was; the last test makes accepted ones and looks
 * at what changed and what didn't.
 */
namespace Pembra.Tests;

/// <summary>What the server takes for a team. Cards: 1 to 3 starters, 4 a twin of 1, 5 a Saver, 6 to 10 of level 60.</summary>
public class TeamRuleTests : ServerTest
{
    public TeamRuleTests()
    {
        // Ids follow the order of creation, so 13 becomes card 4, 74 card 5 and the rest 6 to 10.
        // Another card put in between would shift the ids in all the tests below.
        server.Console.Monster("13");
        foreach (string kind in "74 3 7 11 18 20".Split(' ')) server.Console.Monster(kind, 60);
    }

    /// <summary>
    /// Teams count from 0, so '5' is the sixth and PvP team '2' the third. Where a good team stands
    /// beside a bad one, the good one mustn't be kept either.
    /// </summary>
    [Theory]
    [InlineData("a card twice", "{'parties':{'1':['1','1']},'backs':{'1':[]}}")]
    [InlineData("in both lines", "{'parties':{'1':['1']},'backs':{'1':['1']}}")]
    [InlineData("a kind twice", "{'parties':{'1':['1']},'backs':{'1':['4']}}")]
    [InlineData("a stranger", "{'parties':{'1':['99']},'backs':{'1':[]}}")]
    [InlineData("a Saver", "{'parties':{'1':['1','5']},'backs':{'1':[]}}")]
    [InlineData("five in front", "{'parties':{'1':['1','2','3','6','7']},'backs':{'1':[]}}")]
    [InlineData("four backs", "{'parties':{'1':['1']},'backs':{'1':['2','3','6','7']}}")]
    [InlineData("backs alone", "{'parties':{'1':[]},'backs':{'1':['2']}}")]
    [InlineData("backs of another team", "{'parties':{'1':['1']},'backs':{'0':['4']}}")]
    [InlineData("an empty first team", "{'parties':{'0':[]},'backs':{'0':[]}}")]
    [InlineData("a sixth team", "{'parties':{'5':['1']},'backs':{'5':[]}}")]
    [InlineData("a good team beside a bad one", "{'parties':{'1':['1']},'backs':{'1':[]},'pvpParties':{'0':['2']},'pvpBacks':{'0':[]}}")]
    [InlineData("two backs in the attack", "{'pvpParties':{'0':['6']},'pvpBacks':{'0':['7','8']}}")]
    [InlineData("a third PvP team", "{'pvpParties':{'2':['6']},'pvpBacks':{'2':[]}}")]
    public void A_bad_team_changes_nothing(string what, string parameters) =>
        Assert.True(Refused("user.updatePartyAll", parameters).isGameLogicError, what);

    /// <summary>
    /// Thirteen Latin letters and spaces are too long, but so are seven Chinese characters, so a
    /// character doesn't always count as one.
    /// </summary>
    [Theory]
    [InlineData("user.updatePartyName", "{'name':'  ','index':0,'isPvp':false}")]
    [InlineData("user.updatePartyName", "{'name':'Thirteen long','index':0,'isPvp':false}")]
    [InlineData("user.updatePartyName", "{'name':'一二三四五六七','index':0,'isPvp':false}")]
    [InlineData("user.updatePartyName", "{'name':'Wall','index':5,'isPvp':false}")]
    [InlineData("user.updateAvatar", "{'avatarMonsterId':'99'}")]
    public void Neither_does_a_bad_name_or_captain(string method, string parameters) =>
        Assert.True(Refused(method, parameters).isGameLogicError);

    [Fact]
    public void Only_the_named_teams_change_and_their_members_leave_their_slots()
    {
        // Card 10 holds 6 and 9 in its slots. Putting 6 in a team has to free that slot and leave
        // 9 in its own.
        server.Console.Edit(player => player.Cards["10"].Entanglements = ["6", "9"]);
        Assert.True(Call("user.updatePartyAll", "{'parties':{'3':['6','1']},'backs':{'3':['7']}}").Success);
        Assert.True(Call("user.updatePartyAll", "{'pvpParties':{'0':['1']},'pvpBacks':{'0':[]}}").Success); // young, but the captain
        Assert.True(Call("user.updatePartyName", "{'name':' Twelve chars ','index':3,'isPvp':false}").Success);
        Assert.True(Call("user.updateAvatar", "{'avatarMonsterId':'7'}").Success);

        var player = server.Console.Account;
        Assert.Equal("""{"0":["1","2","3"],"3":["6","1"]}""", Json.Write(player.Parties));
        // The name has 14 characters with its outer spaces and is accepted, so these don't count
        // towards the limit, yet they are stored.
        Assert.Equal((" Twelve chars ", "7"), (player.PartyNames[3], player.AvatarCardId));
        Assert.Equal(["9"], player.Cards["10"].Entanglements);
    }
}
