namespace Pembra;

public class AchievementItemModel(AchievementStateModel model) : RewardRowModel
{
    public AchievementStateModel model { get; } = model;

    /// <summary>What stands for the reward of the next step.</summary>
    public FirstTimeRewardModel FirstRewardItem => new() { FirstReward = BattleReward.ParseList(model.Reward).FirstOrDefault() };
}

/// <summary>An achievement: what it asks for, how far the player has come, and the reward of its next step.</summary>
public class AchievementItemRender : RewardRowRender
{
    public Image AchievedBG = null!;
    public ProgressPercentBar InProgressBar = null!;
    public Text ProgressTxt = null!, TitleTxt = null!, DescTxt = null!;
    public SceneObject ClaimTag = null!, FinishedMark = null!;

    public override void setData(object? data)
    {
        base.setData(data);
        setModel(((AchievementItemModel)data!).model);
    }

    void setModel(AchievementStateModel model)
    {
        Icon.Show(((AchievementItemModel)Row).FirstRewardItem.FirstReward);
        ProgressTxt.text = Numbers.Share(model.Current, model.Target);
        InProgressBar.Set(model.Claimable ? 1 : (float)model.Current / model.Target);
        AchievedBG.Node.SetActive(model.Claimable);
        ClaimTag.SetActive(model.Claimable);
        FinishedMark.SetActive(model.Finished);
        TitleTxt.text = LocManager.AchievementName(model.Id);
        DescTxt.text = LocManager.AchievementDescription(model.Id, Numbers.Amount(model.Target));
    }
}
