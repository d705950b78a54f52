/*
 * Gives UIScene the tower's own pages and those it borrows from guild, story, team, friend and
 * PvP, so that they can be pushed without leaving the tower's enumeration.
 */
using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the tower event, each with its template below "UI/".</summary>
public enum TowerEventSceneType
{
    [EnumMember(Value = "Event/Tower/TowerEventScreen")] TOWER_EVENT_SCREEN = 1,
    [EnumMember(Value = "Event/Tower/TowerStoryScreen")] TOWER_STORY_SCREEN = 2,
    [EnumMember(Value = "Event/Tower/TowerChapterScreen")] TOWER_CHAPTER_SCREEN = 3,
    [EnumMember(Value = "Guild/GuildDetailsScreen")] GUILD_Details_SCREEN = 4,
    [EnumMember(Value = "Drama/SelectFriendAssistantScreen")] SELECT_Assistant_SCREEN = 5,
    [EnumMember(Value = "Monster/Team/NewSelectTeamScreen")] SELECT_Team_SCREEN = 6,
    [EnumMember(Value = "Friend/FriendDetailScreen")] RANK_Member_Detail_SCREEN = 7,
    /// <summary>
    /// The same template as DramaSceneType's 4; pushing 4 while this enumeration is set opens the
    /// guild details instead.
    /// </summary>
    [EnumMember(Value = "Drama/DramaScreen")] DRAMA_SCREEN = 8,
    [EnumMember(Value = "PvP/PvPChallengeScreen")] PVP_CHALLENGE_SCREEN = 11,
    [EnumMember(Value = "Friend/PvpRecordsScreen")] Pvp_Records_SCREEN = 12,
}
