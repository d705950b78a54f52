using System.Reactive.Concurrency;
using System.Reactive.Disposables;

namespace Stage;

/// <summary>Work that any thread hands to the main one. It runs early in a frame, never inside the call that posted it.</summary>
public static class MainThread
{
    static readonly Lock Gate = new();
    static readonly PriorityQueue<Action, (long Due, long Order)> Work = new();
    static long now, order;
    static int working;

    /// <summary>For every time-out, timer and delay of an observable: it runs on frames, so a test need not wait.</summary>
    public static IScheduler Scheduler { get; } = new FrameScheduler();

    public static SynchronizationContext Context { get; } = new FrameContext();

    public static void Post(Action work) => Post(work, TimeSpan.Zero);

    /// <summary>Does slow work on another thread, then hands its result back to this one. The work must not throw.</summary>
    public static void Offload<T>(Func<T> work, Action<T> done)
    {
        Interlocked.Increment(ref working);
        Task.Run(() =>
        {
            try
            {
                var result = work();
                Post(() => done(result));
            }
            catch (Exception error) { Log.Error("Work in the background failed", error); }
            finally { Interlocked.Decrement(ref working); }
        });
    }

    /// <summary>Blocks until all offloaded work has ended. For hosts that step frames faster than time passes.</summary>
    public static void WaitForOffloaded() => SpinWait.SpinUntil(static () => Volatile.Read(ref working) == 0);

    /// <summary>Does now what is due in the next frame. For such hosts too, while they wait for a socket.</summary>
    public static void RunPosted() => Run(0);

    internal static void Post(Action work, TimeSpan delay)
    {
        lock (Gate) Work.Enqueue(work, (now + delay.Ticks, order++));
    }

    internal static void Run(float seconds)
    {
        long firstOfNextFrame;
        lock (Gate)
        {
            now += (long)(seconds * (double)TimeSpan.TicksPerSecond);
            firstOfNextFrame = order;
        }
        while (Next(firstOfNextFrame) is { } work)
        {
            try { work(); }
            catch (Exception error) { Log.Error("Work posted to the main thread failed", error); }
        }
    }

    internal static void Clear()
    {
        lock (Gate) Work.Clear();
    }

    static Action? Next(long before)
    {
        lock (Gate) return Work.TryPeek(out _, out var when) && when.Due <= now && when.Order < before ? Work.Dequeue() : null;
    }

    sealed class FrameContext : SynchronizationContext
    {
        public override void Post(SendOrPostCallback work, object? state) => MainThread.Post(() => work(state));
    }

    sealed class FrameScheduler : LocalScheduler
    {
        public override DateTimeOffset Now => DateTimeOffset.UnixEpoch.AddTicks(now);

        public override IDisposable Schedule<T>(T state, TimeSpan delay, Func<IScheduler, T, IDisposable> action)
        {
            var result = new SingleAssignmentDisposable();
            Action? work = () => result.Disposable = action(this, state);
            Post(() => work?.Invoke(), delay > TimeSpan.Zero ? delay : TimeSpan.Zero);
            return StableCompositeDisposable.Create(result, Disposable.Create(() => work = null));
        }
    }
}
