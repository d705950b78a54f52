using System.Globalization;
using System.Text.Json.Serialization;

namespace Pembra;

public enum ItemType
{
    GutsRecovery, GachaTicket, ReviveItem, Trap, Package, Exp,
    PlaceHolder1, PlaceHolder2, PlaceHolder3, PlaceHolder4, PlaceHolder5, PlaceHolder6, PlaceHolder7, PlaceHolder8, PlaceHolder9,
}

/// <summary>A kind of item.</summary>
public class ItemsConfig : Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("type")] public ItemType Type { get; set; }
    [JsonPropertyName("params")] public string Params { get; set; } = ""; // energy items: 20 or 50%
    [JsonPropertyName("order")] public int Order { get; set; } // -1: not listed
    [JsonPropertyName("picVersion")] public int PicVersion { get; set; } // above 0: the picture is downloaded
    [JsonPropertyName("descriptionJp")] public string DescriptionJp { get; set; } = "";
    [JsonPropertyName("nameJp")] public string NameJp { get; set; } = "";

    /// <summary>The energy that so many of it give, in points or in percent of the maximum; null when its parameters name none.</summary>
    public (int Amount, bool IsPercent)? Recovery(int count)
    {
        string gain = Params.Split(';')[0];
        bool isPercent = gain.EndsWith('%');
        return int.TryParse(isPercent ? gain[..^1] : gain, CultureInfo.InvariantCulture, out int amount)
            ? (amount * count, isPercent)
            : null;
    }
}
