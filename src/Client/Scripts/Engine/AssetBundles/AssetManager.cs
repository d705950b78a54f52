/*
 * Loads built-in assets by path and builds the paths from fixed folders and a name. The picture
 * getters put their folder in front and pass the path to Load, while GetRewardSprite first picks
 * the place from the name's beginning.
 */
namespace Pembra;

/// <summary>The assets that ship with the game, and where the standard pictures lie among them.</summary>
public static class AssetManager
{
    public const string MonsterResourceDir = "Textures/Monster/";
    public const string ItemResourceDir = "Textures/Item/";
    public const string ShopItemResourceDir = "Textures/Shop/";

    public static T? Load<T>(string? path) where T : class, IAsset<T> => Assets.Load<T>(path);

    public static Sprite? GetMonsterSprite(string name) => Load<Sprite>(MonsterResourceDir + name);
    public static Sprite? GetItemResourceSprite(string name) => Load<Sprite>(ItemResourceDir + name);
    public static Sprite? GetShopItemResourceSprite(string name) => Load<Sprite>(ShopItemResourceDir + name);

    public static Sprite? GetRewardSprite(string itemName)
    {
        if (itemName.StartsWith("monster_", StringComparison.Ordinal)) return GetMonsterSprite(itemName);
        if (itemName.StartsWith("item_", StringComparison.Ordinal)) return GetItemResourceSprite(itemName);
        // Other names are found only while an atlas that contains them is held in SpritesCache.
        // The prefixes above are case-sensitive, so "Item_1" ends up here too.
        return SpritesCache.GetSpriteFrame(itemName);
    }

    /// <summary>
    /// The locale "en" and the key "title" give "en_title".
    /// </summary>
    public static string GetAssetKeyWithLocale(string locale, string locKey) => $"{locale}_{locKey}";
}

public static class AssetURL
{
    public const string UIPath = "UI/", TexturePath = "Textures/", VFXPath = "VFX/", DataPath = "Config/";

    /// <summary>
    /// UI("Shop") gives "UI/Shop", and UI("Shop", "Menu") gives "UI/Menu/Shop".
    /// </summary>
    public static string UI(string key, string? module = null) => string.IsNullOrEmpty(module) ? UIPath + key : $"{UIPath}{module}/{key}";
    public static string Image(string key) => TexturePath + key;
    public static string VFX(string key) => VFXPath + key;
    public static string Data(string key) => DataPath + key;
}
