namespace Pembra;

/// <summary>A screen with a strip of banners above its list; without banners the list takes the strip's room.</summary>
public class TopBannerScreen : SceneScreen
{
    public SceneObject BannerContainer = null!;
    public BaseList ItemList = null!;
    public float space = 20;

    protected BannerView? bannerView { get; private set; }
    protected bool bannerViewHidden { get; private set; }

    public void renderBanner(Navigation location, bool show)
    {
        bannerViewHidden = !show;
        bannerView?.Node.Destroy();
        bannerView = show ? SceneObjectHelper.CreateUI<BannerView>("UI/Banner/BannerView", BannerContainer) : null;
        ShowStrip(bannerView != null);
        bannerView?.Node.MoveToBack();
        bannerView?.Create(location, () => ShowStrip(false));
    }

    void ShowStrip(bool show)
    {
        if (BannerContainer.ActiveSelf == show) return;

        float room = (BannerContainer.Height + space) * (show ? -1 : 1);
        BannerContainer.SetActive(show);
        ItemList.Node.OffsetMax += new Vector2(0, room);
        ItemList.ReloadDataAndScrollToOriginIndex(); // other rows are in sight now, and the list ends elsewhere
    }
}
