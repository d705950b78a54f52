using Pembra.Rpc;

namespace Pembra;

/// <summary>A player or a guild, by the damage they have dealt the world boss.</summary>
public class WorldBossRankItemRender : ItemRender
{
    public RankBadge RankArea = null!;
    public PlayerAvatar AvartarHolder = null!;
    public Text NameTxt = null!, DamageTxt = null!, AttackTimeTxt = null!;
    public SceneObject OwnCard = null!;

    public PlayerInRankingList? Model { get; private set; }
    public GuildInRankingList? GuildModel { get; private set; }

    public bool IsOwn => Model != null
        ? Model.UserId == Player.Instance.PlayerId
        : GuildModel?.Id == WorldBossEventManager.Instance.LastGuildRankInfo?.MyGuild?.Id;

    public override void setData(object? d)
    {
        base.setData(d);
        (Model, GuildModel) = (d as PlayerInRankingList, d as GuildInRankingList);
        if (Model != null) Show(Model.Rank, Model.Avatar2, Model.Name, Model.Score, Model.BossLevel);
        else Show(GuildModel!.Rank, GuildModel.Avatar, GuildModel.Name, GuildModel.Score, attacks: 0);
        AttackTimeTxt.Node.SetActive(Model != null);
        DamageTxt.Node.AnchoredY = Model != null ? -AttackTimeTxt.Node.AnchoredY : NameTxt.Node.AnchoredY;
        OwnCard.SetActive(IsOwn);
    }

    void Show(int rank, MonsterBattleData? avatar, string? name, long damage, int attacks)
    {
        RankArea.Show(rank);
        AvartarHolder.Show(avatar);
        NameTxt.text = name ?? "";
        DamageTxt.text = VLoc.T2("dialog", "worldboss_damage_info", "num", Numbers.Amount(damage));
        AttackTimeTxt.text = VLoc.T2("dialog", "worldboss_attacktime_info", "time", attacks);
    }
}
