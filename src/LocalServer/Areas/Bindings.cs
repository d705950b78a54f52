using Pembra.Rpc;
using static Pembra.Rpc.Methods.Auth;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The address that leads to this player from any device; empty for none.</summary>
    public string Email { get; set; } = "";
}

/// <summary>Whom an address leads to. It is filed under the address, in lower case.</summary>
[Document("binding")]
public sealed record Binding(string PlayerId);

/// <summary>Ties e-mail addresses to players, and moves a device to the player whose address it proves. It knows no other network.</summary>
sealed class Bindings(Store store, EmailCodes codes, Outbox outbox, Sayings sayings, Profiles profiles)
{
    const int LongestAddress = 254;

    /// <summary>Answers with the folder in which the letter lies, alike whether the address is bound or not.</summary>
    [Method(SendEmailCode_MethodName)]
    public string SendEmailCode(Account player, string email)
    {
        string address = AddressOf(SocialNetworks.Email, email);
        Dictionary<string, string> values = new() { ["code"] = codes.Issue(player, address), ["minutes"] = $"{EmailCodes.Minutes}" };
        string body = sayings.Text(player.Language, "letter_code_body", values).Replace("<br/>", "\n");
        outbox.Send(address, sayings.Text(player.Language, "letter_code_subject"), body);
        return outbox.Folder;
    }

    /// <summary>Only the owner of an address may learn whom it leads to.</summary>
    [Method(SnLookup_MethodName)]
    public Dictionary<string, UserProgress> SnLookup(Account player, SocialNetworks sn, string snuid, [Key("sntk")] string code = "")
    {
        if (store.Peek<Binding>(Proven(player, sn, snuid, code)) is not { } binding) return [];
        var linked = profiles.Find(binding.PlayerId)!;
        return new() { [linked.Id] = new() { Level = linked.Level, Nickname = linked.Name } };
    }

    [Method(SnBind_MethodName)]
    public string SnBind(
        Account player, Session session, SocialNetworks sn, string snuid, [Key("sntk")] string code, [Key("newPid")] string playerId)
    {
        string address = Proven(player, sn, snuid, code);
        string? linkedId = store.Peek<Binding>(address)?.PlayerId;
        if (playerId != (linkedId ?? player.Id)) throw new GameError(GameErrorCodes.SnBindFailed);

        if (linkedId is null) Bind(player, address);
        else if (linkedId != player.Id) MoveDevice(session, linkedId);
        codes.UseUp(player, address);
        return playerId;
    }

    public static SnBind? Of(Account player) =>
        player.Email == "" ? null : new() { Sn = SocialNetworks.Email, Snuid = player.Email, SnName = player.Email };

    void Bind(Account player, string address)
    {
        if (player.Email != "") throw new GameError(GameErrorCodes.AccountBindWithAnotherSnAccount);
        player.Email = address;
        store.Add(address, new Binding(player.Id));
    }

    // The player whom the device leaves stays on the server.
    void MoveDevice(Session session, string playerId)
    {
        var login = store.Peek<Login>(session.LoginId) ?? throw new GameError(GameErrorCodes.RotateToken, "this token names no device");
        store.Put(session.LoginId, login with { PlayerId = playerId });
    }

    string Proven(Account player, SocialNetworks network, string userId, string code)
    {
        string address = AddressOf(network, userId);
        codes.Check(player, address, code);
        return address;
    }

    static string AddressOf(SocialNetworks network, string userId) =>
        network == SocialNetworks.Email && userId.Length <= LongestAddress && GameUtils.IsEmail(userId)
            ? userId.ToLowerInvariant()
            : throw new GameError(GameErrorCodes.SnBindFailed, "no e-mail address");
}
