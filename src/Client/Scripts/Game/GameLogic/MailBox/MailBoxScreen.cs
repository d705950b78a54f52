namespace Pembra;

/// <summary>The page around the <see cref="MailBoxSelectView"/>.</summary>
public class MailBoxScreen : SceneScreen
{
    /// <summary>Loads the mail first unless it is fresh; when that fails, nothing opens.</summary>
    public static void Show()
    {
        if (MailBoxManager.Instance.CanRefreshMailbox()) MailBoxManager.Instance.GetMessages(Open);
        else Open();

        static void Open() => CreateRoot<MailBoxSceneType>();
    }

    public override void Init()
    {
        base.Init();
        mRoot = IsContentScreen = true;
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();
}
