namespace Pembra;

/// <summary>Slides the cells of a list off the screen and back onto it.</summary>
public static class BaseListTweenExtension
{
    public static void MoveOutOfScreenNoTween(this BaseList list, bool left) =>
        list.ForeachUsedItems(cell => cell.Node.MoveContentOutOfScreen(left, 0, null, false));

    /// <summary>From now on the cells come in from the right, one after another, each time the list gets its rows.</summary>
    public static void SlideInWhenFilled(this BaseList list)
    {
        Sequence? slide = null;
        list.ListInitedAction = () =>
        {
            slide?.Kill();
            list.MoveOutOfScreenNoTween(left: false);
            slide = list.MoveInItems(0, 0.2f, 0.02f, sort: true);
        };
    }

    /// <summary>Each cell takes <paramref name="delay"/> seconds and starts <paramref name="itemDelay"/> after the one before it.</summary>
    public static Sequence MoveInItems(this BaseList list, float xPos, float delay, float itemDelay, bool sort)
    {
        var cells = sort || list.tableView == null ? list.UsedItems() : list.tableView.GetCellUsed().Values.OfType<ItemRender>();
        var sequence = list.Sequence();
        foreach (var (order, cell) in cells.Index())
            sequence.Insert(order * itemDelay, cell.Node.TweenLocalX(cell.Node.Width / 2 + xPos, delay));
        return sequence;
    }
}
