/*
 * Binds outside accounts to the current player, or moves the device to another player's progress.
 * A login yields a session, the server is asked which players that account leads to, and their
 * number decides between binding, asking and doing nothing. Bind is the common end of these paths:
 * it fills a slot, or reloads the game if the answer names another player. The first slot is
 * checked at startup without blocking, the other two when their login methods are called. A
 * Facebook account that is to get a new game is kept in Secrets and taken up again by AfterAwake.
 */
using System.Text.RegularExpressions;
using Pembra.Rpc;

namespace Pembra;

/// <summary>
/// Ties outside accounts to the player's three slots, or moves this device to the player whom such an account leads to already.
/// The first slot is for a phone's games service, the second for Facebook, the third for an e-mail address.
/// </summary>
public class SnAccountBindingManager : SceneSingleton<SnAccountBindingManager>
{
    const string PendingBinding = "LoginBindFB";

    readonly SnAccountManager accounts = new();

    /// <summary>The network of the first slot. A desktop has none.</summary>
    public SocialNetworks SN { get; set; }
    public bool PrimaryAccountLoginAndBoundSuccess { get; private set; }
    public string SnAccountUserName { get; private set; } = "";

    static Player Me => Player.Instance;
    static SunaSocial Social => SunaSocial.Instance;

    protected override void AfterAwake()
    {
        // A binding left over from the last run takes the place of the primary login for this run.
        if (Secrets.Get(PendingBinding) is { Length: > 0 } pending) ResumeBinding(pending);
        else Social.Login(SN, CheckPrimary);

        // Where InCn is set, both settings must be true; elsewhere the first alone decides. The
        // result is ignored, as Login calls Init again for its own network.
        if (Runtime.getOrDefaultBool("initfb.startup", true) && (!ServerUrlManager.InCn || Runtime.getOrDefaultBool("initfb.startup.cn", true)))
            Social.Init(SocialNetworks.Facebook, _ => { });
    }

    public void LoginAndBindSecondaryAccount(SocialNetworks network) => Login(network, session =>
    {
        // SnAccount is a record, so this compares network and user id by value; an empty slot
        // differs from any session and goes on to the check.
        if (Me.SecondarySnAccount != session.account) CheckSecondary(session);
    });

    public void LoginAndBindThirdAccount(SocialNetworks network) => Login(network, session =>
    {
        if (Me.ThirdSnAccount == session.account) return;
        LookUp(session, whenFree: () =>
        {
            // A free address is offered only to an empty slot; if another address is bound
            // already, nothing is asked.
            if (Me.ThirdSnAccount is null) AskToBind(session, "bind_email_account_confirm_label");
        });
    });

    /// <summary>
    /// Keeps one id, the one that IsIgnored compares at the next check. A missing id is saved as an
    /// empty text, which IsIgnored does not count as a match.
    /// </summary>
    public void DoNotBind(SnAccountSession session) => LocalData.SaveData(LocalDataType.IgnoreSNuId, session.account.Snuid ?? "");

    public void CreateNewAccount(string userName, Action? cancel, Action ok) =>
        Notices.Insistent("title_notice", "create_new_account_confirm_label", "btn_cancel", "btn_ok")
            .SetLocReplacements(new() { ["account"] = userName })
            .SetButtonCallbacks(cancel, ok);

    static void Login(SocialNetworks network, Action<SnAccountSession> loggedIn) => Social.Init(network, started =>
    {
        if (!started) return;
        Social.Login(network, session =>
        {
            // The player is checked only now because the login may end much later, and the
            // handlers read the player's slots straight away.
            if (session != null && Player.Exists) loggedIn(session);
        });
    });

    // The last run began a new game for the sake of this account.
    void ResumeBinding(string pending)
    {
        // Deleted before it is used, so the binding is taken up once, even if the look-up fails or
        // the player declines.
        Secrets.Delete(PendingBinding);
        // The limit of 3 keeps any further bars within the name: "12|abc|A|B" gives the name
        // "A|B". Text with fewer than three parts is dropped. The order must match the one that
        // KeepForNextStart writes.
        if (pending.Split('|', 3) is [var userId, var token, var name])
            CheckSecondary(new(SocialNetworks.Facebook, userId, token) { userName = name });
    }

    void CheckPrimary(SnAccountSession? session)
    {
        if (session is null || !Player.Exists || IsIgnored(session.account.Snuid ?? "")) return;
        SnAccountUserName = session.UserName;

        var bound = Me.PrimarySnAccount;
        // A slot that holds an account of another network is left alone; from here on a bound
        // account differs from the session only in its user id.
        if (bound != null && bound.Sn != SN) return;
        if (bound != null && bound.Snuid == session.account.Snuid)
        {
            PrimaryAccountLoginAndBoundSuccess = true;
            AchievementManager.TryToInitPlatformAchievement();
            return;
        }
        accounts.ListLinkedAccounts(session, blocking: false, callback: linked =>
        {
            // Only a single player other than the current one leads to this question. Declining
            // stores the id, so the question does not return at every start.
            if (linked is { Count: 1 } && !linked.ContainsKey(Me.PlayerId)) AskToSwitch(session, linked, () => DoNotBind(session));
            // A failed look-up gives null, which this pattern also turns away, together with one
            // or several players. Only an account that leads to nobody goes on.
            if (linked is not { Count: 0 }) return;

            // An empty first slot is bound without a question. If the slot holds another id of the
            // same network, a new game is offered, and only where the setting allows it.
            if (bound is null) Bind(session, Me.PlayerId);
            else if (Runtime.getOrDefaultBool("primary.sn.show.create.account", false))
                CreateNewAccount(session.UserName, () => DoNotBind(session), () => Game.CreateNewAccount());
        });
    }

