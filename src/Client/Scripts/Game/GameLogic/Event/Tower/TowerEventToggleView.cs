namespace Pembra;

/// <param name="isStoryScreen">The tabs stand above the chapters or episodes, which are screens of their own.</param>
public record TowerEventToggleModel(int startIdx, bool isStoryScreen);

/// <summary>The four tabs of the tower, and the page of the chosen one.</summary>
public class TowerEventToggleView : BaseToggleView
{
    public const int REWARD_VIEW = 0, RANK_VIEW = 1, STORY_VIEW = 2, MAIN_VIEW = 3;

    public SceneObject PageHolder = null!;

    TowerEventToggleModel currentModel = null!;

    public void SetInitSelect(TowerEventToggleModel model)
    {
        currentModel = model;
        Select(model.startIdx);
    }

    public override void OnSelectHandler(int idx)
    {
        if ((currentModel.isStoryScreen && idx == STORY_VIEW) || TowerEventScreen.LeaveIfOver()) return;

        if (currentModel.isStoryScreen) TowerEventScreen.Show(idx);
        else if (idx == STORY_VIEW) TowerStoryScreen.Show(null);
        else ShowPage(idx switch
        {
            REWARD_VIEW => "UI/Event/Raid/RaidBossEventRewardView",
            RANK_VIEW => "UI/Event/Raid/RaidBossEventRankView",
            _ => "UI/Event/Tower/TowerEventMainView",
        }, PageHolder);
    }
}
