namespace Pembra;

/// <summary>Stand-in until local notifications are built.</summary>
public class LocalNotificationsHelper : SceneSingleton<LocalNotificationsHelper>;