    bool IsIgnored(string userId)
    {
        string pattern = Runtime.getOrDefaultString("game.center.id.regex", ".*")!;
        // The default pattern accepts every id, so Game Center ids are held back only where a
        // stricter one is configured.
        if (SN == SocialNetworks.GameCenter && !Regex.IsMatch(userId, pattern)) return true;
        return userId != "" && userId == LocalData.Get<string>(LocalDataType.IgnoreSNuId);
    }

    void CheckSecondary(SnAccountSession session)
    {
        LookUp(session, whenFree: () =>
        {
            // An empty slot can take the account. If another account fills it, the free one can
            // only go to a new game, and the session is saved for that one's start.
            if (Me.SecondarySnAccount is null) AskToBind(session, "bind_facebook_account_confirm_label");
            else CreateNewAccount(session.UserName, null, () => Game.CreateNewAccount(KeepForNextStart));
        });

        void KeepForNextStart() => Secrets.Set(PendingBinding, $"{session.account.Snuid}|{session.token}|{session.UserName}");
    }

    // A look-up that fails, or finds several players, ends here.
    void LookUp(SnAccountSession session, Action whenFree) => accounts.ListLinkedAccounts(session, blocking: true, callback: linked =>
    {
        // Past this line there are none or exactly one. A single entry for the current player
        // means the server knows the link but the slot here does not show it, so Bind runs without
        // a question to fill it.
        if (linked is null || linked.Count > 1) return;
        if (linked.Count == 0) whenFree();
        else if (linked.ContainsKey(Me.PlayerId)) Bind(session, Me.PlayerId);
        else AskToSwitch(session, linked, () => { });
    });

    void AskToBind(SnAccountSession session, string questionKey) =>
        Say(session, questionKey, "btn_cancel", "btn_ok").SetButtonCallbacks(null, () => Bind(session, Me.PlayerId));

    void AskToSwitch(SnAccountSession session, Dictionary<string, UserProgress> linked, Action cancel)
    {
        // Both callers make sure that there is exactly one entry, so the first is the player in
        // question.
        var (playerId, progress) = linked.First();
        // Closing the window counts as declining: for the first slot it stores the id just as the
        // cancel button does.
        Notices.Closable("title_notice", "progress_switch_message", "btn_cancel", "btn_ok")
            .SetLocReplacements(new()
            {
                ["sn"] = $"{session.account.Sn}",
                ["snName"] = session.UserName,
                ["level"] = progress.Level,
                ["userName"] = progress.Nickname,
            })
            .SetButtonCallbacks(cancel, () => Bind(session, playerId))
            .SetCloseCallback(cancel);
    }

    void Bind(SnAccountSession session, string playerId) => accounts.SelectProgress(session, playerId, boundId =>
    {
        // Goes by the server's answer and not by the player asked for; null, after a failure or an
        // empty answer, changes nothing.
        if (boundId == Me.PlayerId) FillSlot(session);
        else if (boundId != null)
        {
            // The account leads to another player now, so the token is invalidated before the
            // reload starts the game again.
            DeviceManager.Instance.InvalidateToken();
            Game.Reload();
        }
    });

    static void FillSlot(SnAccountSession session)
    {
        // Facebook and e-mail tell the player and raise their event after the slot is set, so
        // listeners already find the new account there. Any other network goes into the first slot
        // without a message.
        switch (session.account.Sn)
        {
            case SocialNetworks.Facebook:
                Say(session, "facebook_binding_success_label", "btn_ok");
                Me.SecondarySnAccount = session.account;
                Me.SecondarySnAccountName = session.UserName;
                NotificationCenter.RaiseFaceBookLogin(session);
                break;
            case SocialNetworks.Email:
                Say(session, "email_binding_success_label", "btn_ok");
                Me.ThirdSnAccount = session.account;
                Me.ThirdSnAccountName = session.UserName;
                NotificationCenter.RaiseEmailBind(session);
                break;
            default:
                Me.PrimarySnAccount = session.account;
                Me.PrimarySnAccountName = session.UserName;
                break;
        }
    }

    /// <summary>
    /// Both placeholders get the same user name, so one method serves the Facebook and the e-mail
    /// texts.
    /// </summary>
    static GenericDialog Say(SnAccountSession session, string messageKey, params string[] buttonKeys) =>
        Notices.Insistent("title_notice", messageKey, buttonKeys)
            .SetLocReplacements(new() { ["fbid"] = session.UserName, ["email"] = session.UserName });
}
