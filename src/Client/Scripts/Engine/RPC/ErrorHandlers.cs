using System.Reactive.Linq;

namespace Pembra;

/// <summary>Asks the player before a failed call or download is tried again.</summary>
public class ErrorHandlers
{
    public const int MAX_RETRY = 50;
    const int FailuresBeforeReboot = 10;

    static GenericDialog? question;
    static Action<SelectedState>? answered;

    public IObservable<T> HandleError<T>(IObservable<T> source, Exception failure, int count)
    {
        if (count >= MAX_RETRY)
        {
            Game.Reload();
            return Observable.Empty<T>();
        }
        var retry = new ConfirmableRetry<T>(source, failure);
        ShowLoadingManager.SuspendLoading();
        retry.display(count);
        return retry.ToObservable();
    }

    /// <summary>Asks once about all that fails before the player has answered. Whatever closes the window, the calls go on.</summary>
    public static void AskToRetry(Exception failure, int count, Action<SelectedState> answer)
    {
        if (question.IsAlive())
        {
            answered += answer;
            return;
        }
        answered = answer;
        bool offerReboot = count > FailuresBeforeReboot;
        string[] buttons = offerReboot ? ["reboot_label", "try_again_label"] : ["try_again_label"];
        bool isUnanswered = failure is RpcException { ErrCode: not (int)GameErrorCodes.InternalError };
        question = Platform.IsDiskFull && !isUnanswered
            ? OpenOnTop("error_label", "disk_full_label", null, buttons)
            : OpenOnTop("network_connect_timeout_label", "network_err_retry_label", null, buttons);
        question.DismissOnAnyButton = true;
        var choice = SelectedState.Retry;
        if (offerReboot) question.SetButtonCallbacks(() => choice = SelectedState.Error);
        question.CloseDelegate = () =>
        {
            var all = answered;
            question = null;
            answered = null;
            all?.Invoke(choice);
        };

        if (!JRPC.JRPCErrorNotShowClose && !FTUEManager.IsNewUser)
        {
            question.ShowCloseButton = true;
            question.SetCloseBtnAutoClose();
        }
        MusicManager.PlayUISound("SE_UI_Button_Back");
    }

    /// <summary>The text for something that failed: its own, unless a full disk is the likelier cause.</summary>
    public static string Explain(string messageKey) => Platform.IsDiskFull ? "disk_full_label" : messageKey;

    /// <summary>The look of every word from the network: above everything else, and left only by its buttons.</summary>
    public static GenericDialog OpenOnTop(string titleKey, string messageKey, Dictionary<string, string>? replacements,
        params string[] buttonKeys)
    {
        var dialog = GenericDialog.OpenLocalized(titleKey, messageKey, buttonKeys);
        if (replacements != null) dialog.SetLocReplacements(replacements.ToDictionary(entry => entry.Key, object? (entry) => entry.Value));
        dialog.ShowCloseButton = false;
        dialog.SwitchToTopLayer();
        return dialog;
    }
}
