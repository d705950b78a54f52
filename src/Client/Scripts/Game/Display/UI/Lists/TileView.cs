/*
 * Lays several cells side by side in each row of a table, which takes two kinds of index: the
 * inherited cellsPositions and RowAt deal in rows, while cellsUsed and the corner lists go by
 * cell. Row r begins with cell r * Cols, and scrollViewDidScroll and checkTileIndex use this to
 * get from rows to cells.
 */
namespace Pembra;

/// <summary>A table with several cells to a row.</summary>
public class TileView : TableView
{
    /// <summary>
    /// Must be at least 1; a change takes full effect only with the next reload.
    /// </summary>
    public int Cols = 3;
    readonly List<float> cellsXPositions = [], cellsYPositions = [];

    public override int GetCellIdxFromPointData(PointerEvent pointer) =>
        checkTileIndex(base.GetCellIdxFromPointData(pointer), pointer.Position);

    public override void PointerClick(PointerEvent pointer)
    {
        if (!m_Dragging && !longPressTriggered) Report(OnTableViewCellSelected, pointer);
    }

    /// <summary>Gives a row, not a cell.</summary>
    protected override int __indexFromOffset(Vector2 offset) => RowAt(Along(offset));

    protected override Vector2 __offsetFromIndex(int idx) => new(cellsXPositions[idx], cellsYPositions[idx]);

    protected override void _updateCellPositions()
    {
        cellsPositions.Clear();
        cellsXPositions.Clear();
        cellsYPositions.Clear();
        for (int idx = 0, count = Count; idx < count; idx++)
        {
            var (row, col) = Math.DivRem(idx, Cols);
            var size = CellSizeForIndex(idx);
            // With 3 columns of 100 by 80, cell 5 is in row 1, column 2, at (200, 80). This relies
            // on equal sizes, as each corner comes from the cell's own size alone.
            var corner = size * (IsVertical ? new Vector2(col, row) : new Vector2(row, col));
            cellsXPositions.Add(corner.X);
            cellsYPositions.Add(corner.Y);
            if (col == 0) cellsPositions.Add(Along(corner));
            if (idx == count - 1) cellsPositions.Add(cellsPositions[^1] + Along(size));
        }
    }

    protected override void scrollViewDidScroll(Vector2 offset, bool force)
    {
        if (Count == 0) return;

        var rows = RowsInSight(offset, (Count - 1) / Cols);
        int first = rows.First * Cols, last = Math.Min(Count, (rows.Last + 1) * Cols) - 1;
        FreeCellsOutside(first, last);
        for (int idx = first; idx <= last; idx++)
            if (!cellsUsed.ContainsKey(idx)) updateCellAtIndex(idx);
    }

    int checkTileIndex(int row, Vector2 screenPoint)
    {
        // Row -1 runs over negative indices, which have no cell, and so ends in INVALID_INDEX.
        for (int idx = row * Cols; idx < (row + 1) * Cols; idx++)
            if (cellAtIndex(idx)?.Node.Contains(screenPoint) == true) return idx;
        return INVALID_INDEX;
    }
}
