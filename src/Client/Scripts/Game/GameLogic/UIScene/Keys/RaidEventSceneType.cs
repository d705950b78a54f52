/*
 * Numbers the raid event's pages and the borrowed ones that UIScene may stack on them.
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the raid event, each with its template below "UI/".</summary>
public enum RaidEventSceneType
{
    [EnumMember(Value = "Event/Raid/RaidBossEventScreen")] RAID_EVENT_SCREEN = 1,
    [EnumMember(Value = "Drama/SelectFriendAssistantScreen")] SELECT_Assistant_SCREEN = 2,
    [EnumMember(Value = "Monster/Team/NewSelectTeamScreen")] SELECT_Team_SCREEN = 3,
    /// <summary>
    /// RANK_Member_Detail_SCREEN is 7 in TowerEventSceneType too, with the same template; 4 to 6
    /// have no member here.
    /// </summary>
    [EnumMember(Value = "Friend/FriendDetailScreen")] RANK_Member_Detail_SCREEN = 7,
    [EnumMember(Value = "PvP/PvPChallengeScreen")] PVP_CHALLENGE_SCREEN = 11,
    [EnumMember(Value = "Friend/PvpRecordsScreen")] Pvp_Records_SCREEN = 12,
}
