namespace Pembra;

public partial class TableView
{
    const float OffsetTolerance = 0.05f;
    const int NearRows = 12;

    float TotalLength => cellsPositions.Count > 0 ? cellsPositions[^1] : 0;

    protected float Along(Vector2 vector) => IsVertical ? vector.Y : vector.X;

    protected Vector2 CellSizeForIndex(int idx)
    {
        var size = tableViewDataSource.TableCellSizeForIndex(this, idx);
        return lerp4Expand && idx == lerp4ExpandCell ? WithExtent(size, lerp4ExpandValue) : size;
    }

    protected virtual int __indexFromOffset(Vector2 offset) => RowAt(Along(offset) + OffsetTolerance);

    /// <summary>The row at a point of the content, whose y runs upwards: the first before the start, -1 past the end.</summary>
    protected virtual int _indexFromOffset(Vector2 offset) => __indexFromOffset(offset with { Y = -offset.Y });

    protected int RowAt(float distance)
    {
        if (cellsPositions.Count == 0 || distance >= TotalLength) return INVALID_INDEX;

        // While scrolling, the row is close to the one found last; only a jump searches them all.
        int lastRow = cellsPositions.Count - 2;
        int low = Math.Clamp(rowFoundLast - NearRows, 0, lastRow), high = Math.Min(rowFoundLast + NearRows, lastRow);
        if (distance < cellsPositions[low]) low = 0;
        if (distance >= cellsPositions[high + 1]) high = lastRow;
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            if (cellsPositions[middle] <= distance) low = middle;
            else high = middle - 1;
        }
        return rowFoundLast = low;
    }

    protected virtual Vector2 __offsetFromIndex(int idx) => WithExtent(default, cellsPositions[idx]);

    protected virtual Vector2 _offsetFromIndex(int idx)
    {
        var centre = __offsetFromIndex(idx) + CellSizeForIndex(idx) / 2;
        return IsBottomUp ? centre : centre with { Y = -centre.Y };
    }

    protected virtual void _updateCellPositions()
    {
        cellsPositions.Clear();
        if (Count == 0) return;

        cellsPositions.Add(0);
        _updateCellPosition(0, CellSizeForIndex(0));
    }

    /// <summary>Gives one row a new size and moves all later rows.</summary>
    protected virtual void _updateCellPosition(int idx, Vector2 newSize)
    {
        cellsPositions.RemoveRange(idx + 1, cellsPositions.Count - idx - 1);
        cellsPositions.Add(TotalLength + Along(newSize));
        for (int later = idx + 1, count = Count; later < count; later++) cellsPositions.Add(TotalLength + Along(CellSizeForIndex(later)));
    }

    /// <summary>Makes the content as long as all rows and puts it at its start.</summary>
    protected virtual void _updateContentSize()
    {
        Content.AnchoredPosition = default;
        Content.SizeDelta = cellsPositions.Count > 0 ? WithExtent(default, TotalLength - Along(m_ViewRect.Size)) : default;
    }

    /// <summary>Makes the content as long as all rows and leaves it where it is: it grows away from its pivot.</summary>
    protected virtual void _updateLerpContentSize() => Content.SizeDelta = WithExtent(default, TotalLength - Along(m_ViewRect.Size));

    protected virtual void _setIndexForCell(int idx, TableViewCell cell)
    {
        var node = cell.Node;
        node.AnchorMin = node.AnchorMax = new(0, IsBottomUp ? 0 : 1);
        node.Pivot = new(0.5f);
        node.SizeDelta = CellSizeForIndex(idx);
        node.AnchoredPosition = _offsetFromIndex(idx);
        node.LocalScale = Vector3.One;
        node.LocalRotation = Quaternion.Identity;
    }

    Vector2 WithExtent(Vector2 size, float extent) => IsVertical ? size with { Y = extent } : size with { X = extent };
}
