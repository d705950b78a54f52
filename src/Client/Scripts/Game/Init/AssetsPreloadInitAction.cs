namespace Pembra;

/// <summary>Loads what the home screen shows and plays, so that it opens without a hitch.</summary>
public class AssetsPreloadInitAction() : InitAction(typeof(PostLoadInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        NotificationCenter.RaiseInitProgress(90);
        SceneObjectHelper.CreateUI("UI/Home/PreloadAsset", SceneManager.Instance.Node);
        SpritesCache.AddSpriteFramesFromAtlas("Menu");
        MusicManager.Instance.InitHomeMusic();
        MusicManager.Instance.InitMusic();
        MonsterDetailViewHelper.LoadViewedDataFromDisk();
        yield break;
    }
}
