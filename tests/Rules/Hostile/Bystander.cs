using System.Text.Json;
using System.Text.RegularExpressions;
using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>A player whose ids an attacker knows, and whose account no call of another may change.</summary>
sealed class Bystander(LocalServer server, OtherPlayer player)
{
    /// <summary>The parts of an account that the rules let other players change.</summary>
    static readonly string[] OpenToOthers =
    [
        nameof(Account.SideData),
        nameof(Account.Deeds), // a sale or a friendship counts for both
    ];

    static readonly Regex IdName = new("(ids?|key|^sk)$", RegexOptions.IgnoreCase);

    readonly HashSet<string> known = [];
    JsonElement before;

    public OtherPlayer Player => player;

    /// <summary>Those in the account, and those in the answers that were overheard.</summary>
    public List<string> Ids { get; } = [];

    /// <summary>The account must stay as it is now.</summary>
    public void Settle() => Learn(before = Snapshot());

    /// <summary>What went wrong in somebody else's call, for the bystander or for the caller; else null.</summary>
    public string? Harm(OtherPlayer caller, RawResponse answer)
    {
        if (answer.errCode == (int)GameErrorCodes.InternalError) return "failed";
        if (!answer.Success) return null;

        var changed = Snapshot().EnumerateObject()
            .Where(part => !OpenToOthers.Contains(part.Name) && !JsonElement.DeepEquals(part.Value, before.GetProperty(part.Name)));
        if (changed.Select(part => part.Name).FirstOrDefault() is { } name) return $"changed another player's {name}";
        if (AccountOf(caller) is not { } own) return null;

        int[] amounts = [.. own.Wallet.Values, .. own.Items.Values, .. own.Magas.Values, own.Energy.Count, own.Strength];
        if (amounts.Min() < 0) return "left an amount below zero";
        var members = new[] { own.Parties, own.Backs, own.PvpParties, own.PvpBacks }.SelectMany(teams => teams.Values).SelectMany(team => team);
        var inSlots = own.Cards.Values.SelectMany(card => card.Entanglements ?? []);
        return members.Concat(inSlots).All(own.Cards.ContainsKey) ? null : "left a team or a slot with a card that is gone";
    }

    /// <summary>Ids are the keys of maps, and the values whose name says so.</summary>
    public void Learn(JsonElement? value, bool isId = false)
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
        if (known.Add(id)) Ids.Add(id);
    }

    JsonElement Snapshot() => JsonElement.Parse(Json.Bytes(AccountOf(player)));

    Account? AccountOf(OtherPlayer somebody)
    {
        var store = server.Get<Store>();
        return store.Transact(() => store.Peek<Account>(somebody.Id));
    }
}
