/*
 * Lists the achievements as rows and claims the one that is tapped. A claim takes one step,
 * presents its reward, and then offers the steps that are still due in one go. The manager writes
 * each answer into the same AchievementStateModel that the row holds, so Update only has to redraw
 * the row or fold it away.
 */
namespace Pembra;

/// <summary>All achievements, those with a reward to claim first. Hidden ones are listed only then.</summary>
public class AchievementScreen : SceneScreen
{
    public RewardRowList Rows = null!;

    static AchievementManager Manager => AchievementManager.Instance;

    public static void Show() => CreateRoot<AchievementScreenType>();

    public override void Init()
    {
        base.Init();
        mRoot = IsContentScreen = true;
        Rows.Tapped = row => ClaimAchievement((AchievementItemModel)row);
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        // Reload calls back only on success, so after a failed load the list stays unfilled.
        if (Manager.AchievementStateInited) Fill();
        else Manager.Reload(Fill);
    }

    public override void OnHardwareBackButtonPressed() => Game.ShowHome();

    void Fill()
    {
        // Reload may answer after the screen is gone.
        if (!this.IsAlive()) return;

        // The sort is stable: within the claimable and the other rows, the manager's order stays.
        var listed = Manager.DataList.Where(state => state.Claimable || !state.IsHidden).OrderByDescending(state => state.Claimable);
        Rows.ItemList.SetListData(listed.Select(state => new AchievementItemModel(state)));
    }

    void ClaimAchievement(AchievementItemModel row)
    {
        if (!row.model.Claimable) return;

        var reward = row.FirstRewardItem; // the claim moves the row on to the next step's
        Manager.Claim(row.model, claimRest: false, callback: (_, _, monster) =>
        {
            reward.MonsterReward = monster;
            Rows.Present(row, reward, () => Update(row), () => OfferRest(row));
        });
    }

    void OfferRest(AchievementItemModel row)
    {
        // Read after the first claim's answer, so it counts what is left. It is handed on because
        // the next claim overwrites ClaimableCount before the title is made.
        int steps = row.model.ClaimableCount;
        if (steps == 0 || !this.IsAlive()) return;

        Notices.Closable("title_notice", "achevement_max_reward_desc", "cancel_label", "announcement_claim_reward")
            .SetLocReplacements(new() { ["num"] = steps })
            .SetButtonCallbacks(null, () => ClaimRest(row, steps));
    }

    void ClaimRest(AchievementItemModel row, int claimCount) => Manager.Claim(row.model, claimRest: true, callback: (_, rewards, _) =>
    {
        string title = VLoc.T2("dialog", "achevement_max_reward_title", "num", claimCount);
        CustomRewardView.Show(new() { Reward = rewards, TitleStr = title, CallBack = () => Update(row) });
    });

    void Update(AchievementItemModel row)
    {
        // A row that stays keeps its place, even when it is no longer claimable; the order is only
        // worked out in Fill.
        if (row.model.Finished) Rows.FoldAway(row);
        else Rows.Redraw(row);
        AlertManager.RaiseAchievementAlert();
    }
}
