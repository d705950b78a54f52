/*
 * Sets up one job that reads the sources into a fresh TableBook and runs TableRules.Check on it,
 * with mistakes going to the workshop's problems.
 */
namespace Pembra.Content;

/// <summary>Holds the tables to their rules.</summary>
public sealed class TableChecker : Baker
{
    public override Phase Phase => Phase.Checks;

    public override IEnumerable<string> Code => ["tools/ContentBuilder/Texts", "tools/ContentBuilder/Fonts", "src/Client/Scripts/Game/Data"];

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        [new("rules", _ => new TableRules(new TableBook(shop), shop.Problems).Check()) { Files = TableBook.Sources(shop) }];
}
