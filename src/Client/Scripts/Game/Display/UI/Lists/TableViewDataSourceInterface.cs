namespace Pembra;

/// <summary>What a table asks about its rows.</summary>
public interface TableViewDataSourceInterface
{
    Vector2 TableCellSizeForIndex(TableView table, int idx);

    /// <summary>A cell that shows the row and already carries its index.</summary>
    TableViewCell TableCellAtIndex(TableView table, int idx);

    int NumberOfCellsInTableView(TableView table);

    ItemRender? InsertToLast(int idx, object itemData, Action<TableViewCell>? afterInsertedCallback, bool avgLerp);
}
