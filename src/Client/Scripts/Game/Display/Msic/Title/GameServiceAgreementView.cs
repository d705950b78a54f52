/*
 * Shows the service agreement text in a closable popup. The Agreement property is the source of
 * that text and also fills GameServiceAgresmentScreen.
 */
namespace Pembra;

/// <summary>The terms of service, as a popup.</summary>
public class GameServiceAgreementView : BaseDialog
{
    public Text AgreementTxt = null!;
    public Button CloseBtn = null!;

    public static string Agreement => VLoc.T("service_agreements", "1").Replace("<br/>", "\n");

    public static GameServiceAgreementView Show() => PopupManager.Open<GameServiceAgreementView>("UI/Msic/GameServiceAgreementView");

    protected override void Created()
    {
        base.Created();
        AgreementTxt.text = Agreement;
        CloseBtn.Click += () => PopupManager.RemoveDialog(this, true);
    }
}
