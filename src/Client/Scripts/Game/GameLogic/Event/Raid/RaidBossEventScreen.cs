/*
 * Passes the wanted tab along as the scene's data, which the toggle view then selects once the
 * page is built.
 */
namespace Pembra;

/// <summary>The raid's page.</summary>
public class RaidBossEventScreen : BaseEventScreen
{
    public RaidBossEventToggleView toggleView = null!;
    public AssetRawImage Scenery = null!;

    /// <summary>Leads home when the raid has made way for another event.</summary>
    public static void Show(int tab)
    {
        // RaidModel is also null once its event has stopped being current, so a stale raid leads
        // home too.
        if (RaidEventManager.Instance.RaidModel is null) NotificationCenter.RaiseChangeScene(GameState.GAME_HOME);
        else NotificationCenter.RaiseChangeScene(GameState.GAME_RAID_EVENT, RaidEventSceneType.RAID_EVENT_SCREEN, tab);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        Scenery.Node.MoveToBack();
        EventAssetsHelper.SetEventUI(Scenery, "raid_animation_bg");
        AlertManager.RaiseRaidEventAlert();
        ReSetData(m_data);
    }

    public override void ReSetData(object? data)
    {
        base.ReSetData(data);
        // Data that isn't an int, null included, selects the main tab.
        toggleView.SetInitSelect(data as int? ?? RaidBossEventToggleView.MAIN_VIEW);
    }
}
