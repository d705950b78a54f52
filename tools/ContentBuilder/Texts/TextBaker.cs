namespace Pembra.Content;

/// <summary>Bakes the texts that ship with the game: those that a player may see before anything is downloaded.</summary>
public sealed class TextBaker : Baker
{
    static readonly string[] BuiltIn = ["dialog", "service_agreements"];

    public override Phase Phase => Phase.Data;

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        [new("built-in", output => Bake(shop, output)) { Files = [shop.Source("texts")] }];

    static void Bake(Workshop shop, Output output)
    {
        var book = TextBook.Read(shop);
        var texts = book.InEnglish.Where(text => BuiltIn.Contains(text.Package));
        foreach (var locale in TextBook.Locales.Keys)
            output.Write($"builtin/Localization/{locale}.json", book.Package(locale, texts));
    }
}
