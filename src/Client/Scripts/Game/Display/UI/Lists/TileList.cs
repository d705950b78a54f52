namespace Pembra;

/// <summary>A list as a grid, with as many cells to a row as fit.</summary>
public class TileList : BaseList
{
    public override void ResetLayout()
    {
        ResetCols();
        base.ResetLayout();
    }

    public void ResetCols()
    {
        var fitting = Node.Size / CellItemSize;
        (tableView as TileView)?.Cols = Math.Max(1, (int)(Direction == TableViewDirection.Vertical ? fitting.X : fitting.Y));
    }

    protected override void createList()
    {
        VFillOrder = TableViewVerticalFillOrder.TopDown;
        StretchType = BaseListStretchType.NoneStretch;
        Adopt(Node.Add<TileView>());
        ResetCols();
    }
}
