/*
 * Shows the same agreement text as GameServiceAgreementView, but as a root screen with back button
 * and title bar.
 */
namespace Pembra;

/// <summary>The terms of service, as a screen.</summary>
public class GameServiceAgresmentScreen : SceneScreen
{
    public Text AgreementTxt = null!;

    /// <summary>
    /// The cast gives null when the created root is of another class, so callers must check.
    /// </summary>
    public static GameServiceAgresmentScreen? Show() => CreateRoot<GameServiceAgreementScreenType>(null) as GameServiceAgresmentScreen;

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        ShowBackBtn(true);
        ShowTitleBar(true);
        SetTitle(LocManager.DialogString("service_agreement_title"));
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        AgreementTxt.text = GameServiceAgreementView.Agreement;
    }
}
