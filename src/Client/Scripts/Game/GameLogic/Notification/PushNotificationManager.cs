namespace Pembra;

/// <summary>Stand-in until push notifications are built.</summary>
public class PushNotificationManager : SceneSingleton<PushNotificationManager>;
