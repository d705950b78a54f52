namespace Pembra;

/// <summary>Fetches what is missing of an event's pictures and music, behind the loading screen of the dramas.</summary>
public class EventAssetsLoadingUI : DramaLoader
{
    public static void CheckEventAssetsDownload(DownloadAssetCallback callback)
    {
        ClearDramaLoader();
        if (EventAssetsHelper.GetEventAssetBundle() is [_, ..] missing) EnsureEventAssetsLoader().DownloadAssets(missing, callback);
        else callback(true);
    }

    public static DramaLoader EnsureEventAssetsLoader()
    {
        if (currentLoader.IsAlive()) return currentLoader;
        var screen = LoadingUI.Create(LoadingUIType.Drama);
        return currentLoader = screen.Node.Add(new EventAssetsLoadingUI { loading = screen });
    }
}
