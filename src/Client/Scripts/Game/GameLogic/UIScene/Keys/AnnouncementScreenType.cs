using System.Runtime.Serialization;

namespace Pembra;

/// <summary>The screens of the announcements, each with its template below "UI/".</summary>
public enum AnnouncementScreenType
{
    [EnumMember(Value = "Announcement/AnnouncementScreen")] ANNOUNCEMENT_SCREEN = 1,
    [EnumMember(Value = "Announcement/AnnouncementDetailScreen")] ANNOUNCEMENT_DETAIL_SCREEN = 2,
}
