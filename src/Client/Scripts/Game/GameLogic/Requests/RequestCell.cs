/*
 * Shows one RequestRow and passes taps on its buttons to the callbacks of the RequestPage above
 * it. What must outlast the cell, such as whether the answers are drawn out, is kept in the row,
 * and setData restores the cell from it. Subclasses fill in the asker through ShowAsker.
 */
namespace Pembra;

/// <summary>Somebody who asks for something. A tap draws the answers out from under the card. Its template is "UI/Parts/RequestCell".</summary>
public abstract class RequestCell : ItemRender
{
    const float ShutY = -110, OpenY = -180, SlideSeconds = 0.5f;

    public PlayerAvatar CardItemCell = null!;
    public Text NameTxt = null!, LevelTxt = null!, STRTxt = null!, LastLoginTxt = null!;
    public SceneObject Body = null!, STRLabel = null!, ActionsGo = null!;
    public Button AgreeBtn = null!, IgnoreBtn = null!, InfoBtn = null!;
    public CanvasGroup ItemCanvasGroup = null!;

    Tween? slide;

    RequestRow Row => (RequestRow)data!;
    RequestPage Page => Node.GetInParents<RequestPage>()!;

    protected override void Created()
    {
        CardItemCell.OnTouch(CardItemCell.ShowMonsterDetails);
        // Row and Page are looked up at the click, so the answer belongs to the request that the
        // cell shows at that moment.
        AgreeBtn.Click += () => Page.Answer?.Invoke(Row, true);
        IgnoreBtn.Click += () => Page.Answer?.Invoke(Row, false);
        InfoBtn.Click += () => Page.ShowAsker?.Invoke(Row);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        // A slide begun for the former row would go on moving the answers of this one.
        slide?.Kill();
        ActionsGo.AnchoredY = Row.ShowActions ? OpenY : ShutY;
        ItemCanvasGroup.Alpha = Row.ItemRemoved ? 0 : 1;
        Body.SetActive(!Row.ItemRemoved); // or it would take the taps of the row below
        // An answered row can't be answered again while it fades.
        enableBtns(!Row.IsAnswered);
    }

    public void enableBtns(bool enabled) => AgreeBtn.Interactable = IgnoreBtn.Interactable = enabled;

    public void DoTogglExpandActionArea()
    {
        // The row changes before the cell moves, because RequestPage calls this and then has the
        // list resize the row, whose Height follows ShowActions: 188 when shut, 253 when open.
        Row.ShowActions = !Row.ShowActions;
        slide?.Kill();
        slide = ActionsGo.TweenAnchoredY(Row.ShowActions ? OpenY : ShutY, SlideSeconds);
    }

    protected void ShowAsker(Rpc.MonsterBattleData? avatar, string name, int level, int? strength, string time)
    {
        CardItemCell.Show(avatar);
        NameTxt.text = name;
        LevelTxt.text = Numbers.Level(level);
        LastLoginTxt.text = time;
        // An unknown strength hides its label, whereas a strength of 0 is shown.
        STRLabel.SetActive(strength != null);
        STRTxt.text = strength is { } known ? Numbers.Amount(known) : "";
    }
}
