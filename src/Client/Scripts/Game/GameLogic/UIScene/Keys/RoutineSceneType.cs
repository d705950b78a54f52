/*
 * Numbers the daily event page and the team, friend, guild and PvP pages that can be pushed above
 * it in one UIScene stack.
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the daily events, each with its template below "UI/".</summary>
public enum RoutineSceneType
{
    [EnumMember(Value = "Event/Routine/RoutineEventScreen")] ROUTINE_EVENT_SCREEN = 1,
    /// <summary>
    /// Shares its number and template with RaidEventSceneType, while DramaSceneType has the same
    /// template as 5.
    /// </summary>
    [EnumMember(Value = "Drama/SelectFriendAssistantScreen")] SELECT_Assistant_SCREEN = 2,
    [EnumMember(Value = "Monster/Team/NewSelectTeamScreen")] SELECT_Team_SCREEN = 3,
    [EnumMember(Value = "Friend/FriendDetailScreen")] Friend_Detail_SCREEN = 4,
    [EnumMember(Value = "Guild/GuildDetailsScreen")] GUILD_Details_SCREEN = 5,
    [EnumMember(Value = "PvP/PvPChallengeScreen")] PVP_CHALLENGE_SCREEN = 11,
    [EnumMember(Value = "Friend/PvpRecordsScreen")] Pvp_Records_SCREEN = 12,
}
