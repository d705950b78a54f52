/*
 * Fills one ranking row from either of two kinds of data, a member with a rank or a guild. The
 * unmatched property becomes null, and the ranking screen reads the two to decide which details to
 * open.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A member or a guild in the guild raid's rankings.</summary>
public class GuildRaidRankItemRender : RankItemRender
{
    public PlayerAvatar AvartarHolder = null!;
    public Text DamageTxt = null!, BossLvTxt = null!;

    public GuildMemberInRankingListWithRank? Model { get; private set; }
    public GuildInRankingList? GuildModel { get; private set; }

    protected override void Created()
    {
        base.Created();
        AvartarHolder.OnTouch(AvartarHolder.ShowMonsterDetails);
    }

    public override void setData(object? d)
    {
        base.setData(d);
        // Both are set on each call, so a row that is reused for the other kind keeps nothing of
        // its former one.
        Model = d as GuildMemberInRankingListWithRank;
        GuildModel = d as GuildInRankingList;
        if (Model is { Model: var member })
        {
            ShowPlace(Model.Rank, UserBlobParser.NameOrDefault(member.Name), isOwn: Model.PlayerId == Player.Instance.PlayerId);
            ShowDamage(member.Avatar, member.Score);
        }
        else if (GuildModel is { } guild)
        {
            ShowPlace(guild.Rank, guild.Name, isOwn: guild.Id == Player.Instance.GuildId);
            ShowDamage(guild.Avatar, guild.Score);
        }
        // Members have no boss level here, so the comparison with null is false and hides the
        // whole block.
        BossLvTxt.Node.Parent!.SetActive(GuildModel?.BossLevel > 0);
        BossLvTxt.text = Numbers.Level(GuildModel?.BossLevel ?? 0);
    }

    void ShowDamage(MonsterBattleData? avatar, long damage)
    {
        AvartarHolder.Show(avatar);
        DamageTxt.text = DamageText(damage);
    }
}
