using System.Reflection;
using System.Text.Json;
using System.Text.RegularExpressions;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>
/// A player who calls methods with hostile parameters, and knows every id that a bystander has: those in their account, and
/// those in the answers that either of them got. After each call the bystander must be as before.
/// </summary>
sealed class Intruder
{
    public sealed record Target(
        string Name, (string Key, Type Type)[] Parameters, Func<OtherPlayer, Dictionary<string, object?>, RawResponse> Call);

    /// <summary>The parts of an account that the rules let other players change.</summary>
    static readonly string[] OpenToOthers =
    [
        nameof(Account.SideData),
        nameof(Account.Deeds), // a sale or a friendship counts for both
    ];

    static readonly string[] Spared = [Rpc.Methods.Test.ErrorCode_MethodName, Rpc.Methods.User.DeleteAccount_MethodName];
    static readonly string[] Texts = ["", "1", "2", "3", "4", "5", "6", "9", "10", "13", "30011", "30021", "../x", "';--", new('x', 5000)];
    static readonly long[] Numbers = [0, 0, 1, 1, 2, 3, 4, -1, 100, int.MaxValue, int.MinValue];
    static readonly Regex IdName = new("(ids?|key|^sk)$", RegexOptions.IgnoreCase);

    readonly Random random;
    readonly OtherPlayer intruder, bystander;
    readonly List<string> liveIds = [];
    readonly HashSet<string> known = [];

    public Intruder(LocalServer server, int seed)
    {
        random = new Random(seed);
        bystander = OtherPlayer.Create(() => server, "Bystander", Equip);
        intruder = OtherPlayer.Create(() => server, "Intruder", Equip);
    }

    /// <summary>Every method of the server, so a new one is covered as soon as it is written.</summary>
    public static List<Target> ServedMethods =>
    [
        .. from type in typeof(LocalServer).Assembly.GetTypes()
           from method in type.GetMethods()
           from mark in method.GetCustomAttributes<MethodAttribute>()
           where !Spared.Contains(mark.Name)
           orderby mark.Name
           select new Target(mark.Name, ParametersOf(method), (caller, given) => caller.Try(mark.Name, given)),
    ];

    /// <summary>The first harm that was done, or null.</summary>
    public string? Attack(List<Target> targets, int rounds)
    {
        // The bystander plays first, so that there are things of theirs to aim at.
        for (int round = 0; round < 3; round++)
            foreach (var target in targets) Learn(target.Call(bystander, AnyParameters(target)).d);
        bystander.Edit(Equip);
        var before = JsonElement.Parse(Json.Bytes(bystander.Account));
        Learn(before);

        for (int round = 0; round < rounds; round++)
            foreach (var target in targets)
            {
                var given = AnyParameters(target);
                // In the first rounds each parameter in turn names the bystander.
                if (round < target.Parameters.Length && Naming(target.Parameters[round].Type, bystander.Id) is { } named)
                    given[target.Parameters[round].Key] = named;

                var answer = target.Call(intruder, given);
                Learn(answer.d);
                if (Harm(answer, before) is { } harm) return $"{target.Name} {harm}, given {Json.Write(given)}";
            }
        return null;
    }

    static void Equip(ServerConsole console)
    {
        console.Give("coin[900000];gold[9000];gApple[90];monster_13[3];monster_16[3];monster_30011[9];item_1[9]");
        console.Story(12);
    }

    static (string, Type)[] ParametersOf(MethodInfo method) =>
    [
        .. from parameter in method.GetParameters()
           where parameter.ParameterType != typeof(Account) && parameter.ParameterType != typeof(Session)
           select (parameter.GetCustomAttribute<KeyAttribute>()?.Name ?? parameter.Name!, parameter.ParameterType),
    ];

    static object? Naming(Type type, string id)
    {
        if (type == typeof(string)) return id;
        return type.IsAssignableTo(typeof(IEnumerable<string>)) ? new[] { id } : null;
    }

    string? Harm(RawResponse answer, JsonElement before)
    {
        if (answer.errCode == (int)GameErrorCodes.InternalError) return "failed";
        if (!answer.Success) return null;

        var changed = JsonElement.Parse(Json.Bytes(bystander.Account)).EnumerateObject()
            .Where(part => !OpenToOthers.Contains(part.Name) && !JsonElement.DeepEquals(part.Value, before.GetProperty(part.Name)));
        if (changed.Select(part => part.Name).FirstOrDefault() is { } name) return $"changed another player's {name}";

        var own = intruder.Account;
        int[] amounts = [.. own.Wallet.Values, .. own.Items.Values, .. own.Magas.Values, own.Energy.Count, own.Strength];
        if (amounts.Min() < 0) return "left an amount below zero";
        return own.Parties.Values.SelectMany(team => team).All(own.Cards.ContainsKey) ? null : "left a team with a card that is gone";
    }

    /// <summary>Ids are the keys of maps, and the values whose name says so.</summary>
    void Learn(JsonElement? value, bool isId = false)
    {
        switch (value?.ValueKind)
        {
            case JsonValueKind.Object:
                foreach (var member in value.Value.EnumerateObject())
                {
                    if (member.Name.Any(char.IsDigit)) Remember(member.Name);
                    Learn(member.Value, IdName.IsMatch(member.Name));
                }
                break;
            case JsonValueKind.Array:
                foreach (var entry in value.Value.EnumerateArray()) Learn(entry, isId);
                break;
            case JsonValueKind.String or JsonValueKind.Number when isId:
                Remember($"{value}");
                break;
        }
    }

    void Remember(string id)
    {
        if (known.Add(id)) liveIds.Add(id);
    }

    Dictionary<string, object?> AnyParameters(Target target) =>
        target.Parameters.ToDictionary(parameter => parameter.Key, parameter => Any(parameter.Type));

    /// <summary>Mostly of the right type, so that the method itself is reached.</summary>
    object? Any(Type type)
    {
        if (random.Next(20) == 0) return null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        string? live = liveIds.Count > 0 && random.Next(2) == 0 ? liveIds[random.Next(liveIds.Count)] : null;
        if (type == typeof(string)) return live ?? Texts[random.Next(Texts.Length)];
        if (type == typeof(bool)) return random.Next(2) == 0;

        var places = Enumerable.Range(0, random.Next(3));
        return (type.IsArray ? [type.GetElementType()!] : type.GenericTypeArguments) switch
        {
            [var element] => places.Select(_ => Any(element)).ToList(),
            [var key, var value] => places.Select(_ => $"{Any(key)}").Distinct().ToDictionary(name => name, _ => Any(value)),
            _ => long.TryParse(live, out long id) ? id : Numbers[random.Next(Numbers.Length)],
        };
    }
}
