namespace Pembra;

/// <summary>Stand-in until raid events are built: there is no raid.</summary>
public class RaidEventManager : SceneSingleton<RaidEventManager>
{
    public RaidStateModel? RaidModel { get; set; }
    public int LastSelectedTeam { get; set; }

    public void GetRaidEventState(Action<RaidStateModel> callback, bool lockScreen, Action? failed = null) => failed?.Invoke();

    public static void SyncAndShow() => Game.ShowHome();
    public bool CanOpenMultiAttack() => false;

    public RaidStateModel? ParseRaidStateModel(Rpc.RaidInfo raid) => RaidModel;
}
