/*
 * Created wires the buttons and Started fills in the texts. Most actions are static and open
 * dialogs of their own, and a new locale or a successful Facebook link ends in a reload of the
 * game. Linking runs through several callbacks that share one waiting dialog: Link opens it, the
 * network is started, then the login reports to Tell or hands a conflict to ResolveConflict.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The developers' popup: who and what is running, and a few switches.</summary>
public class SystemInfoView : BaseDialog, IHardwareBackButtonHandler
{
    const int LongestAchievementText = 500;

    static readonly string playersString = "";

    public Text PlayerIdTxt = null!, VersionTxt = null!, LocaleTxt = null!, ServerUrl = null!, BundleIdTxt = null!, LinkFBTxt = null!;
    public Button ChangeLocaleBtn = null!, LinkFacebook = null!, CreateNewId = null!, ResetAchievementBtn = null!, ShowFPS = null!;
    public Button battleEditorBtn = null!, battleEditorForMobileBtn = null!;

    // Buttons without an action; the template may leave them out.
    public Button? dreamBattleBtn, analyticsTestBtn, iapTestBtn, speedBtn;
    public Text? speedLabel;
    public InputField? Players_if;

    /// <summary>
    /// Exists is asked first, so that Instance is not touched without a player.
    /// </summary>
    static bool IsLinked => Player.Exists && Player.Instance.SecondarySnAccount != null;

    public static SystemInfoView Show() => PopupManager.Open<SystemInfoView>("UI/Home/SystemInfoView");

    protected override void Created()
    {
        ChangeLocaleBtn.Click += ChangeLocale;
        LinkFacebook.Click += Link;
        CreateNewId.Click += () => Game.CreateNewAccount();
        battleEditorBtn.Click += () => OpenEditor("BattleTestEditorView");
        battleEditorForMobileBtn.Click += () => OpenEditor("BattleTestEditorSimpleView");
        ResetAchievementBtn.Click += ShowAchievements;
        ShowFPS.Click += ShowFrameRate;
        LinkFBTxt.text = IsLinked ? "unlinkFB" : "linkFB";
    }

    protected override void Started()
    {
        string id = Player.Exists ? Player.Instance.PlayerId : "", aid = DeviceManager.Instance.Aid;
        // Equal ids are shown once. Otherwise "A1" and "P7" give "A1-P7", and without a player
        // "A1-" remains.
        PlayerIdTxt.text = "PlayerId: " + (aid == id ? id : $"{aid}-{id}");
        VersionTxt.text = "Version: " + PluginFunctions.GetBundleVersion();
        LocaleTxt.text = "Locale: " + LocManager.DefaultLocale;
        ServerUrl.text = "PRODUCTION";
        BundleIdTxt.text = Deployment.Current.PackageId;
        // Does nothing when the template has left the field out.
        Players_if?.text = playersString;
    }

    public void OnHardwareBackButtonPressed() => CloseDialog();

    static void ChangeLocale() => PopupManager.Open<SelectLocaleView>("UI/Guild/SelectLocaleView", chooser =>
    {
        // Runs when the chooser closes, by whatever way. Without a choice, or with the locale
        // already in use, there is no reload.
        chooser.CloseDelegate = () =>
        {
            if (chooser.SelectLocale is not { } locale || locale == LocManager.DefaultLocale) return;
            // The choice must be stored before the reload, which is what puts it into effect.
            LocManager.Instance.SelectUserPreferedLocale(LocManager.localeToLangCode[locale]);
            Game.Reload();
        };
    });

    static void ShowFrameRate()
    {
        var layer = SceneManager.Instance.FPSLayer;
        layer.SetActive(true);
        // The counter is added only if the layer has none yet, so pressing the button again does
        // not stack a second one.
        if (layer.GetInChildren<PerformanceMonitor>() is null) Template.Load("UI/Msic/FrameRate").Instantiate(layer);
    }

    void OpenEditor(string name)
    {
        PopupManager.Open<BaseDialog>($"UI/BattleTestEditor/{name}");
        PopupManager.RemoveDialog(this);
    }

    static void Link()
    {
        if (IsLinked) return;
        // Opened before the login starts, because Tell changes this same dialog when the outcome
        // is known.
        var fbDialog = Plain("Facebook", "Trying to bind facebook!", "ok").SwitchToWaiting();
        SunaSocial.Instance.Init(SocialNetworks.Facebook, started =>
        {
            // A network that fails to start is reported like a failed login, so the dialog does
            // not stay waiting.
            if (started) SunaSocial.Instance.LoginAndLinkAccount(SocialNetworks.Facebook, Tell, ResolveConflict);
            else Tell(false);
        });

        void Tell(bool success)
        {
            fbDialog.SetText("Facebook", success ? "Bind facebook success!" : "Bind facebook failed!", ["ok"]).SwitchToReady();
            // Only a success gets a callback; after a failure "ok" has none and no reload follows.
            if (success) fbDialog.SetButtonCallbacks(Game.Reload);
        }
    }

    /// <summary>
    /// The two actions come from the login and match the buttons in order: link for "Bind Anyway",
    /// then cancel.
    /// </summary>
    static void ResolveConflict(Action link, Action cancel) =>
        Plain("Conflict!", "Facebook Account already binded!", "Bind Anyway", "cancel").SetButtonCallbacks(link, cancel);

    static void ShowAchievements()
    {
        // Each entry is indented by 13 spaces, so key "a" with value 1 becomes "a|||1" under the
        // line of its network.
        string text = string.Concat(SunaSocial.Instance.GetSocialAchievementData().Select(network =>
            $"SocialNetwork: {network.Key}\n" + string.Concat(network.Value.Select(entry => $"{"",13}{entry.Key}|||{entry.Value}\n"))));
        // Min keeps the range inside the text: 800 characters are cut to 500, while 320 stay whole
        // and an empty text stays empty. Reset belongs to the first button, and close has no
        // callback.
        Plain("achievement", text[..Math.Min(text.Length, LongestAchievementText)], "reset", "close")
            .SetButtonCallbacks(() => SunaSocial.Instance.ResetProgress(null));
    }

    static GenericDialog Plain(string title, string message, params string[] buttons) =>
        GenericDialog.OpenDialog(title, message, buttons).Insist();
}
