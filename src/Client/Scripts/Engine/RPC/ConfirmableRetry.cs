using System.Reactive.Disposables;
using System.Reactive.Linq;

namespace Pembra;

public enum SelectedState { Unselected, Retry, Ignore, Error }

/// <summary>The retry dialog for one failure, as an observable that goes on when the player has chosen.</summary>
public class ConfirmableRetry<T>(IObservable<T> source, Exception exception)
{
    const int FailuresBeforeReboot = 10;

    readonly SingleAssignmentDisposable disposable = new();
    IObserver<T>? observer;
    SelectedState state;

    public void display(int count)
    {
        bool offerReboot = count > FailuresBeforeReboot;
        string[] buttons = offerReboot ? ["reboot_label", "try_again_label"] : ["try_again_label"];
        bool isUnanswered = exception is RpcException { ErrCode: not (int)GameErrorCodes.InternalError };
        var dialog = Platform.IsDiskFull && !isUnanswered
            ? ErrorHandlers.OpenOnTop("error_label", "disk_full_label", null, buttons)
            : ErrorHandlers.OpenOnTop("network_connect_timeout_label", "network_err_retry_label", null, buttons);
        dialog.DismissOnAnyButton = true;
        if (offerReboot) dialog.SetButtonCallbacks(() => complete(SelectedState.Error), Retry);
        else dialog.SetButtonCallbacks(Retry);

        if (!JRPC.JRPCErrorNotShowClose && !FTUEManager.IsNewUser)
        {
            dialog.ShowCloseButton = true;
            dialog.SetCloseBtnAutoClose();
            dialog.SetCloseCallback(Retry);
        }
        MusicManager.PlayUISound("SE_UI_Button_Back");

        void Retry() => complete(SelectedState.Retry);
    }

    public void complete(SelectedState choice)
    {
        if (state != SelectedState.Unselected) return; // a second tap on the closing dialog
        state = choice;
        if (choice == SelectedState.Error)
        {
            Game.Reload();
            return;
        }
        ShowLoadingManager.ResumeLoading();
        checkAndPublish();
    }

    public IObservable<T> ToObservable() => Observable.Create<T>(subscriber =>
    {
        observer = subscriber;
        checkAndPublish();
        return disposable;
    });

    void checkAndPublish()
    {
        if (observer is null || state == SelectedState.Unselected || disposable.IsDisposed) return;
        if (state == SelectedState.Retry) disposable.Disposable = source.Subscribe(observer);
        else observer.OnError(exception);
    }
}
