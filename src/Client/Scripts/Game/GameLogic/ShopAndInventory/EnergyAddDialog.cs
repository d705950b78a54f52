namespace Pembra;

/// <summary>Offers the energy items without a shortage. It slides in from the right, and a tap beside it sends it back.</summary>
public class EnergyAddDialog : EnergyDialog
{
    const float SlideTime = 0.2f;

    public SceneObject ContentT = null!;
    public Button BgBtn = null!;

    /// <summary>Takes the place of the usual way to use an item. Set it right after <see cref="Show"/>.</summary>
    public Action<ItemsConfig, Action>? DoItemUseCallback { get; set; }

    protected override string Words => $"{Energy}/{Player.Instance.GetEnergyNumLimit()}";

    protected override void Created()
    {
        BgBtn.Click += SlideAway;
        ContentT.MoveContentOutOfScreen(left: false, animate: false);
    }

    protected override void Started()
    {
        Fill(DoItemUseCallback);
        ContentT.TweenLocalX(0, SlideTime);
    }

    public static EnergyAddDialog Show() => PopupManager.Open<EnergyAddDialog>("UI/ShopAndInventory/EnergyAddDialog");

    void SlideAway()
    {
        BgBtn.Interactable = false;
        ContentT.MoveContentOutOfScreen(left: false, SlideTime, CancelDialog);
    }
}
