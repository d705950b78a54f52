namespace Pembra;

/// <summary>The simulated store's question before it "pays": what, for how much, and that no money is taken.</summary>
public class SimulatedStoreSheet : QuestionDialog
{
    public SceneObject ItemHolder = null!;
    public Text NameTxt = null!, DescTxt = null!, PriceTxt = null!;

    public static void Show(IapItemConfig product, string price, Action confirmed, Action cancelled)
    {
        var sheet = SceneObjectHelper.CreateUI<SimulatedStoreSheet>("UI/ShopAndInventory/SimulatedStoreSheet")!;
        ShopItemIconItemRender.CreateFramed(sheet.ItemHolder).ReloadGoldImage(product.DescId);
        (sheet.NameTxt.text, sheet.DescTxt.text) = IapManager.Instance.Wording(product);
        sheet.PriceTxt.text = price;
        sheet.CancelDelegate = cancelled;
        sheet.Ask(confirmed);
        sheet.LiftToTopLayer(); // the game waits behind its busy overlay
    }
}
