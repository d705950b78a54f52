namespace Pembra;

/// <summary>Stand-in until the tutorial is built: no guide marks anything to touch.</summary>
public static class FTUELayerManager
{
    public static bool HasTouchRect => false;
}
