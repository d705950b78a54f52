using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>The entries of an answer's side data. They travel by name.</summary>
public enum ClientEventType
{
    AchievementAccomplished, RenewToken, SyncEnergy, RewardMessage, GuildMessage, FriendMessage, FriendChange, Achieve,
    SyncPvpEnergy, MyBid, MySale, SyncWallet, GuildChange,
}

/// <summary>The server's answer to a call, and the caller's wishes for the error window.</summary>
public class RawResponse
{
    public JsonElement? d { get; set; }
    public int errCode { get; set; }
    public string errMsg { get; set => field = value ?? ""; } = "";
    public string? debug { get; set; }
    public Dictionary<string, string>? eps { get; set; }
    public Dictionary<string, JsonElement>? ext { get; set; }

    /// <summary>Runs when the error window closes, or at once when there is none.</summary>
    [JsonIgnore] public Action? ErrorWindowCloseCallback { get; set; }
    [JsonIgnore] public bool IgnoreErrorWindow { get; set; }
    [JsonIgnore] public bool UseDefaultErrorTitle { get; set; } = true;
    [JsonIgnore] public string ServiceMethod { get; set; } = "";

    [JsonIgnore] public bool Success => errCode == 0;
    [JsonIgnore] public bool isGameLogicError => errCode >= 1000;
    [JsonIgnore] public bool HasErrorWindow => isGameLogicError && !IgnoreErrorWindow && VLoc.Exists("dialog", $"RPCError_{errCode}");

    /// <summary>The result as <typeparamref name="T"/>; its default when the answer has none.</summary>
    public T DataAsObject<T>() => typeof(T) == typeof(RawResponse) ? (T)(object)this : Read<T>(d);

    public bool TryDataAsObject<T>(out T value)
    {
        try
        {
            value = DataAsObject<T>();
            return true;
        }
        catch (JsonException)
        {
            value = default!;
            return false;
        }
    }

    public T GetField<T>(string name) => GetTokenField<T>(d, name);

    public static T GetTokenField<T>(JsonElement? token, string key) =>
        Read<T>(token is { ValueKind: JsonValueKind.Object } map && map.TryGetProperty(key, out var member) ? member : null);

    static T Read<T>(JsonElement? value) =>
        value is { ValueKind: not (JsonValueKind.Null or JsonValueKind.Undefined) } json ? json.Deserialize<T>(Json.Options)! : default!;
}
