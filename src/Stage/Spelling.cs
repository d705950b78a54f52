namespace Stage;

/// <summary>Finds what a misspelt name may have meant.</summary>
public static class Spelling
{
    /// <summary>The tail of an error message: <c>; nearest "rose"</c>, or nothing without candidates.</summary>
    public static string Hint(string wrong, IEnumerable<string> known) =>
        known.MinBy(name => Distance(wrong, name)) is { } nearest ? $"; nearest \"{nearest}\"" : "";

    static int Distance(string a, string b)
    {
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 0; i < a.Length; i++)
        {
            int diagonal = row[0]++;
            for (int j = 0; j < b.Length; j++)
            {
                int exchange = diagonal + (char.ToLowerInvariant(a[i]) == char.ToLowerInvariant(b[j]) ? 0 : 1);
                diagonal = row[j + 1];
                row[j + 1] = Math.Min(exchange, Math.Min(row[j], row[j + 1]) + 1);
            }
        }
        return row[^1];
    }
}
