namespace Pembra;

/// <summary>Stand-in until banners are built: it only knows where a banner or a notification leads.</summary>
public static class BannerItemRender
{
    public static bool JumpToPage(int page)
    {
        Action? jump = (Navigation)page switch
        {
            Navigation.Home => Game.ShowHome,
            Navigation.Gacha => Game.ShowGacha,
            Navigation.Monster => Game.ShowMonster,
            Navigation.Drama => Game.ShowDrama,
            Navigation.Shop => Game.ShowShop,
            Navigation.Raid or Navigation.GuildEvent => EventManager.EnterEventScreen,
            Navigation.Goods => Game.ShowGoods,
            _ => null,
        };
        jump?.Invoke();
        return jump != null;
    }
}
