/*
 * Adds the event managers and ends there if no event is current or the current one is killed.
 * Otherwise it waits on a latch with one count for each row of the event settings.
 * downloadEventDrama takes a count off when the row's dramas are there, and for the current event
 * only once its state has loaded or failed to load.
 */
namespace Pembra;

/// <summary>While an event runs, fetches the dramas of all events and the state of that one.</summary>
public class EventInitAction() : InitAction(typeof(ChatInitAction))
{
    public override IEnumerator StartupInitAction()
    {
        AddToGame<PVPManager>();
        AddToGame<EventManager>();
        AddToGame<WorldBossEventManager>();
        AddToGame<EndlessEventManager>();
        EndlessEventManager.SetEndlessSetting();
        if (EventManager.GetCurrentEventConfig(false) is not { } current || EventManager.IsCurrentEventKilled()) yield break;

        var latch = new CountDownLatch(GameConfig.EventSettingsMap.Count);
        foreach (var row in GameConfig.EventSettingsMap.allValue)
            downloadEventDrama(row, row.DescId == current.DescId, () => latch.CountDown());
        yield return latch.AWait();
    }

    void downloadEventDrama(EventSettingsConfig row, bool active, Action callback) =>
        DramaDownloadManager.Instance.EnsureEventDramaDownloaded(row.AssetsId, success =>
        {
            // Missing dramas leave the latch shut, while a missing state still counts down.
            if (!success) GiveUp($"the dramas of event {row.DescId} did not arrive");
            else if (active && EventManager.KindOf(row.EventType) is { } kind) kind.Load(callback, () =>
            {
                Log.Warning($"The state of event {row.DescId} did not arrive; it is loaded when the event is opened");
                callback();
            });
            else callback();
        });
}
