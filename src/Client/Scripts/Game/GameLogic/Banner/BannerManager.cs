namespace Pembra;

/// <summary>Stand-in until banners are built: it knows only the built-in login banner.</summary>
public class BannerManager : SceneSingleton<BannerManager>
{
    public void GetLoginRewardBanner(string bannerId, Action<Texture> callback)
    {
        if (Assets.Load<Texture>("Textures/HomeBG/1") is { } picture) callback(picture);
    }

    public void CheckRefresh(string paramId, Navigation checker) { }
}
