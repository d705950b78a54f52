/*
 * Turns one MonsterHistoryData into a row. setData has ShowCard paint the monster, then picks
 * texts and buttons by two facts: whether the row is of those that came, and whether the monster
 * was sold. The row stays in historyData, because Open reads it at the tap to choose between the
 * details view and the buy-back notice.
 */
namespace Pembra;

/// <summary>A row of the history. A tap shows a monster that came, and offers to buy back one that was sold.</summary>
public class MonsterHistoryItemRender : ItemRender
{
    public MonsterImage monsterIcon = null!;
    public Image monsterType = null!, monsterBorder = null!, rarityImage = null!, viewImage = null!;
    public Image Wash = null!;
    public Text monsterLv = null!, nameField = null!, desField = null!, timeField = null!, sellField = null!;
    public Button clickBtn = null!;

    public MonsterHistoryData historyData { get; private set; } = null!;

    protected override void Created() => clickBtn.Click += Open;

    public override void setData(object? d)
    {
        base.setData(d);
        // The data must be a MonsterHistoryData; null passes the cast but fails at row.monster.
        var row = historyData = (MonsterHistoryData)d!;
        ShowCard(row.monster);

        var (key, reason) = row.getHistory ? ("monster_history_get_label", row.getReason) : ("monster_history_out_label", row.outReason);
        desField.text = $"{VLoc.T("dialog", key)} {VLoc.T("reward_from", $"{(int)reason}")}";
        timeField.text = $"({LocManager.TimeAgo(row.time)})";

        sellField.Node.SetActive(row.getHistory && row.IsSold);
        // Came and sold shows the sold label; came and kept, the view image; left and sold, the
        // rollback image; left for another reason, neither, and the button goes too.
        viewImage.Node.SetActive(row.getHistory ? !row.IsSold : row.IsSold);
        if (!row.getHistory) viewImage.Sprite = SpritesCache.GetSpriteFrame("monster_history_rollback");
        clickBtn.Node.SetActive(row.getHistory || row.IsSold);
    }

    void ShowCard(MonsterModel monster)
    {
        var kind = monster.Config;
        nameField.text = kind.NameStr;
        monsterIcon.SetIDData(kind.AssetID);
        monsterBorder.Sprite = kind.GetPvpDetailsHeader();
        monsterType.Sprite = kind.GetMonsterTypeSprite();
        rarityImage.Sprite = SpritesCache.GetSpriteFrame($"Monster4_Star{monster.Rarity}");
        Wash.Sprite = Assets.Load<Sprite>($"Textures/Images/SlotBackground_{(int)monster.Attribute}");
        monsterLv.text = $"{monster.Level}";
        NumberFont.Apply(monster.ExceedTime, monsterLv);
    }

    void Open()
    {
        if (historyData.getHistory)
        {
            MonsterDetailsView.ShowDetails(historyData.monster, isCollect: true, isInitSelect: false);
            return;
        }

        // The button is hidden on a row that left unsold, so a tap that gets here concerns a sold
        // monster. BuyBack compares the wallet with the price.
        Notices.Closable("monster_history_get_back_title", "monster_history_get_back_label", "btn_ok")
            .SetLocReplacements(new() { ["count"] = historyData.getNeedApple })
            .SetButtonCallbacks(historyData.BuyBack);
    }
}
