/*
 * Shows a monster's picture as a sprite. SetIDData turns the card style and id into a resource
 * path and has the base class load it; LoadAssetComplete then decides by clearType what a missing
 * picture looks like. The static path methods serve MonsterRawImage as well.
 */
namespace Pembra;

public enum MonsterCardType { ICON, SD, DRAMA, HD, ICON_ANDROID, Team, Silhouette }

/// <summary>What a monster's image does when its picture is missing.</summary>
public enum ImageClearType { None, Clear, Use_Default }

/// <summary>A monster's picture in one of the card styles, as a sprite.</summary>
public class MonsterImage : AssetImage
{
    public MonsterCardType cardType;
    public ImageClearType clearType = ImageClearType.Use_Default;

    /// <summary>
    /// Holds the whole path, not the bare id: "7" in the SD style is kept as "Cards/SD/7".
    /// </summary>
    public string assetID { get; private set; } = "";
    public float scale { get; private set; } = 1;

    public static string GetResourceFolderPath(MonsterCardType type) => type switch
    {
        MonsterCardType.ICON => "Cards/Icons/",
        MonsterCardType.SD => "Cards/SD/",
        MonsterCardType.DRAMA => "Cards/Drama/",
        MonsterCardType.HD => "Cards/HD/",
        MonsterCardType.ICON_ANDROID => "Cards/Android/",
        MonsterCardType.Team => "Cards/Team/",
        MonsterCardType.Silhouette => "Cards/Shadow/",
        _ => "",
    };

    public static string GetResourcePath(MonsterCardType type, string assetName) => GetResourceFolderPath(type) + assetName;

    public static string GetDefaultResourcePath(MonsterCardType type) => GetResourcePath(type, "default");

    public void SetIDData(string id, bool forceUpdate = false)
    {
        string path = GetResourcePath(cardType, id);
        // The style is part of the path, so the same id loads again after cardType has changed.
        if (forceUpdate || path != assetID) SetImageData(assetID = path);
    }

    public void SetScale(float value)
    {
        scale = value;
        Node.LocalScale = new(value, value, 1);
    }

    public void SetImageActive(bool flag) => Node.SetActive(flag);

    protected override void LoadAssetComplete(object? loaded)
    {
        // Only Clear hides the node, and the next picture that loads shows it again.
        SetImageActive(loaded != null || clearType != ImageClearType.Clear);
        // The default is set directly, so assetID still names the picture that was asked for. With
        // None the sprite is left alone.
        if (loaded == null && clearType == ImageClearType.Use_Default) Sprite = AssetManager.Load<Sprite>(GetDefaultResourcePath(cardType));
    }
}
