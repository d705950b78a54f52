namespace Pembra;

/// <summary>Stands between a player and a battle that they can't pay. It leaves uncancelled as soon as they can.</summary>
public class EnergyNotEnoughDialog : EnergyDialog, IHardwareBackButtonHandler
{
    public Button CloseBtn = null!;

    public int Needed { get; private set; }

    protected override string Words =>
        LocText.WithLineBreaks(VLoc.T2("dialog", "energy_not_enough_desc_label", "own", Energy, "needed", Needed));

    protected override void Created() => CloseBtn.Click += CancelDialog;

    public static EnergyNotEnoughDialog Show(int needed) =>
        PopupManager.Open<EnergyNotEnoughDialog>("UI/ShopAndInventory/EnergyNotEnoughDialog", dialog =>
        {
            dialog.Needed = needed;
            dialog.Fill();
        });

    /// <summary>Goes on once the player has this much energy, if need be by way of the dialog. Spending it is left to the caller.</summary>
    public static void Require(int needed, Action next, Action? givenUp = null)
    {
        bool Suffices() => Player.Instance.PlayerEnergyData.Available >= needed;

        if (Suffices())
        {
            next();
            return;
        }
        var dialog = Show(needed);
        StatNotification.SendSingerEvent(StatsEventNames.DLG_NO_ENERGY);
        dialog.CloseDelegate += () =>
        {
            // The dialog also leaves uncancelled when all dialogs are cleared away.
            if (!dialog.IsCancel && Suffices()) next();
            else givenUp?.Invoke();
        };
    }

    public void OnHardwareBackButtonPressed() => CancelDialog();

    protected override void AfterItemUsed()
    {
        if (Energy >= Needed) PopupManager.RemoveDialog(this);
        else base.AfterItemUsed();
    }
}
