/*
 * Sorts the rows and texts of a TableBook into the files to be served and those written under
 * fixed names. Publish names a served file after its content and returns its entry, and Bake
 * gathers these entries in the version record. Tables are split between the first file, the rota
 * and the server's file; dramas get a configuration file per download, and a string package per
 * locale and download.
 */
using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Pembra.Content;

/// <summary>Bakes what start-up and dramas download: configuration files, string packages and the version record that lists them.</summary>
public sealed class TableBaker : Baker
{
    public override Phase Phase => Phase.Data;

    public override IEnumerable<string> Code => ["tools/ContentBuilder/Texts", "src/Client/Scripts/Game/Data/Config"];

    public override IEnumerable<Job> Jobs(Workshop shop) =>
        [new("downloads", output => Bake(new TableBook(shop), output)) { Files = TableBook.Sources(shop) }];

    static void Bake(TableBook book, Output output)
    {
        // Drama texts are kept out of the general packages, because the loop below publishes them
        // with their own download.
        var spoken = DramaFamily.All.Select(family => family.Package.ToLowerInvariant()).ToHashSet();
        var texts = book.Texts.InEnglish.Where(text => !spoken.Contains(text.Package)).ToList();
        var version = new JsonObject
        {
            ["mainE"] = new JsonArray(FirstFile(book, output)),
            ["loc"] = ByLocale(locale => Publish(output, "loc", $"{locale}.json", book.Texts.Package(locale, texts))),
        };

        foreach (var family in DramaFamily.All)
        {
            // Scripts with the same download id fall into one group and so into one file.
            var downloads = book.Dramas.Where(script => script.Family == family)
                .SelectMany(script => script.Rows, (script, row) => (script.Download, Row: row))
                .ToLookup(line => line.Download, line => line.Row);

            // The family pve fills two keys, pve for its rows and pveLoc for its texts.
            version[family.Folder] = ByDownload(rows => Publish(output, "config", $"{family.Folder}-{rows.Key}.json", ConfigFile(rows)));
            version[family.Folder + "Loc"] = ByLocale(locale => ByDownload(rows =>
                Publish(output, "loc", $"{locale}-{family.Folder}-{rows.Key}.json", book.Texts.Package(locale, rows.Select(Words)))));

            SourceText Words(TableRow row) => new(TextBook.English, family.Package.ToLowerInvariant(), row.Id, "", row.Place);

            JsonObject ByDownload(Func<IGrouping<string, TableRow>, JsonNode?> entry) =>
                new(downloads.Select(rows => KeyValuePair.Create(rows.Key, entry(rows))));
        }

        // The version follows the rota too, so that a running server and its clients notice a new one.
        var rota = ConfigFile(book.Main.Where(row => IsUndated(row) || RotaConfig.Levels.Contains(row.Table.Name)));
        version["rota"] = Digest(rota);
        output.Write(RotaConfig.File, rota);
        var serverOnly = ConfigFile(book.Main.Where(row => row.Table.IsServerOnly));
        // The rota and the server's file keep fixed names, so their digests in the record are what
        // shows a change.
        version["server"] = Digest(serverOnly);
        output.Write(GameTables.ServerFile, serverOnly);
        // Written last, since it needs the digests of the files before it.
        output.Write(GameTables.VersionFile, version.ToJsonString());
    }

    static bool IsUndated(TableRow row) => RotaConfig.Tables.Contains(row.Table.Name);

    static JsonObject FirstFile(TableBook book, Output output)
    {
        // The vector follows the content, so that the same tables always give the same file.
        var json = ConfigFile(book.Main.Where(row => !IsUndated(row) && !row.Table.IsServerOnly));
        // This digest is of the plain tables; the version in the entry is that of the sealed
        // bytes, which Publish works out.
        var iv = Digest(json)[..16];
        var entry = Publish(output, "config", "main.bin", ConfigCipher.Seal(json, iv));
        entry["e"] = true;
        entry["ek"] = iv;
        return entry;
    }

    /// <summary>
    /// One object with an array of rows under each table's name. A table without rows has no key,
    /// and the order of the rows affects the digest.
    /// </summary>
    static byte[] ConfigFile(IEnumerable<TableRow> rows) =>
        Json.Bytes(rows.GroupBy(row => row.Table.Name).ToDictionary(table => table.Key, table => table.Select(row => row.ToJson())));

    /// <summary>
    /// The keys are the numbers of the locales as text, not their names, which go into the file
    /// names.
    /// </summary>
    static JsonObject ByLocale(Func<string, JsonNode?> entry) =>
        new(TextBook.Locales.Select(locale => KeyValuePair.Create($"{(int)locale.Value}", entry(locale.Key))));

    /// <summary>Writes a file under a name that changes with its content, and gives its entry for the version record.</summary>
    static JsonObject Publish(Output output, string folder, string name, byte[] bytes)
    {
        var digest = Digest(bytes);
        // main.bin with a digest that starts 1a2b3c4d becomes main.1a2b3c4d.bin; the entry holds
        // the whole digest.
        name = Path.ChangeExtension(name, digest[..8] + Path.GetExtension(name));
        output.Write($"served/{folder}/{name}", bytes);
        return new() { ["fileName"] = name, ["version"] = digest };
    }

    static string Digest(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));
}
