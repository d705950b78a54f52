namespace Pembra;

/// <summary>The guide asks for a rating, or for a letter if something is wrong.</summary>
public class RateAppDialog : BaseDialog, IHardwareBackButtonHandler
{
    public Button CloseBtn = null!, GoTicketBtn = null!, GoMarketBtn = null!;
    public Text MessageTxt = null!;
    public MonsterRawImage NpcImg = null!;

    public static RateAppDialog Show() => PopupManager.Open<RateAppDialog>("UI/Dialogs/RateAppDialog");

    protected override void Created()
    {
        CloseBtn.Click += OnHardwareBackButtonPressed;
        GoTicketBtn.Click += () =>
        {
            if (Runtime.TurnOffSupportService) GameUtils.OpenNewSupportEmail();
        };
        GoMarketBtn.Click += OpenStore;
        if (LocManager.IsJpLocalCode || LocManager.IsKrLocalCode || LocManager.IsEnUsLocalCode) MessageTxt.FontSize = 26;
        NpcImg.SetIDData("140001_Smile");
        NpcImg.SetScale(0.56f);
    }

    public static string getAndroidMarketRateUrl() => "market://details?id=" + Uri.EscapeDataString(Deployment.Current.PackageId);

    public static string getIosMarketRateUrl() => "";

    public void OnHardwareBackButtonPressed() => PopupManager.RemoveDialog(this);

    // The link is the deployment's own, so it may pass where addresses from the server may not.
    static void OpenStore() => Platform.OpenLink(new Uri(getAndroidMarketRateUrl()));
}
