/*
 * Ends with a session token set on JRPC, either the one DeviceManager holds or a new one, which
 * the callback puts into the local that the coroutine polls. The token handlers and
 * RemoteLogManager follow only then.
 */
namespace Pembra;

/// <summary>Gets a session token: the stored one while it has an hour left, else a new one.</summary>
public class UserLoginInitAction() : InitAction(typeof(LocInitAction), typeof(DeviceAccountInitAction))
{
    const int LeastTokenLife = 3600;

    public override IEnumerator StartupInitAction()
    {
        AddToGame<SunaSocial>();
        NotificationCenter.RaiseInitProgress(60);
        var tokens = new UserTokenManager();

        string? rpcToken = null;
        // Counted in seconds: at 1000, a token that expires at 4600 is used again and one that
        // expires at 4599 is replaced.
        if (DeviceManager.Instance.TokenExpire >= DateTimeUtils.CurrentTimeSeconds() + LeastTokenLife)
            rpcToken = DeviceManager.Instance.Token;
        else tokens.IssueToken(token => rpcToken = token, LogException, persist: true);
        while (rpcToken is null) yield return null;
        if (rpcToken == "") throw new InvalidOperationException("User Login Error! No Token!");

        JRPC.SetToken(rpcToken);
        JRPC.Instance.ServerResponsePreFixer += tokens.HandleTokenError;
        JRPC.Instance.ServerResponseExtra += tokens.ServerResponseExtra;
        AddToGame<RemoteLogManager>();
        if (LocManager.IsJpLocalCode && Runtime.getOrDefaultBool("force.jp.use.zh.font", false)) Fonts.Language = "zh_CN";
    }

    void LogException(Exception error) => GiveUp($"User Login Error! {error.Message}");
}
