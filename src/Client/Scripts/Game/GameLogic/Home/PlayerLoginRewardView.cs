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

    public static PlayerLoginRewardView Show()
    {
        var view = SceneObjectHelper.CreateUI<PlayerLoginRewardView>("UI/Home/PlayerLoginRewardView")!;
        PopupManager.AddDialog(view);
        return view;
    }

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
        if (!Player.Exists || Player.Instance is not { LoginBonusBr: { } reward } player) return;
        ShowBanner(string.IsNullOrEmpty(player.LoginBonusBannerId) ? "1" : player.LoginBonusBannerId);
        ShowReward(reward);
        LoginDaysInfo.text = VLoc.T2("dialog", "login_day_label", "days", player.LoginDays);
        string amount = string.Format("{0}*{1}", reward.GetItemLocName(), Numbers.Amount(reward.RewardCount));
        RewardNameTxt.text = amount.Replace("*", " x"); // the font's asterisk looks like a footnote's
        RewardDescTxt.text = reward.GetItemLocDesc();
        string welcome = LocManager.DialogString("suna_login_welcome_line_label");
        SpeakerLineTxt.TweenText(welcome, welcome.Length * SecondsPerCharacter);
    }

    void ShowBanner(string id)
    {
        var spinner = CircleLoadingUI.Create(CircleLoadingContainer);
        BannerManager.GetLoginRewardBanner(id, picture =>
        {
            if (!this.IsAlive()) return;
            spinner.Node.Destroy();
            if (picture is null) return;
            PromoImg.Node.SetActive(true);
            PromoImg.Sprite = new Sprite(picture);
        });
    }

    void ShowReward(BattleReward reward)
    {
        if (reward.Type == RewardType.Monster)
        {
            var card = SceneObjectHelper.CreateScaleToParentUI<MonsterCountingSDItemRender2>(
                "UI/Monster/MonsterCountingSDItemRender2", CardItemHolder)!;
            card.setData(new MonsterCountingSDItemRender2Model { Reward = reward, Data = GameConfig.GetMonster(reward.RewardItem) });
            card.showCount(false);
            return;
        }
        var icon = SceneObjectHelper.CreateScaleToParentUI<ShopItemIconItemRender>(ShopItemIconItemRender.TemplatePath, RewardItemHolder)!;
        icon.UseShopAndInventoryBG();
        icon.setData(reward);
    }
}
