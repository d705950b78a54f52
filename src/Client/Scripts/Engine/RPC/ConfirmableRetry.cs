/*
 * Holds back the outcome of a failed call until two things have happened, in either order: the
 * player has chosen and someone has subscribed. Both steps end in checkAndPublish, and the later
 * one subscribes to the source again or passes the failure on.
 */
using System.Reactive.Disposables;
using System.Reactive.Linq;

namespace Pembra;

public enum SelectedState { Unselected, Retry, Ignore, Error }

/// <summary>The player's choice after one failure, as an observable that goes on with it.</summary>
public class ConfirmableRetry<T>(IObservable<T> source, Exception exception)
{
    readonly SingleAssignmentDisposable disposable = new();
    IObserver<T>? observer;
    SelectedState state;

    public void display(int count) => ErrorHandlers.AskToRetry(exception, count, complete);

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
        // Disposed before the choice, this keeps checkAndPublish from starting the source;
        // disposed later, it ends the retry that is running.
        return disposable;
    });

    void checkAndPublish()
    {
        if (observer is null || state == SelectedState.Unselected || disposable.IsDisposed) return;
        if (state == SelectedState.Retry) disposable.Disposable = source.Subscribe(observer);
        else observer.OnError(exception);
    }
}
