using System.Reflection;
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

    const string Farewell = Rpc.Methods.User.DeleteAccount_MethodName;
    const int RoundsBetweenRefills = 4, TriesAtBattleEnd = 8;

    public static readonly string[] Texts = ["", "1", "2", "3", "4", "5", "6", "9", "10", "13", "30011", "30021", "../x", "';--", new('x', 5000)];
    public static readonly long[] Numbers = [0, 0, 1, 1, 2, 3, 4, -1, 100, int.MaxValue, int.MinValue];

    readonly Random random;
    readonly bool inTutorial;
    readonly OtherPlayer intruder;
    readonly Bystander bystander;
    readonly Dictionary<string, Dictionary<string, object?>> lastTaken = [];
    Account own = new(); // the intruder, as of the last call that was taken

    /// <param name="inTutorial">The intruder is a new player; else the leader of a guild, with every feature open.</param>
    public Intruder(LocalServer server, int seed, bool inTutorial = false)
    {
        random = new Random(seed);
        bystander = new(server, OtherPlayer.Create(() => server, "Bystander", Equip));
        intruder = new(() => server, server.Console.NewPlayer(inTutorial));
        server.Console.Choose(bystander.Player.Id);
        this.inTutorial = inTutorial;
    }

    /// <summary>Every method of the server, so a new one is covered as soon as it is written.</summary>
    public static List<Target> ServedMethods =>
    [
        .. from type in typeof(LocalServer).Assembly.GetTypes()
           from method in type.GetMethods()
           from mark in method.GetCustomAttributes<MethodAttribute>()
           orderby mark.Name
           select new Target(mark.Name, ParametersOf(method), (caller, given) => caller.Try(mark.Name, given)),
    ];

    /// <summary>The first harm that was done, or null.</summary>
    public string? Attack(List<Target> all, int rounds)
    {
        var targets = all.FindAll(target => target.Name != Farewell);

        // The bystander plays first, so that there are things of theirs to aim at.
        for (int round = 0; round < 3; round++)
            foreach (var target in targets) bystander.Learn(target.Call(bystander.Player, AnyParameters(target)).d);
        bystander.Player.Edit(Equip);
        bystander.Settle();

        for (int round = 0; round < rounds; round++)
        {
            if (round % RoundsBetweenRefills == 0) Refill();
            foreach (var target in targets.OrderBy(_ => random.Next()))
            {
                var given = NextParameters(target);
                // In the first rounds each parameter in turn names the bystander.
                if (round < target.Parameters.Length && Naming(target.Parameters[round].Type, bystander.Player.Id) is { } named)
                    given[target.Parameters[round].Key] = named;

                if (Strike(target, given) is { } harm) return harm;
                if (own.Battle is { } battle && EndBattle(battle, targets, opener: target) is { } later) return later;
            }
        }
        return all.Find(target => target.Name == Farewell) is { } last ? Strike(last, []) : null;
    }

    public static void Equip(ServerConsole console)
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

    /// <summary>Gives back what the calls have used up, so that they get past their first checks.</summary>
    void Refill()
    {
        intruder.Edit(console =>
        {
            if (inTutorial)
            {
                if (Newcomers.IsInTutorial(console.Account)) TutorialCalls.PassStep(console);
                return;
            }
            Equip(console);
            console.Give("eventSummonPt[900];pvpPt[900];freeSummonPt[900]");
            console.Level(40);
            console.Edit(player =>
            {
                player.IsPvpOn = true;
                player.LastWorldBossAttack = player.LastWorldBossAttack with { At = 0 };
            });
            console.OpenPvp();
        });
        intruder.Try(Rpc.Methods.Guild.CreateGuild_MethodName, new() { ["name"] = $"Den {random.Next(999)}", ["lang"] = 1, ["isP"] = true });
        own = intruder.Account;
    }

    /// <summary>What ends a battle lies in the area that began it. Each try finds the battle open, and old enough to be won.</summary>
    string? EndBattle(OpenBattle battle, List<Target> targets, Target opener)
    {
        battle.StartedAtMilliseconds -= 600_000;
        var run = own.EndlessRun;
        string area = opener.Name.Split('.')[0];
        foreach (var target in targets.Where(target => target.Name.StartsWith(area) && target.Parameters.Length > 1))
            for (int tries = 0; tries < TriesAtBattleEnd; tries++)
            {
                if (own.Battle?.Key != battle.Key || tries == 0)
                    intruder.Edit(console => console.Edit(player =>
                    {
                        player.Battle = battle;
                        player.EndlessRun = run;
                    }));
                own.Battle = battle;
                if (Strike(target, NextParameters(target)) is { } harm) return harm;
            }
        intruder.Edit(console => console.Edit(player => player.Battle = own.Battle = null));
        return null;
    }

    string? Strike(Target target, Dictionary<string, object?> given)
    {
        var answer = target.Call(intruder, given);
        bystander.Learn(answer.d);
        if (answer.Success) lastTaken[target.Name] = given;
        if (answer.Success && target.Name != Farewell) own = intruder.Account;
        bool askedForIt = target.Name == Rpc.Methods.Test.ErrorCode_MethodName;
        return !askedForIt && bystander.Harm(intruder, answer) is { } harm ? $"{target.Name} {harm}, given {Json.Write(given)}" : null;
    }

    Dictionary<string, object?> AnyParameters(Target target) =>
        target.Parameters.ToDictionary(parameter => parameter.Key, parameter => Any(parameter.Type));

    /// <summary>Hostile through and through, or in one place only: that gets further into a method.</summary>
    Dictionary<string, object?> NextParameters(Target target)
    {
        if (target.Parameters.Length == 0 || random.Next(4) == 0) return AnyParameters(target);

        var given = random.Next(3) == 0 && lastTaken.TryGetValue(target.Name, out var taken)
            ? new(taken)
            : target.Parameters.ToDictionary(parameter => parameter.Key, parameter => Likely(parameter.Key, parameter.Type));
        var (key, type) = target.Parameters[random.Next(target.Parameters.Length)];
        if (random.Next(3) > 0) given[key] = Any(type);
        return given;
    }

    /// <summary>What an honest client might send.</summary>
    object? Likely(string name, Type type)
    {
        if (name.StartsWith("helper")) return "";
        if (type == typeof(bool)) return false;
        if (type.IsValueType) return name is "teamIndex" or "pi" ? 0 : random.Next(4);
        if (type.IsAssignableTo(typeof(IDictionary))) return new Dictionary<string, int>();
        if (type != typeof(string)) return random.Next(2) == 0 ? Any(type) : Array.Empty<int>();
        if (own.Battle is { } battle && random.Next(5) > 0) return Pick([battle.Key, battle.Stage, battle.HelperId]);
        string card = Pick([.. own.Cards.Keys, ""]), recent = Pick([.. bystander.Ids.TakeLast(20), ""]);
        return Pick([card, recent, Pick(["1", "12", "101"]), $"{1001 + random.Next(300)}"]);
    }

    string Pick(string[] choices) => choices[random.Next(choices.Length)];

    /// <summary>Mostly of the right type, so that the method itself is reached.</summary>
    object? Any(Type type)
    {
        if (random.Next(20) == 0) return null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        var ids = bystander.Ids;
        string? live = ids.Count > 0 && random.Next(2) == 0 ? ids[random.Next(ids.Count)] : null;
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
