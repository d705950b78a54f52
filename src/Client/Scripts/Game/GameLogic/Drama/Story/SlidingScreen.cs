namespace Pembra;

/// <summary>A screen of the story, whose lists slide in from the side and hold off touches while something must not be disturbed.</summary>
public class SlidingScreen : SceneScreen
{
    protected const float SlideTime = 0.2f;
    const float CellDelay = 0.02f;

    public override void Init()
    {
        base.Init();
        SceneAtlasKey = "Drama";
        IsContentScreen = true;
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

    /// <summary>Brings the cells in sight to their places, one after the other.</summary>
    protected static void SlideIn(BaseList list, Action? arrived) =>
        list.MoveInItems(0, SlideTime, CellDelay, sort: true).OnComplete(() => arrived?.Invoke());

    protected void SlideAway(SceneObject area, bool left, Action gone) =>
        area.MoveContentOutOfScreen(left, SlideTime, TouchHold.Lock(Node).Then(gone));

    /// <summary>Opens a gap on top of the list, and slides a new row into it from the right.</summary>
    protected void MoveInRow(BaseList list, object row, Action? arrived = null)
    {
        var hold = TouchHold.Lock(Node);
        list.ScrollToEnd(default);
        var inserted = list.InsertToLast(0, row, cell =>
        {
            cell.Node.MoveContentOutOfScreen(left: false, animate: false);
            cell.Node.GetOrAdd<CanvasGroup>().Alpha = 1;
            cell.Node.TweenLocalX(cell.Node.Width / 2, SlideTime).OnComplete(() =>
            {
                hold.Release();
                arrived?.Invoke();
            });
        }, avgLerp: true);
        inserted!.Node.GetOrAdd<CanvasGroup>().Alpha = 0;
    }
}
