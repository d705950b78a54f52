namespace Pembra;

/// <summary>A screen of the story, whose lists slide in from the side and hold off touches while something must not be disturbed.</summary>
public class SlidingScreen : SceneScreen
{
    protected const float SlideTime = 0.2f;
    const float CellDelay = 0.02f;

    readonly List<int> lockKeys = [];

    public override void Init()
    {
        base.Init();
        SceneAtlasKey = "Drama";
        IsContentScreen = true;
    }

    // The slides that would have ended these locks die with the screen.
    public override void OnExit()
    {
        lockKeys.ForEach(LockScreenManager.UnLock);
        lockKeys.Clear();
        base.OnExit();
    }

    /// <summary>Every finished row and the first unfinished one, newest on top.</summary>
    public static List<T> Reached<T>(IEnumerable<T> rows, Func<T, bool> isSeen)
    {
        var reached = new List<T>();
        foreach (var row in rows)
        {
            reached.Insert(0, row);
            if (!isSeen(row)) break;
        }
        return reached;
    }

    protected static List<T> Sorted<T>(IEnumerable<T> rows) where T : Discriptive =>
        [.. rows.OrderBy(row => ConfigNumber.Parse(row.DescId))];

    /// <summary>Locks input and gives the way to end this lock.</summary>
    protected Action HoldInput()
    {
        int lockKey = LockScreenManager.Lock();
        lockKeys.Add(lockKey);
        return () =>
        {
            if (lockKeys.Remove(lockKey)) LockScreenManager.UnLock(lockKey);
        };
    }

    /// <summary>Brings the cells in sight to their places, one after the other.</summary>
    protected static void SlideIn(BaseList list, Action? arrived) =>
        list.MoveInItems(0, SlideTime, CellDelay, sort: true).OnComplete(() => arrived?.Invoke());

    protected void SlideAway(SceneObject area, bool left, Action gone)
    {
        var release = HoldInput();
        area.MoveContentOutOfScreen(left, SlideTime, () =>
        {
            release();
            gone();
        });
    }

    /// <summary>Opens a gap on top of the list, and slides a new row into it from the right.</summary>
    protected void MoveInRow(BaseList list, object row, Action? arrived = null)
    {
        var release = HoldInput();
        list.ScrollToEnd(default);
        var inserted = list.InsertToLast(0, row, cell =>
        {
            cell.Node.MoveContentOutOfScreen(left: false, animate: false);
            cell.Node.GetOrAdd<CanvasGroup>().Alpha = 1;
            cell.Node.TweenLocalX(cell.Node.Width / 2, SlideTime).OnComplete(() =>
            {
                release();
                arrived?.Invoke();
            });
        }, avgLerp: true);
        inserted!.Node.GetOrAdd<CanvasGroup>().Alpha = 0;
    }
}
