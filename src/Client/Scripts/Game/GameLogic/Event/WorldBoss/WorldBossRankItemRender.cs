/*
 * Fills one row of the boss rankings, for a player or a guild. setData tries its input as both
 * types, and the one that fits decides the texts and the layout; WorldBossTab later reads Model
 * and GuildModel to open the right details.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A player or a guild, by the damage they have dealt the world boss.</summary>
public class WorldBossRankItemRender : RankItemRender
{
    public PlayerAvatar AvartarHolder = null!;
    public Text DamageTxt = null!, AttackTimeTxt = null!;

    public PlayerInRankingList? Model { get; private set; }
    public GuildInRankingList? GuildModel { get; private set; }

    public override void setData(object? d)
    {
        base.setData(d);
        Model = d as PlayerInRankingList;
        GuildModel = d as GuildInRankingList;
        if (Model is { } player)
        {
            ShowPlace(player.Rank, player.Name, isOwn: player.UserId == Player.Instance.PlayerId);
            ShowDamage(player.Avatar2, player.Score, player.BossLevel);
        }
        else if (GuildModel is { } guild)
        {
            ShowPlace(guild.Rank, guild.Name, isOwn: guild.Id == WorldBossEventManager.Instance.LastGuildRankInfo?.MyGuild?.Id);
            // The zero is not seen, because the attack text is hidden for guilds below.
            ShowDamage(guild.Avatar, guild.Score, attacks: 0);
        }
        AttackTimeTxt.Node.SetActive(Model != null);
        // A player's damage mirrors the attack text about the middle: with that at -12, damage
        // sits at 12. A guild has no second line, so its damage is level with the name.
        DamageTxt.Node.AnchoredY = Model != null ? -AttackTimeTxt.Node.AnchoredY : NameTxt.Node.AnchoredY;
    }

    void ShowDamage(MonsterBattleData? avatar, long damage, int attacks)
    {
        AvartarHolder.Show(avatar);
        DamageTxt.text = DamageText(damage);
        AttackTimeTxt.text = VLoc.T2("dialog", "worldboss_attacktime_info", "time", attacks);
    }
}
