/*
 * Holds one guild member as the server described them, with only Role and Donation open to change
 * afterwards, so that screens sharing the object see the new value.
 */
using Pembra.Rpc;

namespace Pembra;

public class GuildMemberModel(string playerId, GuildMemberData member)
{
    public string PlayerId => playerId;
    public string Name { get; } = member.Nickname ?? "";
    public MonsterBattleData? Avatar { get; } = member.Avatar2;
    public int Level { get; } = member.Level;
    public int Str { get; } = member.Str;
    /// <summary>
    /// The first role in the list counts. A missing or empty list makes a plain MEMBER.
    /// </summary>
    public GuildRole Role { get; set; } = member.Roles is [var first, ..] ? first : GuildRole.MEMBER;
    public ZonedDateTime JoinTime { get; } = GameTimeZoneInfo.Current.fromUnixTime(member.JoinTimeStamp);
    public ZonedDateTime LastLoginTime { get; } = GameTimeZoneInfo.Current.fromUnixTime(member.LastLoginTime);

    /// <summary>Coins, since they joined.</summary>
    public long Donation { get; set; } = member.Donated;
    public int WorldBossTimes { get; } = member.WbBattleTimes;

    /// <summary>
    /// The dictionary's key becomes the PlayerId, as the data is not asked for an id. Null gives an
    /// empty dictionary.
    /// </summary>
    public static Dictionary<string, GuildMemberModel> Parse(Dictionary<string, GuildMemberData>? members) =>
        members?.ToDictionary(member => member.Key, member => new GuildMemberModel(member.Key, member.Value)) ?? [];
}
