using System.Security.Cryptography;
using System.Text;

namespace Pembra.Server;

/// <summary>What a token stands for. It is filed under the token's digest; the token itself is kept nowhere.</summary>
[Document("session")]
public sealed class Session
{
    public string PlayerId { get; set; } = "";
    public string LoginId { get; set; } = "";
    public string DeviceId { get; set; } = "";
    public long Expires { get; set; }
}

/// <summary>Hands out tokens and decides whom they let in.</summary>
public sealed class Sessions(Store store, ServerClock clock)
{
    const long Minute = 60, Week = 7 * 24 * 60 * Minute;
    internal const long Lifetime = 12 * Week; // a game that wakes on a laptop after weeks is still let in, while its calendar lasts
    const int KeptPerPlayer = 8;

    /// <summary>A device whose token ran out goes on as what it was: one that lost the account to another has to load it first.</summary>
    public (string Token, long Expires) Open(Account player, string loginId = "")
    {
        // The first version's sessions name no login.
        var own = player.Sessions.Select(store.Peek<Session>).LastOrDefault(session => session?.LoginId == loginId || session?.LoginId == "");
        string token = RandomNumberGenerator.GetHexString(48, lowercase: true);
        var session = store.Add(Digest(token),
            new Session { PlayerId = player.Id, LoginId = loginId, DeviceId = own?.DeviceId ?? "", Expires = clock.Seconds + Lifetime });
        player.Sessions.Add(Digest(token));
        if (player.Sessions.Count > KeptPerPlayer)
        {
            store.Remove<Session>(player.Sessions[0]);
            player.Sessions.RemoveAt(0);
        }
        return (token, session.Expires);
    }

    public Session Find(string? token) =>
        token != null && store.Find<Session>(Digest(token)) is { } session && session.Expires > clock.Seconds
            ? session
            : throw new GameError(GameErrorCodes.BadToken);

    /// <summary>A load is always let in: it is how a device takes the account over, and how a banned player learns why.</summary>
    public Account Admit(Session session, bool toLoad)
    {
        var player = store.Find<Account>(session.PlayerId) ?? throw new GameError(GameErrorCodes.BadToken);
        if (HasMovedOn(session)) throw new GameError(GameErrorCodes.BadToken);
        if (!toLoad && player.BannedUntil > clock.Seconds) throw new GameError(GameErrorCodes.PlayerBanned);
        if (!toLoad && player.DeviceId != session.DeviceId) throw new GameError(GameErrorCodes.PlayerLoginOnAnotherDevice);
        if (session.Expires - clock.Seconds < Lifetime - Week) player.Tell(ClientEventType.RenewToken, true);
        return player;
    }

    /// <summary>Only once it is known what the call itself has changed.</summary>
    public void NoteCall(Account player)
    {
        if (clock.Seconds - player.LastCall >= Minute) player.LastCall = clock.Seconds;
    }

    // The device leads to another player now, even when it never heard so. The first version's sessions name no login.
    bool HasMovedOn(Session session) =>
        session.LoginId != "" && store.Peek<Login>(session.LoginId) is { } login && login.PlayerId != session.PlayerId;

    /// <summary>All that is kept of a secret.</summary>
    internal static string Digest(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
