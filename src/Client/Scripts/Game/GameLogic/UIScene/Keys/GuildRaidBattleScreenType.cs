using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the guild raid, each with its template below "UI/".</summary>
public enum GuildRaidBattleScreenType
{
    [EnumMember(Value = "Event/GuildRaid/GuildRaidBattleScreen")] GUILD_RAID_SCREEN = 1,
}
