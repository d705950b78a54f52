using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the mailbox, each with its template below "UI/".</summary>
public enum MailBoxSceneType
{
    [EnumMember(Value = "MailBox/MailBoxScreen")] MAILBOX_SCREEN = 1,
}
