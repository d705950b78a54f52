/*
 * Lists the levels from 1 to the last and sizes each row by its reward, then scrolls once the list
 * is ready.
 */
namespace Pembra;

/// <summary>What each level of the boss pays. It opens at the last one that the guild has beaten.</summary>
public class GuildRaidRewardScreen : SceneScreen
{
    const float RowFrame = 86;

    public BaseList RewardsList = null!;

    public static int Reached => GuildRaidEventManager.Instance.RaidModel?.HighestLevelReached ?? 0;

    /// <summary>
    /// The level must have a configuration row, or this throws; callers keep it between 1 and
    /// MaxLevel.
    /// </summary>
    public static BattleReward RewardOf(int level) => BattleReward.Parse(GameConfig.GuildRaidBossMap.findById($"{level}")!.LevelReward)!;

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        RewardsList.CellSizeCallback = (level, size, _) => size with { Y = RowFrame + RaidBossMainViewReward.HeightOf(RewardOf((int)level)) };
        RewardsList.ListInitedAction = afterListInit;
        // Given last, when the size and ready callbacks are already in place.
        RewardsList.SetListData(Enumerable.Range(1, GuildRaidBossConfig.MaxLevel));
    }

    void afterListInit()
    {
        // Level 5 sits at index 4. With nothing beaten the list stays at its start.
        if (Reached > 0) RewardsList.ScrollToItemWithEffect(Reached - 1, top: Reached < GuildRaidBossConfig.MaxLevel, null);
    }
}
