/*
 * Maps a tab index to a page prefab and shows it, unless the raid is over, when a notice leads
 * home instead.
 */
namespace Pembra;

/// <summary>The five tabs of the raid, and the page of the chosen one.</summary>
public class RaidBossEventToggleView : BaseToggleView
{
    public const int INTRO_VIEW = 0, SHARED_BOSS_VIEW = 1, REWARD_VIEW = 2, RANK_VIEW = 3, MAIN_VIEW = 4;

    /// <summary>
    /// The index is the tab's constant, so the order must match: REWARD_VIEW is 2 and takes the
    /// third path.
    /// </summary>
    static readonly string[] Pages =
    [
        "UI/Event/Raid/RaidBossEventIntroView", "UI/Event/Raid/RaidBossEventSharedBossView", "UI/Event/Raid/RaidBossEventRewardView",
        "UI/Event/Raid/RaidBossEventRankView", "UI/Event/Raid/RaidBossEventMainView",
    ];

    public SceneObject PageHolder = null!;

    public void SetInitSelect(int idx) => Select(idx);

    public override void OnSelectHandler(int idx)
    {
        EventManager.GetCurrentEventConfig(fromSave: false);
        // Checked at each selection, as the event can end while the page is open.
        if (RaidEventManager.Instance.RaidModel is null) EventManager.ShowOverNotice().CloseDelegate = Game.ShowHome;
        else ShowPage(Pages[idx], PageHolder);
    }
}
