namespace Pembra;

/// <summary>Stand-in until the tower is built: it only numbers its tabs.</summary>
public class TowerEventToggleView : BaseToggleView
{
    public const int REWARD_VIEW = 0, RANK_VIEW = 1, STORY_VIEW = 2, MAIN_VIEW = 3;
}
