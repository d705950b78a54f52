namespace Pembra.Content;

/// <summary>Finds the backgrounds, item pictures and sounds that rows name and the game lacks.</summary>
public sealed class TableAssetChecker : Baker
{
    public override Phase Phase => Phase.Checks;

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        var assets = Workshop.FilesIn(shop.BuiltIn)
            .Select(file => Path.ChangeExtension(Workshop.Relative(shop.BuiltIn, file), null).Replace("@2x", ""))
            .Where(asset => asset.StartsWith("Textures/") || asset.StartsWith("Sounds/"))
            .ToHashSet();
        yield return new("assets", _ => new TableRules(new TableBook(shop), shop.Problems).CheckAssets(assets))
        {
            // Files names the table sources alone, so the asset names go into the recipe to make
            // them part of the job too.
            Files = TableBook.Sources(shop),
            Recipe = string.Join('\n', assets),
        };
    }
}
