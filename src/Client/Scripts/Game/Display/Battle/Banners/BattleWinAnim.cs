/*
 * Stages a victory in steps that the caller drives. Play slams the title in and calls back;
 * PlayNext then dims the backdrop and either finishes or rates the win. Rating lists the
 * conditions, drops the earned stars one by one and, after a reading pause or a tap, slides the
 * rows out, the last of which calls finishCallBack. A battle that already had all its stars skips
 * the rows, shows the stars together and finishes at once.
 */
namespace Pembra;

/// <summary>The victory banner: the title, then the three conditions and a star for each that was met.</summary>
public class BattleWinAnim : BaseView
{
    /// <summary><see cref="SkillKillLast"/> stands for the team's HP.</summary>
    public enum LevelType { Quick, NoDead, SkillKillLast }

    const float RowTop = 150, RowStep = 85, ReadingTime = 1;

    public Image Win = null!, Bar = null!, BG = null!, ShowScreenImg = null!;
    public SceneObject BarArea = null!, LevelArea = null!, RewardMessage = null!;
    public CanvasGroup StarArea = null!;
    public Text RewardTxt = null!, PercentTxt = null!;
    public Button OkButton = null!;
    public Image[] Stars = null!;

    readonly List<BattleWinAnimLevelItem> Items = [];
    Vector2 originPos;
    Action? finishCallBack, clickCallBack;
    BattleData? data;
    /// <summary>
    /// starIndex is the star shown last, so -1 means none yet.
    /// </summary>
    int starCount, starIndex = -1;
    bool canTouch, isRemovalPending;
    Tween? monsterSeq;

    /// <summary>
    /// Without battle data this is false, and the win is rated as a first one with no stars.
    /// </summary>
    bool WasPerfect => data?.IsThreeStarCompletedBefore() == true;

    public override void Init()
    {
        originPos = Win.Node.AnchoredPosition;
        foreach (var part in (SceneObject[])[StarArea.Node, LevelArea, ShowScreenImg.Node]) part.SetActive(false);
    }

    public override void ConfigListeners()
    {
        OkButton.Click += goBack;
        NotificationCenter.ShowBattleMonsterReward += FadeAway;
        NotificationCenter.SkipBattleMonsterReward += Hide;
    }

    public override void RemoveListeners()
    {
        OkButton.Click -= goBack;
        NotificationCenter.ShowBattleMonsterReward -= FadeAway;
        NotificationCenter.SkipBattleMonsterReward -= Hide;
    }

    public void Play(BattleData? data, Action? firstCallBack, Action? finishCallBack)
    {
        this.data = data;
        this.finishCallBack = finishCallBack;
        // WasPerfect reads the data field, so that must be set before this line.
        starCount = WasPerfect ? Stars.Length : data?.GetWinStar() ?? 0;
        Bar.Node.LocalScale = new(1, 0, 1);
        // The title shakes 3 units sideways. Six yoyo loops are an even number, so it comes to
        // rest at originPos.
        this.Sequence()
            .Append(Win.Node.TweenScale(1, 0.3f).From(3).Eased(Ease.InQuad))
            .Join(Bar.Node.TweenScale(1, 0.3f))
            .Join(Win.TweenAlpha(1, 0.3f).From(0))
            .Append(Win.Node.TweenAnchoredX(originPos.X + 3, 0.05f).Looped(6, LoopKind.Yoyo))
            .AppendPause(0.2f)
            .OnComplete(() => firstCallBack?.Invoke());
    }

    public void PlayNext(bool useWinStar) => BG.TweenAlpha(0.6f, 0.3f).OnComplete(useWinStar ? Rate : CallFinishCallback);

    public void ShowTouchScreen(Action? clickCallBack)
    {
        this.clickCallBack = clickCallBack;
        TapPrompt.Show(ShowScreenImg);
        canTouch = true;
    }

    public void CallFinishCallback() => finishCallBack?.Invoke();

    void Rate()
    {
        if (!WasPerfect) renderLevelItems();
        if (starCount > 0) renderStars();
        else AwaitReading();
    }

