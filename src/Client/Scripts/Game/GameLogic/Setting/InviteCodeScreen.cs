/*
 * Shows the player's invite code with a button to copy it, the rewards and the number of invites
 * used. Init writes all that depends on the player and the rules; the count comes from the caller,
 * so Show sets it through SetCount once the screen is created.
 */
namespace Pembra;

/// <summary>The player's own invite code, what it brings, and how many have used it.</summary>
public class InviteCodeScreen : SceneScreen
{
    public Text CodeTxt = null!, RewardTxt = null!, CountTxt = null!;
    public Button CopyBtn = null!;

    /// <summary>
    /// If no InviteCodeScreen comes back, the count is dropped quietly.
    /// </summary>
    public static void Show(int usedCount) => (CreateRoot<InviteCodeSceneType>() as InviteCodeScreen)?.SetCount(usedCount);

    public override void Init()
    {
        base.Init();
        IsContentScreen = true;
        // A player without a code gets an empty text here instead of null.
        string code = Player.Instance.InviteCode ?? "";
        CodeTxt.text = LocText.WithLineBreaks(VLoc.T2("dialog", "invite_code_detail_step1_desc", "code", code));
        RewardTxt.text = LocText.WithLineBreaks(VLoc.T("dialog", "invite_code_detail_step2_desc", new()
        {
            ["level"] = GameConst.InputInviteCodeMaxLevel,
            ["gems"] = AccountRules.InviteGems,
            ["most"] = AccountRules.MostRewardedInvites,
        }));
        CopyBtn.Click += () =>
        {
            // Only the bare code is copied, not the sentence that surrounds it on the screen.
            PluginFunctions.CopyTextToClipBoard(code);
            TipsField.ShowTips(LocManager.DialogString("invite_code_copied"), 0, -120).ReadingTime = 2;
        };
    }

    public void SetCount(int usedCount) => CountTxt.text = VLoc.T2("dialog", "invite_code_detail_invited_count", "num", Numbers.Amount(usedCount));
}
