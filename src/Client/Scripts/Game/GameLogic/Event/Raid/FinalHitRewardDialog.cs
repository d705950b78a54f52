namespace Pembra;

/// <summary>The card that a boss leaves when its finder deals the last blow.</summary>
public class FinalHitRewardDialog : BaseDialog, IHardwareBackButtonHandler
{
    public Button OKBtn = null!;
    public LocText TitleLabel = null!;
    public Text CardNameValue = null!;
    public SceneObject MonsterHolder = null!;

    /// <summary>Shows the first card of a result, if it has one, and gives its name and count.</summary>
    public static string ShowCard(BattleResultModel result, SceneObject holder)
    {
        if (result.MonsterRewards is not [var reward, ..]) return "";
        RewardIcon.Show(reward, holder, counted: false);
        return $"{reward.GetItemLocName()} {Numbers.Count(reward.RewardCount)}";
    }

    public void SetData(BattleResultModel result, Action callback)
    {
        TitleLabel.SetLocale("raid_boss_final_hit_title", "boss", EventManager.GetBossName());
        CardNameValue.text = ShowCard(result, MonsterHolder);
        CloseDelegate = callback;
        OKBtn.Click += Dismiss;
    }

    public void OnHardwareBackButtonPressed() => OKBtn.Press();
}
