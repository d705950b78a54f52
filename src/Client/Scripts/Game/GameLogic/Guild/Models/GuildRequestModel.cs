/*
 * Turns two kinds of server request into one kind of row, so that a list can treat them alike.
 * Each constructor sets either PlayerId or GuildId and leaves the other null, which is how IsMerge
 * and AskerId tell them apart.
 */
using Pembra.Rpc;

namespace Pembra;

/// <summary>A player who asks to join, or a guild that asks to merge.</summary>
public class GuildRequestModel : RequestRow
{
    public GuildRequestModel(GuildRequest join)
    {
        PlayerId = join.UserId ?? "";
        Name = join.Name ?? "";
        Level = join.Level;
        Avatar = join.AvatarData;
        Str = join.Str;
        LastLoginTime = GameTimeZoneInfo.Current.fromUnixTime(join.LastLoginTime);
    }

    public GuildRequestModel(GuildMergeRequest merge)
    {
        // An absent id becomes "" and not null, or IsMerge would take the row for a player's. Str
        // is not set here and stays 0.
        GuildId = merge.GuildId ?? "";
        Name = merge.Name ?? "";
        Level = merge.Level;
        Avatar = merge.AvatarData;
        LastLoginTime = GameTimeZoneInfo.Current.fromUnixTime(merge.RequestTime);
    }

    public string? PlayerId { get; }
    public string? GuildId { get; }
    public string Name { get; }
    public int Level { get; }
    public MonsterBattleData? Avatar { get; }
    public int Str { get; }

    /// <summary>For a merge, when it was asked for.</summary>
    public ZonedDateTime LastLoginTime { get; }

    public bool IsMerge => GuildId != null;
    public override string AskerId => GuildId ?? PlayerId!;
}
