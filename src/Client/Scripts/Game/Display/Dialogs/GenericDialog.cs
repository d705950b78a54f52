/*
 * Fills one template for messages of many kinds. OpenDialog takes finished text and OpenLocalized
 * takes keys, which are kept so that later replacements can translate everything again; both end
 * in SetText, which also lays out the buttons. The setters return the dialog, so callers chain
 * them after opening. A click is matched by its index to buttonCallbacks only when it happens, so
 * callbacks can be set or exchanged while the dialog is open.
 */
namespace Pembra;

/// <summary>The standard message: title, text, buttons. A button without a callback closes it.</summary>
public class GenericDialog : BaseDialog, IHardwareBackButtonHandler
{
    const float originContentHeight = 97;

    public Text Title = null!;
    public Text Message = null!;
    public Button[] Buttons = null!;
    public Button CloseBtn = null!;
    public SceneObject[] TwoButtonHolders = null!;
    public SceneObject OneButtonHolder = null!;
    public Text[] ButtonTxts = null!;
    public SceneObject? Spinner;
    public RectTChangeNotice ContentRectTChanged = null!;

    int activeButtonCount;
    string? titleLocKey, bodyLocKey;
    string[]? actionLocKeys;
    Dictionary<string, object?>? replacements;
    Action?[] buttonCallbacks = [];
    /// <summary>
    /// The height that the dialog's size already allows for; handleContentChanged measures growth
    /// from it.
    /// </summary>
    float savedContentHeight = originContentHeight;

    /// <summary>Also a button with a callback closes the dialog.</summary>
    public bool DismissOnAnyButton { get; set; }

    public bool ShowCloseButton { get => CloseBtn.Node.ActiveSelf; set => CloseBtn.Node.SetActive(value); }

    protected override void Created()
    {
        foreach (var (index, button) in Buttons.Index()) button.Click += () => onClicked(index);
        ContentRectTChanged.RectTDimensionsChanged += handleContentChanged;
    }

    public static GenericDialog OpenDialog(string? title, string? message, params string[]? actionText) =>
        Open(dialog => dialog.SetText(title, message, actionText));

    /// <summary>The keys are those of the "dialog" package.</summary>
    public static GenericDialog OpenLocalized(string? titleLocKey, string? messagLocKey, params string[]? actionLocKeys) =>
        Open(dialog => dialog.SetLocKeys(titleLocKey, messagLocKey, actionLocKeys));

    /// <summary>
    /// The button has no callback and so closes the dialog, while the close button needs its
    /// handler added here.
    /// </summary>
    public static GenericDialog ShowTips(string messageLocKey) =>
        OpenLocalized("title_notice", messageLocKey, ["btn_ok"]).SetCloseBtnAutoClose();

    public static GenericDialog ShowErrorCode(string code) =>
        ShowTips("game_fail_with_errorcode_label").SetLocReplacements(new() { ["code"] = code });

    public GenericDialog SetText(string? title, string? body, string[]? actionText)
    {
        Title.text = title ?? "";
        Title.Node.Parent!.SetActive(Title.text != ""); // no ribbon without words
        Message.text = body ?? "";
        // Texts beyond the buttons or labels of the template are dropped, and null means no
        // buttons.
        activeButtonCount = Math.Min(actionText?.Length ?? 0, Math.Min(Buttons.Length, ButtonTxts.Length));
        for (int i = 0; i < activeButtonCount; i++) ButtonTxts[i].text = actionText![i];
        LayOutButtons();
        return this;
    }

    /// <summary>It is left only by its buttons, and by any of them.</summary>
    public GenericDialog Insist()
    {
        // This also shuts off the hardware back button, which works only through a visible close
        // button.
        ShowCloseButton = false;
        DismissOnAnyButton = true;
        return this;
    }

    public GenericDialog SetLocKeys(string? titleLocKey, string? bodyLocKey, string[]? actionLocKeys)
    {
        this.titleLocKey = titleLocKey;
        this.bodyLocKey = bodyLocKey;
        this.actionLocKeys = actionLocKeys;
        return Localize();
    }

