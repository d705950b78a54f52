namespace Pembra;

/// <summary>Stand-in until purchases are built: it only names the starter pack.</summary>
public static class IapHelper
{
    public const string StarterPackId = "velkorasoft_pembraprod_starterpack";
}
