/*
 * Collects start-up actions into a graph of needs and runs them as coroutines, side by side where
 * their needs allow. Actions must be added before Run begins; it sorts the graph once and then
 * starts, frame by frame, whatever has become runnable. RunAction marks an action finished when
 * its coroutine ends, a later pass marks its class, and that frees the actions waiting for the
 * class. The static state is cleared in Destroyed, so a new manager begins afresh.
 */
namespace Pembra;

/// <summary>Runs the start-up actions, each as soon as those it needs have finished.</summary>
public class InitActionManager : Component
{
    static readonly List<Action> finishedCallbacks = [];
    static InitActionManager? instance;

    readonly InitActionGraph initActions = new();
    readonly HashSet<object> finishedInitializers = [];
    bool started, restartOffered;
    int progressTotal;

    public static InitActionManager Instance => instance ?? new SceneObject("InitActionManager").Add<InitActionManager>();
    public static bool Exists => instance != null;
    public static bool Finished { get; private set; }
    public static int PercentProgress { get; private set; }
    public static bool DestroyAfterFinish { get; set; } = true;

    protected override void Created() => instance = this;

    protected override void Started() => StartRoutine(Run());

    protected override void Destroyed()
    {
        finishedCallbacks.Clear();
        Finished = false;
        PercentProgress = 0;
        instance = null;
    }

    /// <summary>Each need is an action or the class of one.</summary>
    public static void AddInitAction(InitActionCoroutine action, params object?[] needs)
    {
        if (instance is null) throw new InvalidOperationException("InitActionManager failed to instantiate");
        if (instance.started) throw new InvalidOperationException("InitActionManager has already begun.");
        instance.initActions.AddInitAction(action, needs);
    }

    public static void CallWhenComplete(Action callback)
    {
        if (Finished) callback();
        else finishedCallbacks.Add(callback);
    }

    /// <summary>The actions and their classes in the order of their needs; none when those can't be met.</summary>
    public List<object>? Order() => initActions.TopologicalSort();

    /// <summary>Opens the notice that restarts the game: once, and only when no other dialog is open.</summary>
    public void OfferRestart()
    {
        if (restartOffered) return;
        restartOffered = true;
        StartRoutine(Offer());

        static IEnumerator Offer()
        {
            // Yields before the first look, so a dialog opened in the same frame as the failure is
            // seen and waited for.
            do yield return null;
            while (PopupManager.Instance.AnyOpenDialogs());
            ServerErrorManager.OpenDialogForReloadGame(ErrorHandlers.Explain("init_load_user_error_label"));
        }
    }

    IEnumerator Run()
    {
        started = true;
        PercentProgress = 0;
        var remaining = Order()
            ?? throw new InvalidOperationException("The start-up actions need each other in a circle, or one that was not added");
        progressTotal = remaining.Count;

        // A started action leaves this list at once, but its class stays until the action has
        // finished. An empty list therefore means that the actions have ended, not merely begun.
        while (remaining.Count > 0)
        {
            // Goes backwards so that RemoveAt leaves the indexes still to come unchanged. Needs
            // stand earlier in the order, so a class finished in this pass frees those who need it
            // in the next frame.
            for (int i = remaining.Count - 1; i >= 0; i--)
            {
                if (!initActions.CanRun(finishedInitializers, remaining[i])) continue;
                if (remaining[i] is InitActionCoroutine action) StartRoutine(RunAction(action));
                else finishedInitializers.Add(remaining[i]);
                remaining.RemoveAt(i);
            }
            yield return Wait.EndOfFrame;
        }

        // Indexed because a callback may call CallWhenComplete: Finished is still false, so the
        // newcomer is appended and reached by this loop, where a foreach would throw.
        for (int i = 0; i < finishedCallbacks.Count; i++) finishedCallbacks[i]();
        finishedCallbacks.Clear();
        PercentProgress = 100;
        Finished = true;
        if (DestroyAfterFinish) Node.DestroyAfter(1);
    }

    IEnumerator RunAction(InitActionCoroutine action)
    {
        yield return Watched(action());
        finishedInitializers.Add(action);
        // Counts actions and classes alike. Three actions of three classes make 6 nodes: the first
        // to finish gives 1 * 100 / 6 = 16, the last at most 5 * 100 / 6 = 83, as its class is
        // still open. Run sets the 100.
        PercentProgress = finishedInitializers.Count * 100 / progressTotal;
    }

    /// <summary>Steps that throw would leave the player before a bar that never moves.</summary>
    IEnumerator Watched(IEnumerator steps)
    {
        // Stays false when a step throws. C# allows no yield return in a try with a catch, hence
        // the flag and the finally; the exception itself travels on.
        bool ended = false;
        try
        {
            while (steps.MoveNext()) yield return steps.Current is IEnumerator inner and not IWaitable ? Watched(inner) : steps.Current;
            ended = true;
        }
        finally
        {
            if (!ended && ServerErrorManager.Exists) OfferRestart();
        }
    }
}
