using Pembra.Rpc;

namespace Pembra.Tests;

/// <summary>How long a typed text may be, in the letters of all five languages.</summary>
public sealed class TextRuleTests : ServerTest
{
    public TextRuleTests() => server.Console.Coins(200_000);

    [Theory]
    [InlineData("w", 1)]
    [InlineData("é", 1)]
    [InlineData("Ｗ", 2)]
    [InlineData("ね", 2)]
    [InlineData("한", 2)]
    [InlineData("梦", 2)]
    [InlineData("夢", 2)]
    public void A_limit_counts_a_full_width_letter_twice(string letter, int width)
    {
        void Holds(int limit, string method, string parameters)
        {
            string longest = string.Concat(Enumerable.Repeat(letter, limit / width));
            Assert.True(Call(method, parameters.Replace("TEXT", longest)).Success, method);
            Assert.False(Call(method, parameters.Replace("TEXT", longest + letter)).Success, method);
        }

        Holds(20, Methods.User.Rename_MethodName, "{'name':'TEXT'}");
        Holds(12, Methods.User.UpdatePartyName_MethodName, "{'name':'TEXT','index':0}");
        Holds(20, Methods.Guild.IsGuildNameUnique_MethodName, "{'name':'TEXT'}");
        Call(Methods.Guild.CreateGuild_MethodName, "{'name':'Teapots','lang':2,'isP':true}");
        Holds(80, Methods.Guild.ModifyGuild_MethodName, "{'lang':2,'isP':true,'manifesto':'TEXT','bulletin':''}");
        Holds(80, Methods.Guild.ModifyGuild_MethodName, "{'lang':2,'isP':true,'manifesto':'','bulletin':'TEXT'}");
    }
}
