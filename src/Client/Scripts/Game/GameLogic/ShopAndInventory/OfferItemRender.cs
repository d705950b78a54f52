namespace Pembra;

/// <summary>What the rows of both shops have in common: a card that is golden for a bargain, a title and a price.</summary>
public abstract class OfferItemRender : ItemRender
{
    const string promoBG = "Textures/Images/ShopInvBG1", commonBG = "Textures/Images/ShopInvBG2";

    public BytesImage BG = null!;
    public Text TitleTxt = null!, TitleTxtShadow = null!, ValueTxt = null!;
    public SceneObject PromoGo = null!;

    protected void ShowTitle(string title) => TitleTxt.text = TitleTxtShadow.text = title;

    protected void ShowCard(bool isBargain) => BG.SetBytesFilePath(isBargain ? promoBG : commonBG);
}
