using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the settings, each with its template below "UI/".</summary>
public enum SystemInfoSceneType
{
    [EnumMember(Value = "Setting/SystemInfoScreen")] Show_My_Friends_SCREEN = 1,
    [EnumMember(Value = "Setting/PlayerSettingScreen")] PLAYER_SETTING_SCREEN = 2,
    [EnumMember(Value = "Setting/GameSettingScreen")] GAME_SETTING_SCREEN = 3,
    [EnumMember(Value = "Msic/GameFAQScreen")] FAQ_SCREEN = 4,
    [EnumMember(Value = "InviteCode/InviteCodeScreen")] INVITE_CODE_SCREEN = 5,
}
