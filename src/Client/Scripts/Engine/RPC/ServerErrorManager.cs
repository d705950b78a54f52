/*
 * Listens to the error event of JRPC, counts and reports server errors, and opens a notice for
 * those that end play. The handler marks an error as handled and terminated only when it has
 * opened a dialog; others stay open for whoever decides next. The static dialog methods can also
 * be called directly.
 */
namespace Pembra;

/// <summary>Counts the server's refusals, and meets those after which play can't go on with a notice and a restart.</summary>
public class ServerErrorManager : SceneSingleton<ServerErrorManager>
{
    const int ThrottleThreshold = 50;

    /// <summary>
    /// Static, so that callers share one notice. It may refer to a dialog already closed, which is
    /// why IsAlive is asked and not just null.
    /// </summary>
    static GenericDialog? notice;

    readonly Dictionary<GameErrorCodes, int> throttleCount = [];

    protected override void AfterAwake() => JRPC.Instance.ServerResponsePreFixer += handleServerResponseError;

    protected override void BeforeDestroy()
    {
        // JRPC may be gone first when the scene is torn down, so it is looked up only if it still
        // exists.
        if (JRPC.Exists) JRPC.Instance.ServerResponsePreFixer -= handleServerResponseError;
    }

    /// <summary>Whoever is refused while the notice is open needs no second one.</summary>
    public static void OpenDialogForReloadGame(string messageKey, Dictionary<string, string>? replacements = null)
    {
        if (notice.IsAlive()) return;
        notice = ErrorHandlers.OpenOnTop("title_notice", messageKey, replacements, "btn_ok");
        notice.CloseDelegate = Game.Reload;
    }

    public static void OpenDialogForSendEMailOrReloadGame(string messageKey, int errorCode) =>
        OpenDialogForSendEMailOrReloadGame(
            messageKey, VLoc.T("dialog", "game_fail_with_errorcode_label", new() { ["code"] = errorCode }));

    /// <summary>
    /// The first button reloads, the second opens a mail draft. Subject and body are escaped
    /// because a space or an ampersand in them would break the address apart.
    /// </summary>
    public static void OpenDialogForSendEMailOrReloadGame(string messageKey, string body) =>
        ErrorHandlers.OpenOnTop("title_notice", messageKey, null, "reboot_label", "send_mail_label").Insist().SetButtonCallbacks(Game.Reload, () =>
        {
            string text = Uri.EscapeDataString($"{body} playerid={LocalData.Get<string>(LocalDataType.Player_ID)}");
            PluginFunctions.OpenUrl($"mailto:{Deployment.Current.SupportEmail}?subject={Uri.EscapeDataString("Game Error")}&body={text}");
        });

    /// <summary>No retry helps when the account or the way into it is gone, and the device never replaces it unasked.</summary>
    public static void OpenDialogForLostAccount(string messageKey, Dictionary<string, string>? replacements = null) =>
        ErrorHandlers.OpenOnTop("title_notice", messageKey, replacements, "new_game_label", "reboot_label").Insist()
            .SetButtonCallbacks(() => Game.CreateNewAccount(), Game.Reload);

    /// <summary>Asks a development server to fail with this code.</summary>
    public static void Test(GameErrorCodes code) =>
        JRPC.Call(Rpc.Methods.Test.ErrorCode_MethodName, new() { [Rpc.Methods.Test.ErrorCode_Param_error] = code });

    /// <summary>
    /// Codes below InternalError aren't counted.
    /// </summary>
    public void ErrorStatistic(GameErrorCodes code, string method)
    {
        if (code < GameErrorCodes.InternalError) return;
        int count = throttleCount[code] = throttleCount.GetValueOrDefault(code) + 1;
        // Counts run per code for the life of this object: the 50th error with one code is still
        // reported, the 51st is only counted.
        if (count > ThrottleThreshold) return;
        AnalyticsManager.Instance.LogEvent(AnalyticsManager.EVENT_SERVER_ERROR, new() { ["code"] = code.Name(), ["method"] = method });
    }

    void handleServerResponseError(
        GameErrorCodes code, string method, ErrorHandleArgument argument, Dictionary<string, string>? errorParams)
    {
        ErrorStatistic(code, method);
        switch (code)
        {
            case GameErrorCodes.ServerMaintain or GameErrorCodes.BadRequestClockOutOfSync or GameErrorCodes.PlayerLoginOnAnotherDevice
                or GameErrorCodes.ServerUpgraded or GameErrorCodes.PlayerBanned:
                OpenDialogForReloadGame($"error_{code.Name()}", errorParams);
                break;
            // The condition covers both codes. They mean a lost account only when issuing a token
            // fails; from any other method they fall to the default.
            case GameErrorCodes.IncorrectAuth or GameErrorCodes.AccountNotExist when method == Rpc.Methods.Auth.IssueToken_MethodName:
                OpenDialogForLostAccount("error_IncorrectAuth");
                break;
            // Just an internal error that names a file is met here. Without that parameter it
            // stays unhandled, and ShouldRetry goes on to its own treatment of InternalError.
            case GameErrorCodes.InternalError when errorParams?.ContainsKey("file") == true:
                OpenDialogForReloadGame("saved_game_damaged_label", errorParams);
                break;
            default:
                return;
        }
        // Reached only after a dialog was opened, since the default case returns before it and
        // leaves the argument as it was.
        argument.HandledAndTerminate();
    }
}
