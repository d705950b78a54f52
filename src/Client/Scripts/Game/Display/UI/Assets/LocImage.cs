/*
 * Swaps the template's picture for one in the player's language, at creation or when the key is
 * set.
 */
namespace Pembra;

/// <summary>A built-in picture in the player's language. The template shows the English one.</summary>
public class LocImage : Image
{
    public string defaultLocImageDir = AssetLocImage.defaultLocImageDir;
    public string LocKey = "";
    public bool ResetForDefaultLocale;

    protected override void Created()
    {
        if (LocKey != "") Localize(LocManager.DefaultLocale);
    }

    public void Localize(string locale)
    {
        // With ResetForDefaultLocale off, this locale keeps whatever sprite is showing.
        if (locale == LocManager.kDefaultLanguageLocale && !ResetForDefaultLocale) return;

        // Tries the locale's picture, then the one under the plain key, then keeps the present
        // sprite.
        Sprite = Assets.Optional<Sprite>(defaultLocImageDir + AssetManager.GetAssetKeyWithLocale(locale, LocKey))
            ?? AssetManager.Load<Sprite>(defaultLocImageDir + LocKey) ?? Sprite;
    }

    public void SetLocaleKey(string locKey, string? locale = null)
    {
        LocKey = locKey;
        Localize(locale ?? LocManager.DefaultLocale);
    }
}
