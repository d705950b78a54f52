using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Of the banners that the calendar has on today, those that lead this player somewhere.</summary>
sealed class Banners(GameTables tables, Calendar calendar, Rations rations, Levels levels, Offers offers)
{
    const string StoryOver = "end";

    [Method(Methods.User.CalculateBanners_MethodName, IsQuiet = true)]
    public List<string> CalculateBanners(Account player) =>
        [.. calendar.Banners().Where(banner => Suits(player, banner)).Select(banner => banner.DescId)];

    bool Suits(Account player, BannerConfig banner) => banner.ToPage switch
    {
        Navigation.Drama => banner.ToPageParam == Tale(player),
        Navigation.Raid or Navigation.GuildEvent => levels.Of(player) >= calendar.Event().Event!.MinUserLevel,
        Navigation.BuyGoods => rations.Left(player).GetValueOrDefault(banner.ToPageParam, 1) > 0,
        Navigation.StarterPack or Navigation.Iap => offers.IsOnSale(player, banner.ToPageParam),
        _ => true,
    };

    // The chapter ahead where it has a banner of its own; else none, which is the banner for any chapter.
    string Tale(Account player)
    {
        var episode = tables.MainEpisodeMap.findById($"{player.LastEpisode + 1}");
        string chapter = tables.MainSectionMap.findById(episode?.SecDescId)?.ChapDescId ?? StoryOver;
        return tables.BannerMap.allValue.Any(row => row.ToPage == Navigation.Drama && row.ToPageParam == chapter) ? chapter : "";
    }
}
