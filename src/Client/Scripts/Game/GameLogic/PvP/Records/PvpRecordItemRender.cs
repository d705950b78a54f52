/*
 * Fills a cell of the records list from its PvpBattleRecordModel. The pictures and labels follow
 * from two flags, Win and Attack, which together tell the four outcomes apart.
 */
namespace Pembra;

/// <summary>One duel in the records: against whom, how it went and what it paid or cost.</summary>
public class PvpRecordItemRender : ItemRender
{
    public PlayerAvatar Header = null!;
    public Image Background = null!, StatusTag = null!;
    public Text TitleTxt = null!, DescTxt = null!, StatusTxt = null!, TimeTxt = null!, CoinTxt = null!;
    public SceneObject NewMark = null!;

    PvpBattleRecordModel Record => (PvpBattleRecordModel)data!;

    protected override void Created() => Header.OnTouch(() =>
    {
        // Without an avatar, as when the opponent's account is gone, a touch opens nothing. Record
        // is read at the touch, so the handler set up once in Created follows whatever duel the
        // cell shows by then.
        if (Record.Avatar != null) FriendDetailScreen.Show(new() { PlayerId = Record.PlayerId }, PVPFrom.PlayerRecord)?.PvpMode = true;
    });

    public override void setData(object? d)
    {
        base.setData(d);
        Header.Show(Record.Avatar);
        Background.Sprite = Assets.Load<Sprite>($"Textures/Images/PvPRecordList{(Record.Win ? "Success" : "Fail")}BG");
        StatusTag.Sprite = SpritesCache.GetSpriteFrame(Record.Win ? "pill-leaf" : "pill-berry");
        TitleTxt.text = $"{Record.Name}(LV{Record.Level})";
        DescTxt.text = Record.Desc;
        StatusTxt.text = LocManager.DialogString(Record.Attack ? "attack_label" : "defense_label")
            + LocManager.DialogString(Record.Win ? "success_label" : "failure_label");
        TimeTxt.Follow(() => LocManager.TimeAgo(Record.Time));
        // The format has a part each for gain, loss and nothing: 1500 reads +1,500, -1500 reads
        // -1,500 and 0 reads 0.
        CoinTxt.text = VLoc.T2("dialog", "pvp_lost_coin_info", "coin", $"{Record.Coin:+#,0;-#,0;0}");
        NewMark.SetActive(Record.Notice);
    }
}
