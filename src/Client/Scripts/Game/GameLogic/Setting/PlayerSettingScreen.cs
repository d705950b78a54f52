/*
 * Init fills the widgets from the player and wires each button and its input field to one shared
 * handler. The handlers check the typed text on the device and pass it to SettingCalls, whose
 * callbacks bring the result back. An answer can arrive after the screen has closed, so callbacks
 * check IsAlive before they touch widgets or push a screen. The duel switch works the other way
 * round: it flips first, and is flipped back when the cooldown, a closed question or a failed call
 * demands it.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>Who the player is: name and id, gift and invite codes, and whether they duel.</summary>
public class PlayerSettingScreen : SceneScreen
{
    public InputField NameInput = null!, GiftCodeInput = null!, InviteCodeInput = null!;
    public Text PlayerIdTxt = null!, VersionTxt = null!, PrimaryAccountTxt = null!;
    public Button RenameBtn = null!, GiftCodeBtn = null!, InviteCodeBtn = null!, InviteBannerBtn = null!;
    public SceneObject GiftCodeGo = null!, InviteCodeGo = null!, PvpGo = null!;
    public SlidingSwitch PvpSwitch = null!;

    static Player Me => Player.Instance;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        RenameBtn.Click += Rename;
        NameInput.Submitted += Rename;
        GiftCodeBtn.Click += RedeemGiftCode;
        GiftCodeInput.Submitted += RedeemGiftCode;
        InviteCodeBtn.Click += UseInviteCode;
        InviteCodeInput.Submitted += UseInviteCode;
        InviteBannerBtn.Click += OpenInviteCode;
        PvpSwitch.Button.Click += SwitchPvp;

        NameInput.text = Me.Name;
        PlayerIdTxt.text = VLoc.T2("dialog", "get_playerid_label", "PlayerId", Me.PlayerId);
        VersionTxt.text = $"Ver: {(PluginFunctions.GetBundleVersion() is { Length: > 0 } version ? version : "NA")}";
        PrimaryAccountTxt.text = VLoc.T2("dialog", PrimaryAccountKey, "name", Me.PrimarySnAccountName);
        GiftCodeGo.SetActive(Runtime.getOrDefaultBool("giftcode.enable", true));
        ShowInvitation();
        PvpGo.SetActive(PVPManager.EnablePVP() && Me.Team.HasPvPTeam());
        PvpSwitch.Show(Me.PvpSwitchOn);
    }

    public override void OnExit()
    {
        // The end of a slide writes to the player, so nothing is finished once there is no player.
        if (Player.Exists) PvpSwitch.Finish(); // or a knob on its way back would leave the wrong state behind
    }

    /// <summary>
    /// No primary account gives the "no binding" text, and every network other than Google Play
    /// falls through to the Game Center text.
    /// </summary>
    static string PrimaryAccountKey => Me.PrimarySnAccount?.Sn switch
    {
        null => "googleplay_no_binding_info_label",
        SocialNetworks.GooglePlay => "googleplay_binding_info_label",
        _ => "gamecenter_binding_info_label",
    };

    static bool IsCode(string text) => text != "" && TextRules.Width(text) <= AccountRules.CodeWidth;

    /// <summary>
    /// At most one of the two entries shows: the input field while the player may still enter a
    /// code, else the banner. The highest level allowed is inclusive, and with the feature off both
    /// are hidden.
    /// </summary>
    void ShowInvitation()
    {
        bool isOpen = Runtime.getOrDefaultBool("invitecode.enablev2", true);
        bool mayEnter = !Me.InviteCodeUsed && Me.Level <= GameConst.InputInviteCodeMaxLevel;
        InviteCodeGo.SetActive(isOpen && mayEnter);
        InviteBannerBtn.Node.SetActive(isOpen && !mayEnter);
    }

    void Rename()
    {
        string name = NameInput.text.Trim();
        // An unchanged name sends no request.
        if (TypedName.Check(name, AccountRules.NameWidth) && name != Me.Name)
            SettingCalls.Rename(name, () => TipsField.ShowTips(VLoc.T2("dialog", "setting_renamed", "name", name), 0, -120).ReadingTime = 2);
    }

    void RedeemGiftCode()
    {
        if (!IsCode(GiftCodeInput.text)) return;
        SettingCalls.RedeemGiftCode(GiftCodeInput.text, change =>
        {
            // Only the clearing of the field depends on the screen; the rewards are applied and
            // shown even if it has closed.
            if (this.IsAlive()) GiftCodeInput.text = "";
            Me.HandlerRewards(change, null, nameof(ChangeReason.GiftCard), isFree: true);
            CustomRewardView.Show(change, "exchange_success_title");
        });
    }

    void UseInviteCode()
    {
        if (!IsCode(InviteCodeInput.text)) return;
        SettingCalls.UseInviteCode(InviteCodeInput.text, () =>
        {
            Notices.Closable("", "invite_code_success_desc", "btn_ok");
            // SettingCalls has already set InviteCodeUsed, so this swaps the input field for the
            // banner.
            if (this.IsAlive()) ShowInvitation();
        });
    }

    void OpenInviteCode() => SettingCalls.LoadInviteCode(info =>
    {
        if (this.IsAlive()) (PushScreen(SystemInfoSceneType.INVITE_CODE_SCREEN) as InviteCodeScreen)?.SetCount(info.InviteCodeUsedCount);
    });

    void SwitchPvp()
    {
        FlipPvp();
        // The slide has only begun and PvpSwitchOn still holds the old value, so a player whose
        // switch is on gets "off".
        string way = Me.PvpSwitchOn ? "off" : "on";
        // The cooldown is in minutes and the times are in seconds; 60L also makes the product a
        // long.
        long restsUntil = Me.PvpSwitchLastChangeTime + GameConst.PvpOnOffCooldownMin * 60L;
        if (!GameTimeZoneInfo.HasPassed(restsUntil))
        {
            // With 61 seconds left, adding 59 gives 120, which reads as 2 minutes and not 1.
            // Closing the notice flips the switch back.
            Notices.Closable($"pvp_{way}_error_title", $"pvp_{way}_error_desc", "btn_ok")
                .SetLocReplacements(new() { ["time"] = LocManager.GetRelativeTimeText(restsUntil + 59) }) // it drops the seconds
                .CloseDelegate = FlipPvp;
            return;
        }
        // Whole days by integer division: 2880 minutes give 2, and anything under 1440 gives 0.
        var question = Notices.Closable("title_notice", $"pvp_{way}_desc", "btn_cancel", "btn_ok")
            .SetLocReplacements(new() { ["day"] = GameConst.PvpOnOffCooldownMin / (24 * 60) });
        // Undoing is the default, so each way of closing the question other than "yes" puts the
        // switch back.
        question.CloseDelegate = FlipPvp;
        question.SetButtonCallbacks(null, () =>
        {
            // Cleared first, or the closing of the question after a "yes" would flip the switch
            // back.
            question.CloseDelegate = null;
            // Ends a slide still under way, so that PvpSwitchOn holds the new value before it is
            // sent.
            PvpSwitch.Finish();
            SettingCalls.EnablePvp(Me.PvpSwitchOn, success =>
            {
                if (success) Notices.Closable("title_notice", $"pvp_{way}_ok_desc", "btn_ok");
                else FlipPvp();
            });
        });
    }

    // A second flip puts the switch back, also when the screen has gone meanwhile.
    void FlipPvp()
    {
        // Settles an earlier slide before the value is read. On two quick flips from off, the
        // first is completed to on and the second then aims for off; without this both would aim
        // for on.
        PvpSwitch.Finish();
        bool wanted = !Me.PvpSwitchOn;
        if (this.IsAlive()) PvpSwitch.Slide(wanted, () => Me.PvpSwitchOn = wanted);
        else Me.PvpSwitchOn = wanted;
    }
}
