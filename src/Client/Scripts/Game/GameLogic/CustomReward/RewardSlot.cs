namespace Pembra;

/// <summary>A square of a template that shows one reward after another, each as its <see cref="RewardIcon"/>.</summary>
public class RewardSlot : Component
{
    public bool ShowsCount;

    /// <summary>None without a reward. It may be taken away: the next reward then gets a new one.</summary>
    public SceneObject? Picture { get; private set; }

    /// <summary>Monsters first, then items, then all else.</summary>
    public static List<BattleReward> InOrder(string? rewards) => [.. BattleReward.ParseList(rewards)
        .OrderBy(reward => reward.Type switch { RewardType.Monster => 0, RewardType.Item => 1, _ => 2 })];

    public void Show(BattleReward? reward)
    {
        Node.SetActive(reward != null);
        Picture = reward is null ? null : RewardIcon.Show(reward, Node, ShowsCount).Node;
    }
}