    /// <summary>
    /// Only for a dialog opened with keys: the text is rebuilt from them, and without keys title
    /// and message would become empty.
    /// </summary>
    public GenericDialog SetLocReplacements(Dictionary<string, object?>? replacements)
    {
        this.replacements = replacements;
        return Localize();
    }

    public GenericDialog SetButtonCallbacks(params Action?[] callbacks)
    {
        // Replaces the whole set. Callbacks go by position, so (null, action) lets the first
        // button just close and gives the second the action.
        buttonCallbacks = callbacks;
        return this;
    }

    public GenericDialog SetCloseCallback(Action action)
    {
        // Handlers add up; a further call does not replace the earlier one.
        CloseBtn.Click += action;
        return this;
    }

    public GenericDialog SetCloseBtnAutoClose() => SetCloseCallback(Close);

    public void SetMessageText(string text) => Message.text = text;

    public void SetMessageAlign(Align align) => Message.Align = align;

    public Text GetTextField() => Message;

    public GenericDialog SwitchToReady() => ShowWaiting(false);

    public GenericDialog SwitchToWaiting() => ShowWaiting(true);

    public GenericDialog SwitchToTopLayer()
    {
        LiftToTopLayer();
        return this;
    }

    /// <summary>
    /// Removes the dialog directly, without the closing transition that CloseDialog plays.
    /// </summary>
    public void Close() => PopupManager.RemoveDialog(this, true);

    public void OnHardwareBackButtonPressed()
    {
        // Pressing the button runs whatever callbacks it has. A click outside also ends up here
        // unless DismissOnFocusOutside is set.
        if (ShowCloseButton) CloseBtn.Press();
    }

    static GenericDialog Open(Action<GenericDialog> prepare) => PopupManager.Open<GenericDialog>("UI/Dialogs/GenericDialog", dialog =>
    {
        prepare(dialog);
        dialog.SwitchToReady();
    });

    GenericDialog Localize() => SetText(Translate(titleLocKey), Translate(bodyLocKey), actionLocKeys?.Select(Translate).ToArray());

    string Translate(string? key) => string.IsNullOrEmpty(key) ? "" : LocText.WithLineBreaks(VLoc.T("dialog", key, replacements));

    void LayOutButtons()
    {
        // One button goes to the single holder and two go to the pair. For any other number the
        // buttons stay where the template has them.
        SceneObject[] holders = activeButtonCount switch { 1 => [OneButtonHolder], 2 => TwoButtonHolders, _ => [] };
        foreach (var (holder, button) in holders.Zip(Buttons))
        {
            button.Node.SetParent(holder);
            button.Node.FillParent();
        }
        // In a pair the first button gets a face of its own, provided the sprite can be found.
        if (activeButtonCount == 2 && SpritesCache.GetSpriteFrame("Share3_button3") is { } face)
        {
            Buttons[0].Node.Get<Image>()?.Sprite = face;
            Buttons[0].PressedSprite = SpritesCache.GetSpriteFrame("Share3_button3_HL");
        }
        // This only hides the surplus; ShowWaiting shows the buttons in use, which is why Open
        // calls SwitchToReady after the text is set.
        foreach (var button in Buttons.Skip(activeButtonCount)) button.Node.SetActive(false);
    }

    GenericDialog ShowWaiting(bool waiting)
    {
        Spinner?.SetActive(waiting);
        // Stops at activeButtonCount, so that surplus buttons stay hidden.
        foreach (var button in Buttons.Take(activeButtonCount)) button.Node.SetActive(!waiting);
        return this;
    }

    void onClicked(int index)
    {
        // Once the dialog is removed, a late click must not run the callback again.
        if (IsRemoved) return;

        var callback = buttonCallbacks.ElementAtOrDefault(index);
        // Runs before Close, so the callback still finds the dialog open and may close it itself.
        callback?.Invoke();
        if (callback == null || DismissOnAnyButton) Close();
    }

    void handleContentChanged()
    {
        // A message up to 97 high counts as 97. If it grows to 150, growth is 53 and the dialog
        // gets 73 taller; changes below 5 leave its size alone.
        float height = Math.Max(originContentHeight, Message.Node.Height), growth = height - savedContentHeight;
        savedContentHeight = height;
        if (growth >= 5) Node.Height += growth + 20;
    }
}