    void renderLevelItems()
    {
        LevelArea.SetActive(true);
        // The order must match LevelType, since both are read by the same index. A missing value
        // counts as missed.
        bool?[] met = [data?.QuickWin, data?.NoDead, data?.TotalHPEnough];
        foreach (var (index, type) in Enum.GetValues<LevelType>().Index())
        {
            // The rows stand at 150, 65 and -20.
            var place = new Vector3(0, RowTop - RowStep * index, 0);
            Items.Add(SceneObjectHelper.CreateUI<BattleWinAnimLevelItem>("UI/Battle/BattleWinAnimLevelItem", LevelArea, place)!);
            Items[^1].SetData(type, met[index] == true);
        }
    }

    void renderStars() => this.Sequence().Append(Win.TweenAlpha(0, 0.2f)).Join(Win.Node.TweenScaleY(0, 0.2f)).OnComplete(() =>
    {
        StarArea.Node.SetActive(true);
        renderRewardText();
        if (WasPerfect) ShowAllStars();
        else showStar();
    });

    void renderRewardText()
    {
        bool isTower = data is TowerBattleData;
        RewardTxt.text = LocManager.DialogString(isTower ? "tower_win_anim_reward_label" : "win_anim_reward_label");
        RewardMessage.AnchoredPosition = new(isTower ? 80 : 0, -77);
        ShowPercent(WasPerfect ? Stars.Length : 0);
    }

    /// <summary>
    /// Whole-number division drops the rest: with three stars the steps are +33%, +66% and +100%.
    /// </summary>
    void ShowPercent(int stars) => PercentTxt.text = $"+{100 * stars / Stars.Length}%";

    void ShowAllStars()
    {
        foreach (var star in Stars) star.Node.SetActive(true);
        canTouch = true;
        CallFinishCallback();
    }

    /// <summary>
    /// Each star's sequence calls this again when it completes, until starCount is reached. With
    /// two stars it runs three times, and the third run starts the reading pause.
    /// </summary>
    void showStar()
    {
        if (++starIndex >= starCount)
        {
            AwaitReading();
            return;
        }
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        // ShowSuccess clears the row's Success, so the next star finds the next row that was met.
        // If the first and third conditions were met, the second star lights the third row.
        Items.Find(row => row.Success)?.ShowSuccess();
        Stars[starIndex].Node.SetActive(true);
        ShowPercent(starIndex + 1);
        this.Sequence()
            .Append(Stars[starIndex].Node.TweenScale(1, 0.2f).From(3).Eased(Ease.InQuad))
            .Join(PercentTxt.Node.TweenScale(1.1f, 0.1f).Looped(2, LoopKind.Yoyo))
            .AppendPause(0.1f)
            .OnComplete(showStar);
    }

    void AwaitReading()
    {
        canTouch = isRemovalPending = true;
        CallAfter(ReadingTime, removeLevelItem);
    }

    void removeLevelItem()
    {
        // The timer and a tap both lead here. The flag lets only the first of them through, so the
        // rows leave once and finishCallBack isn't called twice.
        if (!isRemovalPending) return;
        isRemovalPending = false;
        MusicManager.PlayUISound("SE_UI_Button_Back");
        // Only the last row carries the callback.
        foreach (var row in Items) row.Node.MoveContentOutOfScreen(left: true, next: row == Items[^1] ? CallFinishCallback : null);
    }

    void goBack()
    {
        // A tap during the reading pause cuts it short and also calls clickCallBack, if
        // ShowTouchScreen has set one. Outside the pause, removeLevelItem does nothing.
        if (!canTouch) return;
        removeLevelItem();
        clickCallBack?.Invoke();
    }

    void FadeAway() => monsterSeq = this.Sequence()
        .Append(Bar.Node.TweenScaleY(0, 0.2f)).Join(Win.TweenAlpha(0, 0.2f)).Join(StarArea.TweenAlpha(0, 0.2f)).OnComplete(Hide);

    void Hide()
    {
        monsterSeq?.Kill();
        BarArea.SetActive(false);
        StarArea.Node.SetActive(false);
    }
}
