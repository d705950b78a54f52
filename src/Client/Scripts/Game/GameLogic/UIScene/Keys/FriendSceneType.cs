using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the friend list, each with its template below "UI/".</summary>
public enum FriendSceneType
{
    [EnumMember(Value = "Friend/ShowMyFriendsScreen")] Show_My_Friends_SCREEN = 1,
    [EnumMember(Value = "Friend/AddNewFriendsScreen")] Add_Friends_SCREEN = 2,
    [EnumMember(Value = "Friend/FriendDetailScreen")] Friend_Detail_SCREEN = 3,
    [EnumMember(Value = "Guild/GuildDetailsScreen")] GUILD_Details_SCREEN = 4,
    [EnumMember(Value = "PvP/PvPChallengeScreen")] PVP_CHALLENGE_SCREEN = 11,
    [EnumMember(Value = "Friend/PvpRecordsScreen")] Pvp_Records_SCREEN = 12,
}
