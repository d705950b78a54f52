using System.Text.Json;
using System.Text.Json.Serialization;

namespace Pembra;

/// <summary>Reads unix seconds as a time in the player's zone.</summary>
public sealed class ZonedDateTimeConverter : JsonConverter<ZonedDateTime>
{
    public override ZonedDateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var token = JsonElement.ParseValue(ref reader);
        try
        {
            return GameTimeZoneInfo.Current.fromUnixTime(token.GetInt64());
        }
        catch (Exception e) when (e is InvalidOperationException or FormatException or ArgumentException or OverflowException)
        {
            throw new FormatException($"ZonedDateTime format error {token}", e);
        }
    }

    public override void Write(Utf8JsonWriter writer, ZonedDateTime value, JsonSerializerOptions options) =>
        throw new NotSupportedException("no need!");
}
