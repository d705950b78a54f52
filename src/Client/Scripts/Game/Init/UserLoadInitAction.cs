/*
 * Creates the player's caches, asks the server for the player's record and holds the start-up
 * coroutine until that record is in place. The answer comes to LoadUserDataResult, which sorts it
 * into a refusal, unreadable data, a ban or a usable record. Just the last goes to Take, the one
 * place that sets initComplete; on the other paths the coroutine goes on yielding, so this step
 * does not finish.
 */
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>Loads the player, unless the server has a reason to keep them out.</summary>
public class UserLoadInitAction() : InitAction(typeof(UserLoginInitAction))
{
    bool initComplete;
    long askedAt;

    public override IEnumerator StartupInitAction()
    {
        NotificationCenter.RaiseInitProgress(75);
        var cache = SceneObjectHelper.GetOrCreateSceneObject("PlayerCache");
        cache.Add<MonsterCache>();
        cache.Add<ItemCache>();
        cache.Add<Player>();
        AddToGame<OosManager>();

        // Stays on while the call is out: LoadUserDataResult turns it off first, and Destroyed
        // does so if this action goes before the answer comes.
        RPCLoader.FallthroughRpcExceptionHandler = true;
        askedAt = DateTimeUtils.CurrentTimeMilliseconds();
        JRPC.Call(Load_MethodName, new()
        {
            [Load_Param_utcOffset] = DateTimeUtils.getLocalAndUtcOffsetInMinutes(),
            [Load_Param_locale] = LocManager.DefaultLocaleCode,
            [Load_Param_clientVer] = PluginFunctions.GetBundleVersion(),
            [Load_Param_skipFtue] = false,
            [Load_Param_platform] = GameConst.PLATFORM,
            [Load_Param_deviceId] = Platform.DeviceId,
            [Load_Param_info] = string.Join('-', ServerUrlManager.InCn, Stored(LocalDataType.Force_Use_Cn_Network),
                PluginFunctions.GetCarrierISOCountryCode(), Stored(LocalDataType.GameCdn)),
        }, LoadUserDataResult, lockScreen: false);
        while (!initComplete) yield return null;
    }

    protected override void Destroyed() => RPCLoader.FallthroughRpcExceptionHandler = false;

    /// <summary>
    /// Tells a setting that was never stored (-1) from one stored as 0.
    /// </summary>
    static int Stored(LocalDataType type) => LocalData.HasKey(type) ? LocalData.Get<int>(type) : -1;

    void LoadUserDataResult(bool success, RawResponse answer)
    {
        RPCLoader.FallthroughRpcExceptionHandler = false;
        if (!success) Refused(answer);
        else if (!answer.TryDataAsObject(out Rpc.UserLoad? load) || load is null) GiveUp("the player's record can't be read");
        else if (!string.IsNullOrEmpty(load.BannedUntil)) ShowBan(load);
        else Take(load);
    }

    /// <summary>
    /// There is no catch: an exception from any of these calls leaves initComplete false, so GiveUp
    /// runs and the exception still travels on. That is why the flag is set last.
    /// </summary>
    void Take(Rpc.UserLoad load)
    {
        try
        {
            UserBlobParser.loadFromServer(load, askedAt); // the answer to a retry may be the first attempt's, and as old
            ServerUrlManager.Instance.ResetWithUserPrefProxy(load.Proxy);
            AddToGame<LoginRewardManager>().SetNextRefreshTime(); // the load has brought today's gift
            initComplete = true;
        }
        finally
        {
            if (!initComplete) GiveUp("the player's record does not fit the tables");
        }
    }

    /// <summary>
    /// The texts count from 1, so a BanReason with the value 0 reads ban_reason_1.
    /// </summary>
    static void ShowBan(Rpc.UserLoad load) =>
        OpenDeadEnd("system_info_label", "ban_alert_text", "confirm_label", () => { }).SetLocReplacements(new()
        {
            ["end_time"] = load.BannedUntil,
            ["ban_reason"] = LocManager.DialogString($"ban_reason_{(int)load.BanReason + 1}"),
        });

    static void Refused(RawResponse answer)
    {
        answer.IgnoreErrorWindow = true;
        if (answer.errCode == (int)GameErrorCodes.ClientNeedUpgrade)
        {
            OpenUpgradeDialog(openUpgrade);
            return;
        }
        ServerErrorManager.OpenDialogForSendEMailOrReloadGame("init_load_user_error_sendmail_label", answer.errCode);
        Log.Warning($"Call UserLoad Error! {answer.errCode}");
        InitActionManager.Instance.OfferRestart(); // writing a mail closes that dialog, and must not be a dead end
    }

    static void openUpgrade() => OpenStorePage();
}
