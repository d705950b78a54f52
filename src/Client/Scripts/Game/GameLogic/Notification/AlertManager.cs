namespace Pembra;

/// <summary>The counts behind all badges, each filed under the category that its menu button sums up.</summary>
public partial class AlertManager : SceneSingleton<AlertManager>
{
    public const string MoreCategory = "moreIconIndicator", EventCategory = "eventIconIndicator", GachaCategory = "gachaIconIndicator";
    public const string HalfPriceItemAlertKey = "itemBuyNumIndicator";

    readonly Dictionary<string, (string Category, int Count)> alerts = [];

    public IReadOnlyDictionary<string, (string Category, int Count)> Alerts => alerts;

    /// <summary>An id stays in the category under which it was first written.</summary>
    public void SetAlert(string id, string category, int count)
    {
        alerts[id] = (alerts.TryGetValue(id, out var known) ? known.Category : category, count);
        RaiseAlerts();
    }

    public void AddAlert(string id, string category, int count) => SetAlert(id, category, NumAlertsForId(id) + count);

    /// <summary>Lowers a count; a negative <paramref name="count"/> removes the badge whatever it holds.</summary>
    public void RemoveAlertById(string id, int count = -1)
    {
        if (!alerts.TryGetValue(id, out var alert)) return;
        if (count < 0 || alert.Count - count < 1) alerts.Remove(id);
        else alerts[id] = (alert.Category, alert.Count - count);
        RaiseAlerts();
    }

    public void RemoveAlertByCategory(string category)
    {
        int before = alerts.Count;
        foreach (var (id, alert) in alerts)
            if (alert.Category == category) alerts.Remove(id);
        if (alerts.Count < before) RaiseAlerts();
    }

    public int NumAlertsForId(string id) => alerts.GetValueOrDefault(id).Count;

    public int NumAlertsForCategory(string category)
    {
        int sum = 0;
        foreach (var alert in alerts.Values)
            if (alert.Category == category) sum += alert.Count;
        return sum;
    }

    public bool ExistsAlertForId(string id) => alerts.ContainsKey(id);

    public void RaiseAlerts() => NotificationCenter.RaiseAlertManagerUpdate();
}
