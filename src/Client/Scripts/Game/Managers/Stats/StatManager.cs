using System.Globalization;

namespace Pembra;

/// <summary>Turns what <see cref="StatNotification"/> reports into usage events, if the analysis table samples them in.</summary>
public partial class StatManager : SceneSingleton<StatManager>
{
    const int MostOwnParameters = 6; // an event with more gets no common ones

    protected override void AfterAwake() => Listen();

    protected override void BeforeDestroy() => StatNotification.Silence(); // nobody else listens there

    public void LogEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (!GameConfig.IsInSample(name)) return;
        var all = AddCommonParameters(parameters);
        AnalyticsManager.Instance.LogEvent(name, all);
        Journal.Usage.Write("custom", name, ChangeParam(all));
    }

    public void BeginLogEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (GameConfig.IsInSample(name)) AnalyticsManager.Instance.BeginLogEvent(name, AddCommonParameters(parameters));
    }

    public void EndLogEvent(string name, Dictionary<string, string>? parameters = null)
    {
        if (GameConfig.IsInSample(name)) AnalyticsManager.Instance.EndLogEvent(name, AddCommonParameters(parameters));
    }

    public static Dictionary<string, string> AddCommonParameters(Dictionary<string, string>? own)
    {
        var all = new Dictionary<string, string>();
        CopyFilled(own, all);
        if (!Player.Exists || all.Count > MostOwnParameters) return all;
        all.TryAdd("userlevel", $"{Player.Instance.Level}");
        if (all.Count <= MostOwnParameters) CopyFilled(Player.Instance.StatTags, all);
        return all;
    }

    public static Dictionary<string, object?> ChangeParam(Dictionary<string, string> map) =>
        map.Where(entry => !string.IsNullOrEmpty(entry.Value)).ToDictionary(entry => entry.Key, entry => (object?)entry.Value);

    static void CopyFilled(Dictionary<string, string>? from, Dictionary<string, string> to)
    {
        foreach (var (key, value) in from ?? [])
            if (!string.IsNullOrEmpty(value)) to.TryAdd(key, value);
    }

    void Send(string name, params (string Key, object? Value)[] parameters) =>
        LogEvent(name, parameters.ToDictionary(entry => entry.Key,
            entry => Convert.ToString(entry.Value, CultureInfo.InvariantCulture) ?? ""));
}
