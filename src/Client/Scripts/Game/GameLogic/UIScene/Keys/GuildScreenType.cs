/*
 * Numbers the guild's pages for UIScene, which turns a number into a template path and, through
 * KeyOf, a path back into a number. Several paths belong to other features, so those pages can be
 * stacked on the guild's own.
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the guild, each with its template below "UI/".</summary>
public enum GuildScreenType
{
    [EnumMember(Value = "Guild/GuildScreen")] GUILD_SCREEN = 1,
    [EnumMember(Value = "Guild/CreateGuildScreen")] GUILD_Create_SCREEN = 2,
    [EnumMember(Value = "Guild/JoinGuildScreen")] GUILD_Join_SCREEN = 3,
    [EnumMember(Value = "Guild/GuildDetailsScreen")] GUILD_Details_SCREEN = 4,
    [EnumMember(Value = "Guild/GuildMembersScreen")] GUILD_Members_SCREEN = 5,
    [EnumMember(Value = "Guild/GuildRequestsScreen")] GUILD_Requests_SCREEN = 6,
    /// <summary>
    /// The same template has another number elsewhere: KeyOf("Friend/FriendDetailScreen") gives 7
    /// here but 3 under FriendSceneType.
    /// </summary>
    [EnumMember(Value = "Friend/FriendDetailScreen")] GUILD_Member_Detail_SCREEN = 7,
    [EnumMember(Value = "Guild/ModifyGuildScreen")] GUILD_Info_Modify_SCREEN = 8,
    [EnumMember(Value = "Drama/SelectFriendAssistantScreen")] SELECT_Assistant_SCREEN = 9,
    [EnumMember(Value = "Monster/Team/NewSelectTeamScreen")] SELECT_Team_SCREEN = 10,
    /// <summary>
    /// The challenge is 11 and the records are 12 in the other enumerations that list them as well.
    /// </summary>
    [EnumMember(Value = "PvP/PvPChallengeScreen")] PVP_CHALLENGE_SCREEN = 11,
    [EnumMember(Value = "Friend/PvpRecordsScreen")] Pvp_Records_SCREEN = 12,
    [EnumMember(Value = "Guild/GuildRaidRankScreen")] GUILD_RAID_RANK_SCREEN = 13,
    [EnumMember(Value = "Guild/GuildRaidRewardScreen")] GUILD_RAID_REWARD_SCREEN = 14,
}
