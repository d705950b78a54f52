namespace Pembra;

/// <summary>Stand-in until monster details are built: nothing has been viewed.</summary>
public static class MonsterDetailViewHelper
{
    public static void LoadViewedDataFromDisk() { }
    public static void SaveViewedDataToDisk() { }
}
