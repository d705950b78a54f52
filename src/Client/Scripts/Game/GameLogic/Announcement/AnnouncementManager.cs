namespace Pembra;

/// <summary>Stand-in until announcements are built.</summary>
public class AnnouncementManager : SceneSingleton<AnnouncementManager>;
