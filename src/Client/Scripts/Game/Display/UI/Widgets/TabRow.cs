namespace Pembra;

/// <summary>Listens to a row of tabs, which are known by their place in it.</summary>
public static class TabRow
{
    /// <summary>Tells of the tab that goes off, and then of the one that comes on.</summary>
    public static void OnChanged(this Toggle[] tabs, Action<int, bool> changed)
    {
        foreach (var (index, tab) in tabs.Index()) tab.Changed += isOn => changed(index, isOn);
    }

    /// <summary>Tells only of the tab that comes on.</summary>
    public static void OnChosen(this Toggle[] tabs, Action<int> chosen) => tabs.OnChanged((index, isOn) =>
    {
        if (isOn) chosen(index);
    });
}
