/*
 * Fills in one reward's picture and count; when no sprite is found for the reward, the image keeps
 * the one it has.
 */
namespace Pembra;

/// <summary>A reward's picture and count.</summary>
public class BattleRewardItem : Component
{
    public Image RewardItemImage = null!;
    public Text RewardAmount = null!;

    public void Setup(BattleReward reward)
    {
        RewardItemImage.Sprite = AssetManager.GetRewardSprite(reward.RewardItem) ?? RewardItemImage.Sprite;
        RewardAmount.text = $"X{reward.RewardCount}";
    }
}
