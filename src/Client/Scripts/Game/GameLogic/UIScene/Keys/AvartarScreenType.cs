using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the player's own profile, each with its template below "UI/".</summary>
public enum AvartarScreenType
{
    [EnumMember(Value = "Friend/FriendDetailScreen")] User_Detail_SCREEN = 1,
    [EnumMember(Value = "Monster/Merge/TargetSelectScreen")] Avartar_Select_SCREEN = 2,
    [EnumMember(Value = "PvP/PvPChallengeScreen")] PVP_CHALLENGE_SCREEN = 11,
    [EnumMember(Value = "Friend/PvpRecordsScreen")] Pvp_Records_SCREEN = 12,
}
