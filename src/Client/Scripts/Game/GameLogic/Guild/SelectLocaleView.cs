namespace Pembra;

/// <summary>The five languages, each in its own words. After it has closed, <see cref="SelectLocale"/> tells the choice.</summary>
public class SelectLocaleView : BaseDialog, IHardwareBackButtonHandler
{
    public Button[] LocaleBtns = null!;
    public Text[] LocaleTxts = null!;

    /// <summary>A locale code; none when the player chose nothing.</summary>
    public string? SelectLocale { get; private set; }

    protected override void Created()
    {
        foreach (var (i, (_, code)) in LocManager.languageLocale.Index())
        {
            LocaleTxts[i].text = LocManager.languageLocaleTranslation[code];
            LocaleBtns[i].Click += () =>
            {
                SelectLocale = code;
                CloseDialog();
            };
        }
    }

    public void OnHardwareBackButtonPressed() => CloseDialog();
}
