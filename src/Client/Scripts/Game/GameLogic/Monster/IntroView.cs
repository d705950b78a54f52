/*
 * Opens a dialog and fits its window and scroll area to the text. Open sizes text and window
 * during setup; the first Frame that finds a text height then sizes the scroll content, once.
 */
namespace Pembra;

/// <summary>A title and a text that scrolls: the rules and tips of a feature.</summary>
public class IntroView : BaseDialog, IHardwareBackButtonHandler
{
    const float AroundText = 104; // the window's edges, and some air

    public Text TitleTxt = null!, IntroTxt = null!;
    public SceneObject ScrollContent = null!;
    public Button CloseBtn = null!;

    float introTxtHeight;

    public static IntroView Show(string title, string text) => Open("UI/Monster/IntroView", title, text);

    public static IntroView ShowWbIntro(string title, string text) => Open("UI/Event/Routine/WorldBossIntroView", title, text);

    protected override void Created() => CloseBtn.Click += OnHardwareBackButtonPressed;

    protected override void Frame()
    {
        if (introTxtHeight > 0) return;

        introTxtHeight = IntroTxt.Node.Height;
        // A text that hangs below the top has a negative AnchoredY, so subtracting adds the gap:
        // 600 at -20 gives 620.
        ScrollContent.Height = introTxtHeight - IntroTxt.Node.AnchoredY;
    }

    public void OnHardwareBackButtonPressed() => PopupManager.RemoveDialog(this);

    static IntroView Open(string path, string title, string text) => PopupManager.Open<IntroView>(path, view =>
    {
        view.TitleTxt.text = title;
        view.IntroTxt.text = LocManager.ReplaceTimeFormat(text).Replace("<br/>", "\n");
        view.IntroTxt.Node.Height = view.IntroTxt.PreferredHeight;
        // The window may shrink but not grow: text of 200 cuts a 500 window to 304, text of 900
        // leaves it at 500.
        view.Node.Height = Math.Min(view.Node.Height, view.IntroTxt.Node.Height + AroundText);
    });
}
