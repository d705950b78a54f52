/*
 * Shows the reward held in Player.LoginBonusBr. Created prepares the guide and the exit button,
 * Started fills in the reward and types the greeting, and ShowBanner loads the picture while a
 * spinner turns. A caller may set ViewExitAction once Show has returned; the exit button runs it
 * before the dialog is removed.
 */
namespace Pembra;

/// <summary>The day's login bonus, handed over by the guide.</summary>
public class PlayerLoginRewardView : BaseDialog
{
    const float SecondsPerCharacter = 0.08f;

    public MonsterRawImage SpeakerImg = null!;
    public Text SpeakerLineTxt = null!, LoginDaysInfo = null!, RewardNameTxt = null!, RewardDescTxt = null!;
    public SceneObject RewardItemHolder = null!, CardItemHolder = null!, CircleLoadingContainer = null!;
    public Button ExitBtn = null!;
    public BytesImage PromoImg = null!;

    public Action? ViewExitAction { get; set; }

    public static PlayerLoginRewardView Show() => PopupManager.Open<PlayerLoginRewardView>("UI/Home/PlayerLoginRewardView");

    protected override void Created()
    {
        SpeakerImg.SetIDData("140001_Smile");
        PromoImg.Node.SetActive(false);
        ExitBtn.Click += () =>
        {
            ViewExitAction?.Invoke();
            PopupManager.RemoveDialog(this, true);
        };
    }

    protected override void Started()
    {
        // Without a player or a waiting bonus, the view stays as Created left it.
        if (!Player.Exists || Player.Instance is not { LoginBonusBr: { } reward } player) return;
        ShowBanner(string.IsNullOrEmpty(player.LoginBonusBannerId) ? "1" : player.LoginBonusBannerId);
        RewardIcon.Show(reward, CardItemHolder, RewardItemHolder, counted: false);
        LoginDaysInfo.text = VLoc.T2("dialog", "login_day_label", "days", player.LoginDays);
        RewardNameTxt.text = $"{reward.GetItemLocName()} {Numbers.Count(reward.RewardCount)}";
        RewardDescTxt.text = reward.GetItemLocDesc();
        string welcome = LocManager.DialogString("suna_login_welcome_line_label");
        // Counts spaces too: a greeting of 50 characters takes 4 seconds.
        SpeakerLineTxt.TweenText(welcome, welcome.Length * SecondsPerCharacter);
    }

    void ShowBanner(string id)
    {
        var spinner = CircleLoadingUI.Create(CircleLoadingContainer);
        BannerManager.GetLoginRewardBanner(id, picture =>
        {
            // The picture can arrive after the dialog has closed, when its spinner and image must
            // no longer be touched.
            if (!this.IsAlive()) return;
            spinner.Node.Destroy();
            // Without a picture the spinner still goes, and PromoImg stays hidden.
            if (picture is null) return;
            PromoImg.Node.SetActive(true);
            PromoImg.Sprite = new Sprite(picture);
        });
    }
}
