using System.Reflection;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>What holds for every server method, also for those yet to be written.</summary>
public class ServerSafetyTests : ServerTest
{
    static readonly string[] Texts = ["", "1", "2", "3", "4", "5", "6", "9", "10", "13", "30011", "30021", "../x", "';--", new('x', 5000)];
    static readonly int[] Numbers = [0, 0, 1, 1, 2, 3, 4, -1, 100, int.MaxValue, int.MinValue];

    static List<(string Name, ParameterInfo[] Parameters)> Methods =>
    [
        .. from type in typeof(LocalServer).Assembly.GetTypes()
           from method in type.GetMethods()
           from mark in method.GetCustomAttributes<MethodAttribute>()
           orderby mark.Name
           select (mark.Name, method.GetParameters()),
    ];

    [Fact]
    public void Only_the_way_in_is_open_without_a_token()
    {
        var open = Methods.Select(method => method.Name).Where(name =>
            Sealed.Of($$"""{"m":"{{name}}","x-atp":1,"x-token":"a guess"}""").SendTo(server.Address).errCode
                != (int)GameErrorCodes.BadToken);
        Assert.Equal(["auth.issueToken", "auth.registerDevice", "meta.currentVersion", "runtime.getClientData"], open);
    }

    [Fact]
    public void No_parameters_break_a_method_or_an_account_or_reach_another_player()
    {
        int seed = Environment.TickCount;
        var random = new Random(seed);
        var console = server.Console;
        string bystander = console.Account.Id, before = Json.Write(console.Account);
        console.NewPlayer();
        console.Give("coin[900000];gold[9000];gApple[90];monster_13[3];monster_16[3];monster_30011[9];item_1[9]");
        console.Story(12);

        var methods = Methods.FindAll(method => method.Name != "test.errorCode");
        for (int round = 0; round < Runs.Count(few: 25, all: 1000); round++)
            foreach (var (name, parameters) in methods)
            {
                var given = parameters.ToDictionary(
                    parameter => parameter.GetCustomAttribute<KeyAttribute>()?.Name ?? parameter.Name!,
                    parameter => Any(parameter.ParameterType, random));
                Assert.True(console.Call(name, given).errCode != (int)GameErrorCodes.InternalError, $"{name}, seed {seed}");
            }

        var player = console.Account;
        int[] amounts = [.. player.Wallet.Values, .. player.Items.Values, .. player.Magas.Values, player.Energy.Count, player.Strength];
        Assert.True(amounts.Min() >= 0, $"seed {seed}");
        Assert.True(player.Parties.Values.SelectMany(team => team).All(player.Cards.ContainsKey), $"seed {seed}");
        console.Choose(bystander);
        Assert.Equal(before, Json.Write(console.Account));
    }

    /// <summary>Mostly of the right type, so that the method itself is reached.</summary>
    static object? Any(Type type, Random random)
    {
        if (random.Next(20) == 0) return null;
        if (type == typeof(string)) return random.GetItems(Texts, 1)[0];
        if (type == typeof(bool)) return random.Next(2) == 0;
        var places = Enumerable.Range(0, random.Next(3));
        return type.GenericTypeArguments switch
        {
            [var element] when type.IsClass => places.Select(_ => Any(element, random)).ToList(),
            [var key, var value] =>
                places.Select(_ => $"{Any(key, random)}").Distinct().ToDictionary(name => name, _ => Any(value, random)),
            _ => random.GetItems(Numbers, 1)[0],
        };
    }
}
