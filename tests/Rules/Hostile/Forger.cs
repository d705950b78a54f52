using System.Text.Json;
using System.Text.Json.Nodes;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>
/// A player who makes honest calls, and before each one tries its forgeries: the same call with one parameter changed, sent twice,
/// or sent by a stranger. Each forgery is undone, so all of them meet the state in which the honest call is accepted.
/// </summary>
sealed class Forger(LocalServer server, OtherPlayer player, Bystander bystander, Random random, HashSet<string> accepted)
{
    static readonly Dictionary<string, Intruder.Target> Served = Intruder.ServedMethods.ToDictionary(target => target.Name);
    static readonly string[] Parameterless =
        [.. Served.Keys.Where(name => Served[name].Parameters is [] && name != Rpc.Methods.User.DeleteAccount_MethodName)];
    static readonly string[] Texts = [.. Intruder.Texts, " ", "-1", "0", "01", "2147483648", "a;b[3]", "{0}<b>", "\0\n", "%_", "🐇"];
    static readonly long[] Numbers = [.. Intruder.Numbers.Distinct(), 10, 99, 1_000_000, long.MaxValue, long.MinValue];
    static readonly int ForgeriesOfParameter = Runs.Count(few: 4, all: 150), IdsTried = Runs.Count(few: 3, all: 15);
    static readonly int CallsAfterwards = Runs.Count(few: 1, all: 3);

    readonly List<(string Method, Dictionary<string, object?> Given)> past = [];

    public OtherPlayer Player => player;

    /// <summary>Calls these methods, parted by blanks, that take no parameters.</summary>
    public void CallAll(string methods) => Array.ForEach(methods.Split(' '), method => Call(method));

    public T Call<T>(string method, object? parameters = null) => Call(method, parameters).DataAsObject<T>();

    /// <param name="parameters">An object with a property for each.</param>
    public RawResponse Call(string method, object? parameters = null) => CallAfresh(method, () => parameters ?? new { });

    /// <param name="parameters">Asked before every try: for what the server counts in its memory, where nothing is undone.</param>
    public RawResponse CallAfresh(string method, Func<object> parameters)
    {
        Dictionary<string, object?> Honest() => Json.Convert<Dictionary<string, object?>>(parameters())!;

        var honest = Honest();
        var keys = Served[method].Parameters.Select(parameter => parameter.Key).ToHashSet();
        Assert.True(keys.SetEquals(honest.Keys), $"{method} takes {string.Join(", ", keys)}");
        bystander.Settle();
        foreach (var (key, value) in honest)
            foreach (var forgery in Forgeries(JsonSerializer.SerializeToNode(value)).OrderBy(_ => random.Next()).Take(ForgeriesOfParameter))
                Undone(() => Forge(method, new(Honest()) { [key] = forgery }));
        Undone(() => Replay(method, Honest()));
        Undone(() => Steal(method, Honest()));

        var answer = player.Call(method, honest = Honest());
        bystander.Learn(answer.d);
        past.Add((method, honest));
        accepted.Add(method);
        return answer;
    }

    /// <summary>A forgery that is accepted must not spoil later calls either, the player's own or another's.</summary>
    void Forge(string method, Dictionary<string, object?> given)
    {
        string story = Told(method, given);
        if (!Strike(bystander, player, method, given, story)) return;

        List<(string, Dictionary<string, object?>)> later =
        [
            .. past.OrderBy(_ => random.Next()).Take(CallsAfterwards),
            .. random.GetItems(Parameterless, CallsAfterwards).Select(name => (name, new Dictionary<string, object?>())),
            (Rpc.Methods.User.Load_MethodName, []),
        ];
        foreach (var (next, nextGiven) in later) Strike(bystander, player, next, nextGiven, story += $", then {Told(next, nextGiven)}");
        bystander.Player.Call(Rpc.Methods.Friend.GetFriendDetail_MethodName, new() { ["id"] = player.Id });
    }

    void Replay(string method, Dictionary<string, object?> given)
    {
        for (int time = 1; time <= 2; time++) Strike(bystander, player, method, given, $"{Told(method, given)}, time {time}");
    }

    void Steal(string method, Dictionary<string, object?> given)
    {
        if (method == Rpc.Methods.Iap.VerifyTransaction_MethodName) return; // whoever shows a receipt, its own player gets the goods
        var victim = new Bystander(server, player);
        victim.Settle();
        Strike(victim, bystander.Player, method, given, $"A stranger's {Told(method, given)}");
    }

    static bool Strike(Bystander victim, OtherPlayer caller, string method, Dictionary<string, object?> given, string story)
    {
        var answer = caller.Try(method, given);
        if (victim.Harm(caller, answer) is { } harm) Assert.Fail($"{story}: {harm}");
        return answer.Success;
    }

    static string Told(string method, Dictionary<string, object?> given) => $"{method} {Json.Write(given)}";

    void Undone(Action work) => server.Get<Store>().Try(() =>
    {
        work();
        throw new GameError(GameErrorCodes.BadRequest);
    });

    /// <summary>Values of the same shape that differ in one place, and none at all.</summary>
    IEnumerable<JsonNode?> Forgeries(JsonNode? honest) => honest switch
    {
        JsonArray list => [null, new JsonArray(), Listed([.. list, .. list]), .. ForgedLists(list)],
        JsonObject map => [null, new JsonObject(), .. map.SelectMany(member => ForgedMaps(map, member.Key))],
        _ => honest?.GetValueKind() switch
        {
            JsonValueKind.True or JsonValueKind.False => [null, !(bool)honest],
            JsonValueKind.Number => [null, (long)honest - 1, (long)honest + 1, -(long)honest, .. Numbers],
            _ => [null, $"{honest} ", .. AnyTexts()],
        },
    };

    IEnumerable<JsonNode> ForgedLists(JsonArray list) => Forgeries(list.FirstOrDefault())
        .SelectMany(entry => new[] { Listed([entry, .. list.Skip(1)]), Listed([.. list, entry]) });

    IEnumerable<JsonNode> ForgedMaps(JsonObject map, string key)
    {
        foreach (var value in Forgeries(map[key])) yield return With(key, value);
        foreach (string other in AnyTexts()) yield return With(other, map[key]);

        JsonNode With(string name, JsonNode? value)
        {
            var copy = map.DeepClone().AsObject();
            copy.Remove(key);
            copy[name] = value?.DeepClone();
            return copy;
        }
    }

    IEnumerable<string> AnyTexts() =>
        [.. Texts, player.Id, bystander.Player.Id, .. random.GetItems([.. bystander.Ids], IdsTried), .. bystander.Ids.TakeLast(IdsTried)];

    static JsonArray Listed(JsonNode?[] entries) => [.. entries.Select(entry => entry?.DeepClone())];
}
