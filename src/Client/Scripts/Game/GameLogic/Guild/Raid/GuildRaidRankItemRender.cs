using Pembra.Rpc;

namespace Pembra;

/// <summary>A member or a guild in the guild raid's rankings.</summary>
public class GuildRaidRankItemRender : ItemRender
{
    public PlayerAvatar AvartarHolder = null!;
    public Text NameTxt = null!, DamageTxt = null!, BossLvTxt = null!;
    public RankBadge RankArea = null!;
    public SceneObject OwnCard = null!;

    public GuildMemberInRankingListWithRank? Model { get; private set; }
    public GuildInRankingList? GuildModel { get; private set; }

    public bool IsOwn => Model is null ? GuildModel?.Id == Player.Instance.GuildId : Model.PlayerId == Player.Instance.PlayerId;

    protected override void Created()
    {
        base.Created();
        AvartarHolder.OnTouch(AvartarHolder.ShowMonsterDetails);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        (Model, GuildModel) = (d as GuildMemberInRankingListWithRank, d as GuildInRankingList);
        if (Model is { Model: var member }) Show(member.Avatar, UserBlobParser.NameOrDefault(member.Name), member.Score, Model.Rank);
        else if (GuildModel is { } guild) Show(guild.Avatar, guild.Name ?? "", guild.Score, guild.Rank);
        BossLvTxt.Node.Parent!.SetActive(GuildModel?.BossLevel > 0);
        BossLvTxt.text = Numbers.Level(GuildModel?.BossLevel ?? 0);
        OwnCard.SetActive(IsOwn);
    }

    void Show(MonsterBattleData? avatar, string name, long score, int rank)
    {
        AvartarHolder.Show(avatar);
        NameTxt.text = name;
        DamageTxt.text = VLoc.T2("dialog", "worldboss_damage_info", "num", Numbers.Amount(score));
        RankArea.Show(rank);
    }
}
