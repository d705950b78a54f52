/*
 * Describes one banner row; the schedule comes from ScheduledConfig, and Navigation serves both
 * for the places where it shows and for the page it opens.
 */
using System.Text.Json.Serialization;

namespace Pembra;

public enum Navigation
{
    /// <summary>
    /// Each name takes its number from its position, from None at 0 to Auction at 19. Inserting a
    /// name in the middle would shift the later ones and change the meaning of stored numbers.
    /// </summary>
    None, Home, Gacha, Monster, Drama, Shop, EventHome1, Event, InviteCode, Raid, GuildEvent, Cash, StarterPack, Iap, Goods,
    BuyGoods, GuildChat, GuildRequest, PvpRecord, Auction,
    PlaceHolder20, PlaceHolder21, PlaceHolder22,
}

/// <summary>An advertising strip: where and when it shows, and where a tap leads.</summary>
public class BannerConfig : ScheduledConfig, Discriptive
{
    [JsonPropertyName("descId")] public string DescId { get; set; } = "";
    [JsonPropertyName("sl")] public List<Navigation> ShownLocation { get; set; } = [];
    [JsonPropertyName("toPage")] public Navigation ToPage { get; set; }
    [JsonPropertyName("toPageParam")] public string ToPageParam { get; set; } = "";
    [JsonPropertyName("order")] public int Order { get; set; } // the highest comes first
    [JsonPropertyName("domesticPicVersion")] public string DomesticPicVersion { get; set; } = "";
    [JsonPropertyName("daysOfWeek")] public List<int> DaysOfWeek { get; set; } = []; // Sunday is 0
    [JsonPropertyName("locale")] public string Locale { get; set; } = "";
    [JsonPropertyName("platforms")] public List<PlatformSku> Platforms { get; set; } = [];
    [JsonPropertyName("picVersion")] public int PicVersion { get; set; }
}
