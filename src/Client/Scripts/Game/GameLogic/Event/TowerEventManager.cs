namespace Pembra;

/// <summary>Stand-in until the tower is built: no floor has been climbed.</summary>
public class TowerEventManager : SceneSingleton<TowerEventManager>
{
    public static StoryDataModel StoryData { get; } = new();

    public TowerStateModel? TowerModel { get; set; }

    public void SyncAndShow() => Game.ShowHome();

    public void GetTowerEventState(Action<TowerStateModel> callback, bool lockScreen, Action? failed = null) => failed?.Invoke();
}
