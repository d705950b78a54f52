namespace Pembra;

/// <summary>Stand-in until guild raids are built: there is none.</summary>
public class GuildRaidEventManager : SceneSingleton<GuildRaidEventManager>
{
    public RaidStateModel? RaidModel { get; set; }

    public void GetGuildRaidEventState(Action<RaidStateModel> callback, bool lockScreen, Action? failed = null) => failed?.Invoke();
}
