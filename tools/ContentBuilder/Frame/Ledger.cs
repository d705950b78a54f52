namespace Pembra.Content;

/// <summary>The builder's own notes: rows of tab-separated words in a file that is replaced whole.</summary>
static class Ledger
{
    public static IEnumerable<string[]> Read(string file) =>
        File.Exists(file) ? File.ReadAllLines(file).Select(line => line.Split('\t')) : [];

    public static void Write(string file, IEnumerable<IEnumerable<string>> rows)
    {
        File.WriteAllLines(file + ".next", rows.Select(row => string.Join('\t', row)));
        File.Move(file + ".next", file, overwrite: true);
    }
}
