using Pembra.Rpc;

namespace Pembra;

/// <summary>A player in the ranking of a raid or tower.</summary>
public class RaidBossEventRankItemRender : ItemRender
{
    public PlayerAvatar CardItemCell = null!;
    public Text NameTxt = null!, LvTxt = null!, DamageTxt = null!, BossLvTxt = null!, BelowTipTxt = null!;
    public RankBadge RankArea = null!;
    public SceneObject Top50Area = null!;   // the foot of the player's own row
    public SceneObject OwnCard = null!;

    public EventRankModel Model { get; private set; } = null!;

    protected override void Created()
    {
        base.Created();
        CardItemCell.OnTouch(CardItemCell.ShowMonsterDetails);
    }

    public override void CellHighlight() { }
    public override void CellDehighlight() { }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (EventRankModel)d!;
        CardItemCell.Show(Model.Avatar);
        NameTxt.text = Model.Name;
        LvTxt.text = Model.IsFriend ? Relation(Model.PlayerType) : $"(Lv{Model.Level})";
        DamageTxt.text = Numbers.Amount(Model.Score);
        BossLvTxt.text = EventManager.GetCurrentEventType() == EventType.Raid
            ? Numbers.Level(Model.ShownLevel)
            : TowerEventManager.GetProgressText(Model.ShownLevel);
        RankArea.Show(Model.Rank);
        OwnCard.SetActive(Model.IsMine || Model.UserId == Player.Instance.PlayerId);
        Top50Area.SetActive(Model.IsMine);
        BelowTipTxt.Node.SetActive(Model is { IsMine: true, NextRank: > 0 });
        if (Model.IsMine)
            BelowTipTxt.text = VLoc.T2("dialog", "raid_my_rank_below_tip", "score", Numbers.Amount(Model.DeltaScore), "rank", Model.NextRank);
    }

    static string Relation(HelperType type) => LocManager.DialogString(type switch
    {
        HelperType.Friend or HelperType.FriendAndGuilder => "friend_label",
        HelperType.Guilder => "guild_title",
        _ => "stranger_label",
    });
}
