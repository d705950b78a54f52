/*
 * Init wires each button to a pushed screen, a dialog or one of the static helpers below, and
 * CreateChildren slides the rows in. ShowBindings writes the Facebook and email labels, once from
 * Init and again on each login or binding event between ConfigListeners and RemoveListeners. Both
 * destructive choices ask first: emptying the cache ends in a reload, and deleting the account
 * passes a second dialog before SettingCalls is reached.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>The hub of the settings: the player, the game, outside accounts, downloads, and the way out for good.</summary>
public class SystemInfoScreen : SceneScreen
{
    /// <summary>
    /// Each row starts 0.02 seconds after the one above it, so the row at index 10 starts at 0.2
    /// and arrives at 0.4 seconds.
    /// </summary>
    const float SlideSeconds = 0.2f, SlideStagger = 0.02f;

    public Button PlayerInfoBtn = null!, GameSettingBtn = null!, FacebookBtn = null!, EmailBindBtn = null!, FaqBtn = null!;
    public Button DownloadAllBtn = null!, OthersBtn = null!, CheckBtn = null!, DeleteCacheBtn = null!, DeleteAccountBtn = null!;
    public Text FacebookTxt = null!, EmailTxt = null!;
    public SceneObject[] Page = null!;

    public static SystemInfoScreen Show() => (SystemInfoScreen)CreateRoot<SystemInfoSceneType>()!;

    public override void Init()
    {
        base.Init();
        mRoot = IsContentScreen = true;
        PlayerInfoBtn.Click += () => PushScreen(SystemInfoSceneType.PLAYER_SETTING_SCREEN);
        GameSettingBtn.Click += () => PushScreen(SystemInfoSceneType.GAME_SETTING_SCREEN);
        FacebookBtn.Click += BindFacebook;
        EmailBindBtn.Click += () => SnAccountBindingManager.Instance.LoginAndBindThirdAccount(SocialNetworks.Email);
        FaqBtn.Click += WriteToSupport;
        DownloadAllBtn.Click += DownloadAllHelper.Show;
        OthersBtn.Click += () => SystemInfoView.Show();
        CheckBtn.Click += AssetFileCheckerDialog.Show;
        DeleteCacheBtn.Click += AskToDeleteCache;
        // The callbacks follow the order of the buttons: null for cancel, then the step to the
        // second dialog, which receives the deletion as its own callback.
        DeleteAccountBtn.Click += () => Notices.Insistent("title_notice", "are_you_sure_delete_account_label", "btn_cancel", "btn_ok")
            .SetButtonCallbacks(null, () => ConfirmAccountDeletionDialog.Show(SettingCalls.DeleteAccount));
        ShowBindings();
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        foreach (var (index, row) in Page.Index())
        {
            // Only X is replaced, so the row keeps its height on the page while it starts one
            // screen width to the side.
            row.AnchoredPosition = row.AnchoredPosition with { X = Globals.SimWidth };
            row.TweenAnchoredX(0, SlideSeconds).Delayed(index * SlideStagger);
        }
    }

    public override void ConfigListeners()
    {
        NotificationCenter.FaceBookLogin += ShowBindings;
        NotificationCenter.EmailBind += ShowBindings;
    }

    public override void RemoveListeners()
    {
        // These must mirror ConfigListeners, since the static events would otherwise keep calling
        // a screen that is gone.
        NotificationCenter.FaceBookLogin -= ShowBindings;
        NotificationCenter.EmailBind -= ShowBindings;
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    /// <summary>
    /// The session is there to fit the events and is not read. The labels come from the player, who
    /// must therefore hold the new account before an event is raised; the default lets Init call
    /// this without one.
    /// </summary>
    void ShowBindings(SnAccountSession? bound = null)
    {
        var me = Player.Instance;
        FacebookTxt.text = me.SecondarySnAccount is null
            ? LocManager.DialogString("facebook_setting_label")
            : LocText.WithLineBreaks(VLoc.T2("dialog", "facebook_binding_info_label", "fbid", me.SecondarySnAccountName));
        EmailTxt.text = me.ThirdSnAccount is null
            ? LocManager.DialogString("email_bind_label")
            : LocText.WithLineBreaks(VLoc.T2("dialog", "email_binding_info_label", "email", me.ThirdSnAccountName));
    }

    static void BindFacebook()
    {
        if (Runtime.FacebookLoginEnable) SnAccountBindingManager.Instance.LoginAndBindSecondaryAccount(SocialNetworks.Facebook);
        else GenericDialog.ShowTips("facebook_not_available_label");
    }

    static void WriteToSupport()
    {
        if (Runtime.TurnOffSupportService) GameUtils.OpenNewSupportEmail();
    }

    static void AskToDeleteCache()
    {
        // The single callback belongs to the first button, here "ok"; cancel gets none.
        var question = Notices.Insistent("title_notice", "remove_cache_bundles_label", "btn_ok", "btn_cancel").SetButtonCallbacks(DeleteCache);

        // Here the yes comes first, so the two buttons trade their colours.
        var yes = question.Buttons[0];
        var no = question.Buttons[1];
        // The resting picture sits on the Image and the pressed one on the Button, so both pairs
        // must be swapped, or a pressed button would show the other's colour.
        var yesFace = yes.Node.Get<Image>()!;
        var noFace = no.Node.Get<Image>()!;
        (yesFace.Sprite, noFace.Sprite) = (noFace.Sprite, yesFace.Sprite);
        (yes.PressedSprite, no.PressedSprite) = (no.PressedSprite, yes.PressedSprite);
    }

    static void DeleteCache()
    {
        // Success leaves one button, which reloads the game; after a failure the game simply runs
        // on.
        if (TryEmpty(AssetsManifestManager.CachePath))
            Notices.Insistent("title_notice", "remove_cache_sucess_label", "reboot_label").SetButtonCallbacks(Game.Reload);
        else Notices.Closable("error_label", "remove_cache_failed_label", "btn_ok");
    }

    static bool TryEmpty(string folder)
    {
        // A missing folder counts as emptied. A failure can come halfway, with some files already
        // deleted, and errors other than these two kinds are passed on.
        try
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The downloads can't all be deleted: {error.Message}");
            return false;
        }
    }
}
