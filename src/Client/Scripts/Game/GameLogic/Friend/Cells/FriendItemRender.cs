/*
 * Fills a list row from a Friend. setData gets the player through PlayerOf, so a row with another
 * type of data need only override that, and a derived row can also change what a press on the
 * avatar does.
 */
namespace Pembra;

/// <summary>Another player in a list.</summary>
public class FriendItemRender : ItemRender
{
    public PlayerAvatar CardItemCell = null!;
    public Text NameTxt = null!, LevelTxt = null!, LastLoginTxt = null!;
    /// <summary>
    /// May be null in a row that has no such label; setData then skips it.
    /// </summary>
    public Text? STRTxt;

    public Friend FriendSummary { get; private set; } = null!;

    protected override void Created() => CardItemCell.OnTouch(OnAvatarPressed);

    public override void setData(object? d)
    {
        base.setData(d);
        FriendSummary = PlayerOf(d!);
        CardItemCell.Show(FriendSummary.Avatar);
        NameTxt.text = FriendSummary.Name;
        LevelTxt.text = Numbers.Level(FriendSummary.Level);
        STRTxt?.text = Numbers.Amount(FriendSummary.STR);
        LastLoginTxt.text = LocManager.LastLoginText(FriendSummary.LastLoginTime);
    }

    protected virtual Friend PlayerOf(object row) => (Friend)row;

    protected virtual void OnAvatarPressed() => CardItemCell.ShowMonsterDetails();
}
