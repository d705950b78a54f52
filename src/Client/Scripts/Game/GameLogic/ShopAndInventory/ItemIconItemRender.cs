/*
 * Parses a reward text and picks the picture by its type: items are looked up by the whole text,
 * anything else by its currency.
 */
namespace Pembra;

/// <summary>The bare, built-in picture of a currency or an item, from a reward text without a count.</summary>
public class ItemIconItemRender : ItemRender
{
    public Image ItemImg = null!;

    /// <summary>
    /// A currency without a case here gives null, which makes setData hide the picture.
    /// </summary>
    public static Sprite? GetCurrencySprite(Currency currency) => currency switch
    {
        Currency.Gold => SpritesCache.GetSpriteFrame("Menu2_icon_cash"),
        Currency.Coin => SpritesCache.GetSpriteFrame("Share2_icon_coins"),
        Currency.GoldApple => SpritesCache.GetSpriteFrame("Share2_icon_goldapple"),
        Currency.FreeSummonPoints => SpritesCache.GetSpriteFrame("Share3_icon_freepoint"),
        Currency.EventSummonPoints => SpritesCache.GetSpriteFrame("Share3_icon_eventpoint"),
        Currency.PvpPoint => SpritesCache.GetSpriteFrame("Share.v2_icon_pvppoint"),
        _ => null,
    };

    public override void setData(object? data)
    {
        // Data that is no string or can't be parsed changes nothing, so a reused icon keeps its
        // earlier picture.
        if (data is not string text || BattleReward.Parse(text) is not { } reward) return;
        base.setData(data);
        ItemImg.Sprite = reward.Type == RewardType.Item
            ? AssetManager.GetItemResourceSprite(text)
            : GetCurrencySprite(reward.Currency ?? 0);
        // Set both ways, so an icon hidden for lack of a picture comes back with the next one.
        ItemImg.Node.SetActive(ItemImg.Sprite != null);
    }
}
