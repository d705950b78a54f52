namespace Pembra;

/// <summary>Stand-in until local notifications are built.</summary>
public class LocalNotificationsManager : SceneSingleton<LocalNotificationsManager>;
