using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of invitations, each with its template below "UI/".</summary>
public enum InviteCodeSceneType
{
    [EnumMember(Value = "InviteCode/InviteCodeScreen")] INVITE_CODE_SCREEN = 1,
}
