/*
 * Draws both the ordinary rows and the player's own row above the list, telling them apart by
 * IsMine. What the shown level means is left to the current event kind, so raid and tower share
 * this code.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A player in the ranking of a raid or tower.</summary>
public class RaidBossEventRankItemRender : RankItemRender
{
    public PlayerAvatar CardItemCell = null!;
    public Text LvTxt = null!, DamageTxt = null!, BossLvTxt = null!, BelowTipTxt = null!;
    public SceneObject BossCaption = null!;
    public SceneObject Top50Area = null!;   // the foot of the player's own row

    /// <summary>
    /// Kept for RaidBossEventRankView, which reads it from the clicked cell.
    /// </summary>
    public EventRankModel Model { get; private set; } = null!;

    protected override void Created()
    {
        base.Created();
        CardItemCell.OnTouch(CardItemCell.ShowMonsterDetails);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = (EventRankModel)d!;
        CardItemCell.Show(Model.Avatar);
        // The row above the list has no UserId and is known by IsMine; the player's place within
        // the list is known by id.
        ShowPlace(Model.Rank, Model.Name, isOwn: Model.IsMine || Model.UserId == Player.Instance.PlayerId);
        // Among friends the relation takes the place of the level.
        LvTxt.text = Model.IsFriend ? Relation(Model.PlayerType) : $"(Lv{Model.Level})";
        DamageTxt.text = Numbers.Amount(Model.Score);
        BossCaption.SetActive(EventManager.Kind.RanksByBoss);
        BossLvTxt.text = EventManager.Kind.ProgressText(Model.ShownLevel);
        Top50Area.SetActive(Model.IsMine);
        // The leader has NextRank 0 and so gets no tip.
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
