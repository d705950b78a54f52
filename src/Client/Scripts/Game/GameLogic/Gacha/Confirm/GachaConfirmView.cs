namespace Pembra;

/// <summary>Sets a price against what the player has. Each kind words it for its currency.</summary>
public abstract class GachaConfirmView : QuestionDialog
{
    public Text TitleTxt = null!, GachaButtonTxt = null!, HintTxt = null!;
    public Button GachaBtn = null!, CloseBtn = null!;

    int needed, owned;

    protected bool IsEnough { get; set; }

    /// <summary>The other languages say it in the owned line alone.</summary>
    protected bool ShowsShortNote =>
        !IsEnough && LocManager.DefaultLocaleCode is not (LocaleCode.EN_US or LocaleCode.JA_JP or LocaleCode.KO_KR);

    /// <summary>Opens the template of the class's name. Nothing follows when the player cancels.</summary>
    public static void Ask<T>(Action<T> fill, Action agreed, Action? fellShort = null, string folder = "UI/Gacha/") where T : GachaConfirmView
    {
        var view = SceneObjectHelper.CreateUI<T>($"{folder}{typeof(T).Name}")!;
        fill(view);
        view.Ask(() =>
        {
            if (view.IsEnough) agreed();
            else fellShort?.Invoke();
        });
    }

    protected override void Created()
    {
        CloseBtn.Click += CancelDialog;
        GachaBtn.Click += Confirm;
    }

    protected void Compare(int needed, int owned)
    {
        this.needed = needed;
        this.owned = owned;
        IsEnough = owned >= needed;
    }

    protected void Write(Text label, string key, string? keyWhenShort = null, params object?[] more) => label.text = VLoc.T2(
        "dialog", IsEnough ? key : keyWhenShort ?? key, ["needed", Numbers.Amount(needed), "owned", Numbers.Amount(owned), .. more]);
}
