using System.Text;

namespace Pembra.Tests;

/// <summary>The game on a few rows of the test's own, so that balancing the real tables breaks no rule's test.</summary>
public abstract class TableTest : IDisposable
{
    public void Dispose() => GameConfig.Use(new GameTables());

    /// <summary>Loads these configuration files, one after the other, and lets the game use them.</summary>
    protected static GameTables Use(params string[] files)
    {
        var tables = new GameTables();
        foreach (string json in files) Merge(tables, json);
        tables.LoadComplete();
        GameConfig.Use(tables);
        return tables;
    }

    protected static void Merge(GameTables tables, string json) => tables.LoadJson(Encoding.UTF8.GetBytes(json));
}
