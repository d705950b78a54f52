/*
 * Holds the tower's story data and state for its screens, and turns the server's ranking message
 * into a TowerStateModel. The methods that take a callback run it at once, before they return, so
 * a caller must have everything ready that its callback uses.
 */
namespace Pembra;

/// <summary>Stand-in until the tower is built: no floor has been climbed.</summary>
public class TowerEventManager : SceneSingleton<TowerEventManager>, IEventKind
{
    public static StoryDataModel StoryData { get; } = new();

    public TowerStateModel? TowerModel { get; set; }

    /// <summary>How far a ranking's row has climbed.</summary>
    public static string GetProgressText(int highestEpisode) => $"{highestEpisode}";

    /// <summary>
    /// Only a stored 1 counts as on, and any other number as off.
    /// </summary>
    public static bool IsMultiEnergy() => LocalData.Get<int>(LocalDataType.Tower_Multi_Energy) == 1;

    public static TowerStateModel ParseTowerRankModel(Rpc.TowerRank rank)
    {
        // EventId is null when there is no current event config.
        var state = new TowerStateModel { EventId = EventManager.GetCurrentEventConfig(true)?.DescId, RankRewardStat = rank.RankRewardStat };
        state.SetRanks(rank.Ranks);
        return state;
    }

    public void SyncAndShow() => Game.ShowHome();
    public void ShowIntroDramaFromBanner(Action<bool> callback) => callback(false);
    public void AddDramaRead(string dramaId) { }

    public void GetTowerEventState(Action<TowerStateModel> callback, bool lockScreen, Action? failed = null) => callback(new());
}
