namespace Pembra;

/// <summary>A row that has been dealt with fades and folds away, whichever cell shows it by then, or none.</summary>
public static class FadingRow
{
    const float Seconds = 0.5f;

    /// <summary>The cells need a <see cref="CanvasGroup"/> around all they show, whose alpha their <c>setData</c> puts back.</summary>
    /// <param name="row">The model, taken at the moment of the tap.</param>
    /// <param name="faded">Marks the row, so that the list's size callback gives it no height from then on.</param>
    public static void FadeRow(this BaseList list, object row, Action faded) =>
        Tween.Between(list, 1, 0, Seconds, alpha => list.CellOf(row)?.Node.GetInChildren<CanvasGroup>()?.Alpha = alpha).OnComplete(() =>
        {
            faded();
            list.FoldRow(row);
        });

    /// <summary>Lets the row shrink to what the list's size callback now gives it.</summary>
    public static void FoldRow(this BaseList list, object row)
    {
        if (list.CellOf(row) is { } cell) list.ExpandCellValue(cell.idx, null);
        else if (list.getDataProvider().Contains(row)) list.tableView?.DoNewItemsInsertedBefore(); // measures all rows again
    }
}
