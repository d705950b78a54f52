/*
 * Answers every question about raids without a server: both dramas report false, and marking one
 * as read does nothing. Only SyncAndShow has a visible effect, opening the guild's activity tab.
 */
namespace Pembra;

/// <summary>Stand-in until guild raids are built: there is none.</summary>
public class GuildRaidEventManager : SceneSingleton<GuildRaidEventManager>, IEventKind
{
    public RaidStateModel? RaidModel { get; set; }

    public void SyncAndShow() => GuildScreen.Show(GuildScreen.ActivityTab);
    public void ShowIntroDramaFromBanner(Action<bool> callback) => callback(false);
    public void ShowIntroDramaFromTab(Action<bool> callback) => callback(false);
    public void AddDramaRead(string dramaId) { }

    /// <summary>
    /// Calls back before it returns, with a new model that is not kept in RaidModel; the failure
    /// callback is never used.
    /// </summary>
    public void GetGuildRaidEventState(Action<RaidStateModel> callback, bool lockScreen, Action? failed = null) => callback(new());
}
