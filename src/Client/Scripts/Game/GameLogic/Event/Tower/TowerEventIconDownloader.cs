namespace Pembra;

/// <summary>The picture of the event points, which every tower has its own of. Where there is none, the built-in one serves.</summary>
public static class TowerEventIconDownloader
{
    static (string File, Sprite Picture)? last; // every fallen enemy asks for it

    static TowerEventIconDownloader() => GameClient.Restarted += () => last = null;

    public static void RenderEventIconImg(Action<Sprite?> callback) =>
        checkDownload(callback, () => callback(ItemIconItemRender.GetCurrencySprite(Currency.EventSummonPoints)));

    /// <summary>The image is hidden until the picture is here.</summary>
    public static void ShowOn(Image image)
    {
        image.Node.SetActive(false);
        RenderEventIconImg(picture =>
        {
            if (!image.IsAlive()) return;
            image.Sprite = picture;
            image.Node.SetActive(true);
        });
    }

    public static void RenderEventIconTexture(Action<Texture?> callback) => checkDownload(picture => callback(picture.Texture), () => callback(null));

    static void checkDownload(Action<Sprite> callback, Action failed)
    {
        var row = EventManager.GetCurrentEventConfig(true);
        string file = $"EventPoint_{row?.AssetsId ?? $"{GameConst.EventPointIconVersion}"}.png";
        if (row is { EventType: not EventType.Tower }) failed();
        else if (last is { } known && known.File == file) callback(known.Picture);
        else CdnPictures.Load(EventManager.PictureKind, file, picture =>
        {
            last = (file, picture);
            callback(picture);
        }, failed);
    }
}
