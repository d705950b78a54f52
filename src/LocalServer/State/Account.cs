using System.Text.Json;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>
/// All that the server knows of one player. An area adds what it alone needs in a part of its own;
/// a new property starts with its initial value in saved games too, one that goes needs a step in <see cref="Upgrades"/>.
/// Times are unix seconds.
/// </summary>
[Document("account")]
public sealed partial class Account
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public long Xp { get; set; }
    public int UtcOffsetMinutes { get; set; }
    public LocaleCode Language { get; set; } = LocaleCode.EN_US;
    public List<Rpc.PushNotificationType> MutedNotifications { get; set; } = [];
    public int LoginDays { get; set; }
    public long LastLogin { get; set; }

    /// <summary>The last call, to the minute: a game may stay open for days after its login.</summary>
    public long LastCall { get; set; }

    /// <summary>The device that loaded the account last; only that one may play it.</summary>
    public string DeviceId { get; set; } = "";
    public List<string> Sessions { get; set; } = [];
    public long BannedAt { get; set; }
    public long BannedUntil { get; set; }
    public BanReason BanReason { get; set; }

    // Changed through Wallets and Energies.
    public Dictionary<Currency, int> Wallet { get; set; } = [];
    public Dictionary<Currency, List<PlayLog>> WalletLogs { get; set; } = [];
    public Rpc.RegeneratingData Energy { get; set; } = new();
    public Rpc.RegeneratingData PvpEnergy { get; set; } = new();

    // Changed through Bags. Cards go by their own id, the others by the id of their kind.
    public Dictionary<string, Monster> Cards { get; set; } = [];
    public Dictionary<string, int> Magas { get; set; } = [];
    public Dictionary<string, int> Items { get; set; } = [];
    public Dictionary<string, Album> Album { get; set; } = [];
    public int LastCardId { get; set; }
    public int BagCapacity { get; set; }
    public int BagEnlargements { get; set; }

    // Card ids by team number, the leader first.
    public Dictionary<int, List<string>> Parties { get; set; } = [];
    public Dictionary<int, List<string>> Backs { get; set; } = [];
    public Dictionary<int, List<string>> PvpParties { get; set; } = [];
    public Dictionary<int, List<string>> PvpBacks { get; set; } = [];
    public Dictionary<int, string> PartyNames { get; set; } = [];
    public Dictionary<int, string> PvpPartyNames { get; set; } = [];
    public string AvatarCardId { get; set; } = "";
    public int Strength { get; set; }
    public int AttackStrength { get; set; }
    public int DefenceStrength { get; set; }

    public int LastEpisode { get; set; }
    public Dictionary<int, int> EpisodeStars { get; set; } = [];

    /// <summary>The highest episode done in each side story.</summary>
    public Dictionary<string, int> SubSections { get; set; } = [];

    /// <summary>The step at which each tutorial series stands; "-1" when it is over.</summary>
    public Dictionary<string, string> Tutorial { get; set; } = [];

    public Dictionary<ClientEventType, JsonElement> SideData { get; set; } = [];

    /// <summary>Rides on this player's next answer, be it to the call under way or to one days later.</summary>
    public void Tell(ClientEventType entry, object value) => SideData[entry] = JsonSerializer.SerializeToElement(value, Json.Options);
}
