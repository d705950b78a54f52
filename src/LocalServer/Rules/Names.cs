namespace Pembra.Server;

static class Names
{
    /// <summary>Two names with one key count as the same, and searches compare the keys.</summary>
    public static string KeyOf(string name) => name.Trim().ToLowerInvariant();
}
