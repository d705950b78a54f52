namespace Pembra;

/// <summary>Stand-in until events are built: none is running.</summary>
public class EventManager : SceneSingleton<EventManager>
{
    public const string RaidLiveBossAlertKey = "raidLiveBossIndicator";
    public const string RaidRankRewardAlertKey = "raidRankRewardIndicator";
    public const string RaidBossKilledAlertKey = "raidBossKilledIndicator";
    public const string EventIconAlertCategory = AlertManager.EventCategory;

    public static EventSettingsConfig? GetCurrentEventConfig(bool fromSave) => null;
    public static EventType GetCurrentEventType() => EventType.Raid;
    public static bool IsCurrentEventActive(bool fromSave) => false;
    public static bool IsCurrentEventBeforeEnd(bool fromSave) => false;
    public static bool IsCurrentEventKilled() => false;
    public static void ShowIntroDramaFromMenu(Action<bool> callback) => callback(false);
    public static void EnterEventScreen() => Game.ShowActivity(0);
    public static void PlayEventMusic(bool force) => MusicManager.PlayMusic(MusicManager.BGM_Home);
}
