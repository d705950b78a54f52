/*
 * Swaps the view in ViewHolder whenever a tab is switched on. Select removes the former view
 * before it creates the next, so the holder has one at most.
 */
namespace Pembra;

/// <summary>Two tabs, and the view of the one that is chosen.</summary>
public class GameSettingScreen : SceneScreen
{
    public Toggle NotificationTab = null!, GameTab = null!;
    public SceneObject ViewHolder = null!;
    BaseView? view;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        NotificationTab.Changed += isOn =>
        {
            // With the setting off, null leaves this tab empty.
            if (isOn) Select(Runtime.getOrDefaultBool("enable.setting.notification", false) ? "UI/Setting/NotificationSettingView" : null);
        };
        GameTab.Changed += isOn =>
        {
            if (isOn) Select("UI/Setting/GameSettingView");
        };
        // Chosen after the handlers are attached, so that they hear of it and the first view
        // appears.
        GameTab.IsOn = true;
    }

    void Select(string? template)
    {
        view?.Remove();
        view = template is null ? null : SceneObjectHelper.CreateUI<BaseView>(template, ViewHolder);
    }
}
