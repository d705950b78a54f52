namespace Pembra;

/// <summary>The picture of one reward, item or currency.</summary>
public class ShopItemIconItemRender : ItemRender
{
    public const string TemplatePath = "UI/ShopAndInventory/ShopItemIconItemRender";

    public Image ItemBG = null!, ItemImg = null!;

    int request; // counts what the cell was asked to show: a late picture of an earlier request is dropped

    public static string ItemCdnPath => CdnPictures.FolderOf("Item");

    /// <summary>An item whose picture is not built in is fetched from the content server.</summary>
    public bool EnableLoadingFromCdn { get; set; } = true;

    /// <summary>An icon on its background that fills the holder.</summary>
    public static ShopItemIconItemRender CreateFramed(SceneObject holder)
    {
        var icon = SceneObjectHelper.CreateStretchUI<ShopItemIconItemRender>(TemplatePath, holder)!;
        icon.UseShopAndInventoryBG();
        return icon;
    }

    public void UseShopAndInventoryBG() => ItemBG.Node.SetActive(true);

    /// <summary>Takes a <see cref="BattleReward"/> or a reward text.</summary>
    public override void setData(object? data)
    {
        var reward = data is string text ? BattleReward.Parse(text) : data as BattleReward;
        if (reward is null) return;
        base.setData(data);
        var show = Begin();
        switch (reward.Type)
        {
            case RewardType.Item: ShowItem(reward, show); break;
            case RewardType.EventSummonPoints: TowerEventIconDownloader.RenderEventIconImg(show); break;
            case RewardType.Gacha10: show(AssetManager.GetItemResourceSprite("Item_gacha10")); break;
            case RewardType.Ability: show(SpritesCache.GetSpriteFrame("Share.v2.ability_icon")); break;
            default: show(ItemIconItemRender.GetCurrencySprite(reward.Currency ?? 0)); break;
        }
    }

    /// <summary>Shows the picture of a pack of gold.</summary>
    public void ReloadGoldImage(string goldId)
    {
        var show = Begin();
        if (GameConfig.IapItemMap.findById(goldId) is { PicVersion: > 0 } row)
            CdnPictures.Load("Iap", $"iap_{row.DescId}_{row.PicVersion}.png", show);
        else show(ItemIconItemRender.GetCurrencySprite(Currency.Gold));
    }

    /// <summary>Hides the last picture, and gives the way to show the next.</summary>
    Action<Sprite?> Begin()
    {
        int own = ++request;
        ItemImg.Node.SetActive(false);
        return picture =>
        {
            if (own != request || !this.IsAlive()) return;
            ItemImg.Sprite = picture;
            ItemImg.Node.SetActive(picture != null);
        };
    }

    void ShowItem(BattleReward reward, Action<Sprite?> show)
    {
        string picture = AssetManager.ItemResourceDir + reward.FullName;
        var heap = reward.RewardCount > 0 ? Assets.Optional<Sprite>($"{picture}x{reward.RewardCount}") : null;
        if ((heap ?? Assets.Optional<Sprite>(picture)) is { } builtIn) show(builtIn);
        else if (EnableLoadingFromCdn)
        {
            string version = GameConfig.GetItemsConfig(reward.RewardItem) is { PicVersion: > 0 } row ? $"_{row.PicVersion}" : "";
            CdnPictures.Load("Item", $"Item_{reward.RewardItem}{version}.png", found =>
                show(Log.IfMissing(found, nameof(Sprite), picture)));
        }
    }
}
