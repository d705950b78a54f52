/*
 * Keeps a badge in line with the counts of AlertManager. Each alert update runs AutoUpdate, which
 * picks one of three faces and passes it to the matching Update method. All three end in ShowOnly,
 * which turns the other faces off and shows or hides the whole badge.
 */
namespace Pembra;

/// <summary>A badge. It shows a dot for a category, else a number or a marker for its ids, and hides itself when nothing waits.</summary>
public class AlertIcon : Component
{
    const int LargestShown = 99;

    /// <summary>
    /// While set, alert updates are ignored and the badge changes only through direct calls to the
    /// Update methods.
    /// </summary>
    public bool ManualAlert;
    public string key = "", categoryKey = "", alertCountGoKey = "";
    public string[] AddtionCountGoKeys = [];
    public bool AlertNumFirst = true;
    public Text? CountTxt;
    public SceneObject? AlertCountGo, AlertInfoGo;

    public string Key { get => key; set => key = value; }
    public string CategoryKey { get => categoryKey; set => categoryKey = value; }
    public string AlertCountGoKey { get => alertCountGoKey; set => alertCountGoKey = value; }

    // It listens while hidden too, for nobody else would show it again.
    protected override void Created() => NotificationCenter.AlertManagerUpdate += AutoUpdate;

    protected override void Started() => AutoUpdate();

    protected override void Destroyed() => NotificationCenter.AlertManagerUpdate -= AutoUpdate;

    public void AutoUpdate()
    {
        if (ManualAlert || !AlertManager.Exists) return;
        var alerts = AlertManager.Instance;
        // A waiting category outranks both counts; an empty categoryKey skips this step.
        if (categoryKey != "" && alerts.NumAlertsForCategory(categoryKey) > 0)
        {
            UpdateToggleAlert(true);
            return;
        }

        int number = alerts.NumAlertsForId(key), others = alerts.NumAlertsForId(alertCountGoKey);
        foreach (string id in AddtionCountGoKeys) others += alerts.NumAlertsForId(id);
        // With 3 alerts for key and 2 for the others, AlertNumFirst shows the number 3, and
        // without it the marker shows. If only one of them has alerts, that one shows either way.
        if (AlertNumFirst ? number > 0 : others <= 0) UpdateNumAlerts(number);
        else UpdateAlertCountAlert(others);
    }

    public void UpdateNumAlerts(int n)
    {
        // Larger counts are capped, so 150 reads 99.
        CountTxt?.text = $"{Math.Min(n, LargestShown)}";
        ShowOnly(CountTxt?.Node, n > 0);
    }

    public void UpdateAlertCountAlert(int n) => ShowOnly(AlertCountGo, n > 0);

    public void UpdateToggleAlert(bool active) => ShowOnly(AlertInfoGo, active);

    void ShowOnly(SceneObject? face, bool visible)
    {
        CountTxt?.Node.SetActive(face == CountTxt.Node);
        AlertCountGo?.SetActive(face == AlertCountGo);
        AlertInfoGo?.SetActive(face == AlertInfoGo);
        // The pop-in plays only when a hidden badge appears, not at each refresh, so ActiveSelf
        // must be read before SetActive changes it.
        if (visible && !Node.ActiveSelf) Node.TweenScale(1, 0.25f).From(0).Eased(Ease.OutBack);
        Node.SetActive(visible);
    }
}
