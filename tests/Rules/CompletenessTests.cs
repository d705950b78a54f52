using System.Text.RegularExpressions;
using Pembra.Bench;
using static Pembra.GameErrorCodes;

namespace Pembra.Tests;

/// <summary>Client, server and texts leave no gap between them.</summary>
public sealed class CompletenessTests : ServerTest
{
    // Their windows would keep the answer from the screens that load their page anew.
    static readonly GameErrorCodes[] WithoutText = [DeprecatedGuildPage, DeprecatedEventPage];

    static readonly string[] SwitchedOff =
    [
        "enable.facebook.login", "primary.sn.show.create.account",  // a desktop has no such network
        "force.jp.use.zh.font", "revive.position.reset.enabled",    // another way of doing the same
    ];

    [Fact]
    public void The_server_answers_what_the_screens_send_and_refuses_the_rest()
    {
        var methods = ClientMethods.States();
        Assert.Empty(methods.Where(method => method.Value is MethodState.Unserved or MethodState.Unsent).ToList());
        Assert.Empty(Server.ServerMethod.All.Keys.Except(methods.Keys).ToList());
        Assert.All(methods.Where(method => method.Value == MethodState.Unused),
            method => Assert.Equal((int)MethodCurrentlyNotAllowed, Refused(method.Key).errCode));
    }

    [Theory]
    [InlineData("en_US")]
    [InlineData("zh_CN")]
    [InlineData("zh_TW")]
    [InlineData("ja_JP")]
    [InlineData("ko_KR")]
    public void Every_rule_that_refuses_a_call_has_its_text(string language)
    {
        var keys = Found($"content/texts/{language}", "dialog*.txt", @"(?m)^(\w+) = \S");
        var named = Found("src/LocalServer", "*.cs", @"(\w+)");
        var rules = Enum.GetNames<GameErrorCodes>().Where(named.Contains).Select(Enum.Parse<GameErrorCodes>).Where(code => (int)code >= 1000);

        Assert.Equal(WithoutText, rules.Where(code => !keys.Contains($"RPCError_{(int)code}")));
        Assert.All([ServerMaintain, IncorrectAuth, BadRequestClockOutOfSync, PlayerLoginOnAnotherDevice, ServerUpgraded, PlayerBanned],
            code => Assert.Contains($"error_{code}", keys));
    }

    [Fact]
    public void Every_feature_that_waits_for_a_switch_gets_it()
    {
        var given = Call(Rpc.Methods.Runtime.GetClientData_MethodName).DataAsObject<Dictionary<string, System.Text.Json.JsonElement>>();
        var awaited = Found("src/Client", "*.cs", """getOrDefaultBool\("(?!disable\.)([^"]+)", false\)""");

        Assert.Equal(SwitchedOff.Order(), awaited.Where(key => !given.TryGetValue(key, out var value) || !value.GetBoolean()).Order());
    }

    [Fact]
    public void Every_monster_of_the_album_has_a_voice()
    {
        var collectable = Found("content/tables", "monster.*csv", @"(?m)^(\d+),1,.*,true\r?$"); // magatama are mute

        Assert.NotEmpty(collectable);
        Assert.Empty(collectable.Except(Found("content/sound", "VO*.txt", @"(?m)^monster (\d+)")).ToList());
    }

    /// <summary>What the pattern's group matches in the files of a folder.</summary>
    static HashSet<string> Found(string folder, string files, string pattern) =>
    [
        .. Directory.EnumerateFiles(Path.Join(Folders.Project, folder), files, SearchOption.AllDirectories)
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern)).Select(match => match.Groups[1].Value),
    ];
}
