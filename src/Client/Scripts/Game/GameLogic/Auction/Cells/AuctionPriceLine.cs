/*
 * Sets caption, amount, currency picture and height in one call, and switches the line on again in
 * case its cell had hidden it.
 */
namespace Pembra;

/// <summary>A caption with a price in its currency.</summary>
public class AuctionPriceLine : Component
{
    public Text CaptionTxt = null!, ValueTxt = null!;
    public AuctionTypeIconComponent Icon = null!;

    public void Show(string captionKey, int price, Currency currency, float y)
    {
        Node.SetActive(true);
        CaptionTxt.text = LocManager.DialogString(captionKey);
        ValueTxt.text = Numbers.Amount(price);
        Icon.SetIconType(currency);
        AuctionManager.RePosY(Node, y);
    }
}
