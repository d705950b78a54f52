/*
 * Shows a title, a back button and at most one of two right-hand buttons, and passes clicks on to
 * the actions its owner sets. UIScreen.CreateChildren creates the bar and fills it in.
 */
namespace Pembra;

public enum SceneTitleBarRighMenuType { None, DetailBtn, SearchBtn }

/// <summary>A screen's name, the way back, and one button of the screen's choice.</summary>
public class SceneTitleBar : Component
{
    public Text TitleTxt = null!;
    public Button BackBtn = null!;
    public Button RightBtn = null!;
    public Button SearchBtn = null!;

    public Action? BackAction { get; set; }
    public Action? RightAction { get; set; }

    protected override void Created()
    {
        BackBtn.Click += GoBack;
        // The lambda reads RightAction at the click, so it can be set or replaced after Created
        // has run.
        RightBtn.Click += () => RightAction?.Invoke();
        SearchBtn.Click += () => RightAction?.Invoke();
    }

    public void SetTitle(string title) => TitleTxt.text = title;

    public void ShowBackBtn(bool show) => BackBtn.Node.SetActive(show);

    public void ShowRightBtn(SceneTitleBarRighMenuType type)
    {
        // Both buttons run RightAction; the type decides only which one shows, and None hides
        // both.
        RightBtn.Node.SetActive(type == SceneTitleBarRighMenuType.DetailBtn);
        SearchBtn.Node.SetActive(type == SceneTitleBarRighMenuType.SearchBtn);
    }

    void GoBack()
    {
        BackAction?.Invoke();
        // Sent after the action, and also when BackAction is null.
        StatNotification.SendSingerEvent("back_tap");
    }
}
