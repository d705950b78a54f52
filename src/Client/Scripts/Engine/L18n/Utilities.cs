/*
 * Joins texts, taking a null list or array as empty, and tells whether a number has a fraction.
 */
namespace Pembra.Localization;

public static class Utilities
{
    public static string JoinList(List<string>? list, string joinWith) => string.Join(joinWith, list ?? []);

    public static string JoinArray(string[]? array, string joinWith) => string.Join(joinWith, array ?? []);

    public static bool IsFloat(double val) => val != Math.Truncate(val);
}
