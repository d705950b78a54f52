namespace Pembra;

/// <summary>Stand-in until banners are built: the home screen gets one fixed banner, every other place none.</summary>
public class BannerView : Component
{
    public void Create(Navigation shownLocation, Action? callback)
    {
        Node.SetActive(shownLocation == Navigation.Home);
        if (!Node.ActiveSelf) callback?.Invoke();
    }

    void OpenStory() => Game.ShowDrama();
}
