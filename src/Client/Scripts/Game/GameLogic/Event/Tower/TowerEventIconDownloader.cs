namespace Pembra;

/// <summary>Stand-in until events are built: their points have the one built-in icon.</summary>
public static class TowerEventIconDownloader
{
    public static void RenderEventIconImg(Action<Sprite?> callback) => callback(ItemIconItemRender.GetCurrencySprite(Currency.EventSummonPoints));

    public static void RenderEventIconTexture(Action<Texture?> callback) => callback(null);
}
