using System.Security.Cryptography;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>A device's way in to its player.</summary>
[Document("login"), Index(nameof(PlayerId))]
public sealed record Login(string PlayerId, byte[] Salt, byte[] PasswordHash);

/// <summary>Registers devices and gives them tokens.</summary>
sealed class Auth(Store store, Sessions sessions, Newcomers newcomers)
{
    const int UserIdLength = 24;

    /// <summary>A device that asks with the same password again never heard the first answer, and gets the account of that time.</summary>
    [Method(Methods.Auth.RegisterDevice_MethodName)]
    public DeviceAccount RegisterDevice([Key("passwd")] string password, string? deviceId = null)
    {
        if (password.Length is 0 or > 200) throw new GameError(GameErrorCodes.BadRequest, "a password has 1 to 200 characters");

        string userId = deviceId is null ? NewUserId() : Sessions.Digest($"{deviceId} {password}")[..UserIdLength];
        if (store.Peek<Login>(userId) is { } known) return new() { userId = userId, aid = known.PlayerId };

        var player = newcomers.Welcome();
        return new() { userId = AddLogin(player.Id, password, userId), aid = player.Id };
    }

    [Method(Methods.Auth.IssueToken_MethodName)]
    public IssueToken IssueToken(string userId, [Key("passwd")] string password)
    {
        var login = store.Find<Login>(userId);
        if (login is null || !CryptographicOperations.FixedTimeEquals(login.PasswordHash, AccountProof.Hash(password, login.Salt)))
            throw new GameError(GameErrorCodes.IncorrectAuth);

        var player = store.Find<Account>(login.PlayerId) ?? throw new GameError(GameErrorCodes.AccountNotExist);
        var (token, expires) = sessions.Open(player, userId);
        return new() { token = token, expires = expires, aid = player.Id, playerId = player.Id };
    }

    /// <summary>Lets a device make sure that this server knows its account, before it says the password.</summary>
    [Method(Methods.Auth.ProveAccount_MethodName)]
    public AccountProof ProveAccount(string userId, string challenge) =>
        store.Peek<Login>(userId) is { } login ? AccountProof.For(login.PasswordHash, login.Salt, challenge) : new();

    /// <summary>One more way into an account; gives its user id.</summary>
    public string AddLogin(string playerId, string password) => AddLogin(playerId, password, NewUserId());

    string AddLogin(string playerId, string password, string userId)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(16);
        store.Add(userId, new Login(playerId, salt, AccountProof.Hash(password, salt)));
        return userId;
    }

    static string NewUserId() => RandomNumberGenerator.GetHexString(UserIdLength, lowercase: true);
}
