/*
 * Draws the state of a running battle over its field and turns taps on pause, automatic casting
 * and speed into calls on BattleManager. Created sets the controls up for a normal or an endless
 * run, and Started then wires their handlers, so that setup doesn't count as a tap. From there
 * callers push in time, HP, waves, cards and points, while flying drops ask where to land. Both
 * pause dialogs go on by switching the pause toggle off, which makes handStop resume the battle;
 * only giving up leaves it stopped.
 */
namespace Pembra;

/// <summary>What lies over the battle field: the clock, the controls, the team's cards, skill points and HP, and the wave mask.</summary>
public class BattleHUD : Component
{
    const string Atlas = "Battle";
    const float CardStep = 124, SlotWidth = 39, SlotMargin = 10;
    /// <summary>
    /// Counted from 0, so a helper's card stands at 4 * 124 = 496, however small the team before it
    /// is.
    /// </summary>
    const int HelperPlace = 4;
    const int HurrySeconds = 10;
    static readonly Color Alarm = new(1, 0, 0);

    public SceneObject TopBar = null!, BottomBar = null!;
    public SceneObject hpBars = null!, MonsterUIContainer = null!;
    public Toggle pauseToggle = null!, autoToggle = null!;
    public Button speedBtn = null!;
    public Image speedImage = null!, speedBG = null!, speedX2Lock = null!, autoLock = null!;
    public Text timeCountdownText = null!, waveNumText = null!, CardCountTxt = null!;
    public LocText CardCaption = null!;
    public ProgressPercentBar TimeBar = null!;
    /// <summary>
    /// In the order in which they run down. triggerNextCountDown picks its signals by index, so a
    /// new order changes which segment flashes, pulses or costs the quick star.
    /// </summary>
    public Image[] progressImageList = null!;
    public Image TimeLight = null!, RedFlash = null!, CardIcon = null!, RewardIcon = null!;
    public SceneObject BattlePointContainer = null!;
    /// <summary>
    /// Slots are promised by the length of this list but lit by that of BattlePointImgs, so both
    /// need the same length and order.
    /// </summary>
    public SceneObject[] BattlePointRTs = null!;
    public Image[] BattlePointImgs = null!;
    public Image? BattleWaveMask;
    public BattleRepress TeamRepress = null!;
    public BattleSkillTip SkillTip = null!;
    public Image normalTotalHpBar = null!, starImage = null!, QuickStar = null!;
    /// <summary>The stretches of the two gauges that earn a star.</summary>
    public SceneObject QuickGoal = null!, HpGoal = null!;
    public Text HpGoalTxt = null!;

    MonsterUIController[] monsterUIControllers = [];
    int cardCount;
    int slot = -1;          // the last skill-point slot that is taken or promised to an orb
    int currentData = 100;  // the team's HP in percent
    bool isEndlessState;
    /// <summary>
    /// The mask's fade. WaveMoveOut and WaveMoveIn share it and kill the running one first, or two
    /// tweens would pull at one alpha.
    /// </summary>
    Tween? currentTween;

    // Clock
    Tween? timeSequence, segmentSignal;
    Color timeCountdownColor;
    /// <summary>
    /// currentSec is the last second that made the clock beat, shownSeconds the last one written;
    /// -1 lets a first 0 through. timeRound counts the segments begun, so it is one ahead of the
    /// running segment's index.
    /// </summary>
    int currentSec = -1, shownSeconds = -1, timeRound;
    /// <summary>
    /// True while a segment runs down; when false, the next UpdateBattleTime begins another if one
    /// is left.
    /// </summary>
    bool triggered;

    // Controls
    SpeedType currentSpeedType;
    /// <summary>
    /// Tells handStop whether switching the toggle off has anything to resume.
    /// </summary>
    bool isPaused;

    static BattleManager manager => BattleManager.Instance;
    static bool CanUseHighSpeed => Player.Instance.Level >= Runtime.X4LimitLevel;

    protected override void Created()
    {
        SpritesCache.AddSpriteFramesFromAtlas(Atlas);
        NotificationCenter.BattleLocked += LockControls;
        if (BattleManager.playType != PlayType.ENERGY) NotificationCenter.UpdatePlayerSkillPoint += UpdateSkillPoints;
        isEndlessState = manager.IsEndlessType;
        if (isEndlessState) ShowEndlessState();
        else ShowButtonState();
        // Taken before the alarm can turn the text red; ResetTimeStat and the second segment's
        // flash go back to it.
        timeCountdownColor = timeCountdownText.Color;
        // The goal covers the part of the bar above the threshold: a threshold of 70, say, gives
        // it (100 - 70) / 100 = 30% of the width.
        HpGoal.Width = normalTotalHpBar.Node.Width * (100 - GameConst.BattleTotalHPStar) / 100;
        HpGoalTxt.text = $"{GameConst.BattleTotalHPStar}%";
        ShowGoals(manager.CanShowBattleHpStar());
    }

    protected override void Started()
    {
        // Wired only after Created has set the toggles. Had handAuto listened then, the "off"
        // forced on a new player would have been saved as a choice.
        pauseToggle.Changed += handStop;
        if (!isEndlessState)
        {
            autoToggle.Changed += handAuto;
            speedBtn.Click += handSpeed;
            ShowClock((int)manager.CurrentTime);
        }
        AdjustSkillPointsArea();
        UpdateSkillPoints(0);
        TimeLight.Color = Color.White;
        TimeLight.Node.TweenScaleY(1.2f, 0.5f).Looped(kind: LoopKind.Yoyo);
        RedFlash.Node.SetActive(false);
        if (manager.Rules.DropsEventPoints) ShowEventIcon();
        MonsterManager.Instance.HUD = this;
    }

    protected override void Destroyed()
    {
        // These events are static and would go on calling a destroyed HUD. Removing a handler that
        // was never added, as in an ENERGY battle, does nothing.
        NotificationCenter.BattleLocked -= LockControls;
        NotificationCenter.UpdatePlayerSkillPoint -= UpdateSkillPoints;
        RemoveOrbs();
        SpritesCache.RemoveSpriteFramesFromAtlas(Atlas);
    }

    /// <summary>
    /// Destroys the old cards first, so a repeated call leaves no doubles. A helper has to be last
    /// in the list, as only the last index is given the helper's place.
    /// </summary>
    public void AddPlayerMonsters(List<MonsterComponent> monsters)
    {
        foreach (var card in monsterUIControllers) card.Node.Destroy();
        bool helperApart = !manager.IsPvPType && !FTUEManager.IsNewUser && manager.isUsingFriendForBattle();
        monsterUIControllers = [.. monsters.Select(CreateCard)];

        MonsterUIController CreateCard(MonsterComponent unit, int index)
        {
            // With three units of which the last is a helper, the cards stand at 0, 124 and 496;
            // without a helper the third stands at 248.
            bool isHelper = helperApart && index == monsters.Count - 1;
            var card = SceneObjectHelper.CreateUI<MonsterUIController>("UI/Battle/MonsterUI", MonsterUIContainer)!;
            card.Node.Name = $"MonsterUI {index}";
            card.Node.LocalX = CardStep * (isHelper ? HelperPlace : index);
            card.Monster = unit;
            unit.AutoCastSkill = false;
            return card;
        }
    }

    public void HideAllSkillReady()
    {
        foreach (var card in monsterUIControllers) card.ShowSkillReadyEffect(false);
    }

    public void UpdateBattleWaveNum(int wave, int count) => waveNumText.text = isEndlessState ? $"{wave:D2}" : $"{wave:D2}/{count:D2}";

    public void ShowTotalHpStar() => ShowGoals(true);

    /// <param name="hpData">The team's HP in percent of what it began with.</param>
    public void UpdateTotalHpBarState(int hpData)
    {
        if (hpData == currentData) return;
        // Star and label change only when the threshold is crossed, in either direction, so the
        // star doesn't pop at every hit. With a threshold of 70, going from 80 to 60 changes them
        // and from 60 to 50 doesn't.
        bool earnsStar = hpData >= GameConst.BattleTotalHPStar;
        bool earnedStar = currentData >= GameConst.BattleTotalHPStar;
        if (earnsStar != earnedStar)
        {
            normalTotalHpBar.Sprite =
                SpritesCache.GetSpriteFrame(earnsStar ? "Battle4_totalhp_label_normal" : "Battle4_totalhp_label_enough");
            ShowStar(starImage, earnsStar);
        }
        currentData = hpData;
        // A team above its first HP keeps a full bar: 120 gives a scale of 1, 55 gives 0.55.
        normalTotalHpBar.Node.LocalScale = new(Math.Min(hpData / 100f, 1), 1, 1);
    }

    public void UpdateCardCount(int count)
    {
        // The count is added, not set: 2 and then 3 show 5.
        cardCount += count;
        CardCountTxt.text = $"{cardCount}";
        CardCountTxt.Node.TweenScale(1.15f, 0.1f).From(1).Looped(2, LoopKind.Yoyo);
    }

    /// <summary>
    /// Given in the scene layer's local space, where MonsterDroper puts its drops, so they can use
    /// it as their target.
    /// </summary>
    public Vector2 GetCardIconPos() => OnSceneLayer(CardIcon.Node);

    /// <summary>Promises the next slot to an orb; false when there is none left.</summary>
    public bool GetSkillPointSlot() => ++slot < BattlePointRTs.Length;

    /// <summary>
    /// The place of the slot promised last, so ask right after GetSkillPointSlot returned true. A
    /// failed promise has moved slot past the end, and the answer is then a zero vector, as it is
    /// for -1.
    /// </summary>
    public Vector2 GetHitPoint() => BattlePointRTs.ElementAtOrDefault(slot) is { } place ? OnSceneLayer(place) : default;

    /// <summary>
    /// Lights the first slots and sets slot back to the last lit one, which drops open promises and
    /// any overrun. With five slots, 3 points give slot 2, 7 points give slot 4, and 0 gives -1
    /// with none lit.
    /// </summary>
    public void UpdateSkillPoints(int points)
    {
        slot = Math.Min(points, BattlePointImgs.Length) - 1;
        for (int i = 0; i < BattlePointImgs.Length; i++) BattlePointImgs[i].Node.SetActive(i <= slot);
    }

    /// <summary>
    /// Resets the camera once the mask is opaque, so that this happens behind it. Without a mask
    /// nothing is done, and CamReset isn't called either.
    /// </summary>
    public void WaveMoveOut(float duration)
    {
        if (BattleWaveMask == null) return;
        currentTween?.Kill();
        MoveParticlesBack(true);
        currentTween = BattleWaveMask.TweenAlpha(1, duration).Eased(Ease.InCubic).OnComplete(manager.CamReset);
    }

    public void WaveMoveIn()
    {
        if (BattleWaveMask == null) return;
        currentTween?.Kill();
        // Starts at 0.9 whatever the mask's alpha was, and brings the particles back only when the
        // mask has faded out.
        currentTween = BattleWaveMask.TweenAlpha(0, BattleManager.ConverTime(0.6f)).From(0.9f).OnComplete(() => MoveParticlesBack(false));
        waveNumText.Node.TweenScale(1, 0.5f).From(1.7f).Eased(Ease.OutBack);
    }

    public void MoveParticlesBack(bool back)
    {
        foreach (var orb in SkillPointDroper.droperList)
            if (orb.IsAlive()) orb.Node.SetActive(!back);
        foreach (var card in monsterUIControllers)
            NotificationCenter.SendParticleSortToUi(card.SkillReadyEffect, back ? ParticleSortToUI.Below : ParticleSortToUI.SameLayer);
    }

    /// <summary>Leaves the stage to the victory or the defeat.</summary>
    public void SlideAway()
    {
        TopBar.TweenAnchoredY(TopBar.Height * 2, 0.35f).Eased(Ease.InBack);
        BottomBar.TweenAnchoredY(-BottomBar.Height * 1.5f, 0.35f).Eased(Ease.InBack);
        RemoveOrbs();
        hpBars.SetActive(false);
        TeamRepress.Node.SetActive(false);
    }

    // The clock, and its bar of three segments. A win within the first is a quick one.
    public void UpdateBattleTime(int min, int sec)
    {
        ShowClock(min * 60 + sec);
        // A segment that ends in this call only clears triggered; the next one begins with the
        // next call.
        if (triggered) updateProgress();
        else if (timeRound < progressImageList.Length) triggerNextCountDown();

        // 0:10 is the first time shown in red; 0:11 and 1:05 return here.
        if (min > 0 || sec > HurrySeconds) return;
        timeCountdownText.Color = Alarm;
        // The same second may come in repeatedly, and only its first call makes the text beat.
        if (sec < 0 || sec == currentSec) return;
        currentSec = sec;
        timeSequence?.Kill();
        timeSequence = timeCountdownText.Node.TweenScale(1, 0.2f).From(2);
    }

    public void UpdateEndlessBattleTime(string text) => timeCountdownText.text = text;

    public void ResetTimeStat()
    {
        // Ended before the values below are set, so that they have the last word over what the
        // signal leaves behind.
        segmentSignal?.Complete();
        timeRound = 0;
        triggered = false;
        foreach (var segment in progressImageList)
        {
            segment.FillAmount = 1;
            segment.Alpha = 1;
            // updateProgress switches spent segments off, so they have to be switched on again for
            // a new count.
            segment.Node.SetActive(true);
        }
        timeCountdownText.Color = timeCountdownColor;
    }

    /// <summary>
    /// Takes up the speed that handSpeed stored, or NORMAL if there is none. ShowSpeedTypeView may
    /// lower it for this battle but leaves the stored value alone.
    /// </summary>
    public void SetInitSpeedType()
    {
        bool isStored = LocalData.HasKey(LocalDataType.Battle_SpeedType);
        currentSpeedType = isStored ? (SpeedType)LocalData.Get<int>(LocalDataType.Battle_SpeedType) : SpeedType.NORMAL;
        ShowSpeedTypeView();
    }

    public void handAuto(bool toggled)
    {
        if (manager.BattleLocked) return;
        LocalData.SaveData(LocalDataType.Battle_IsAuto, toggled ? 1 : 0);
        manager.SetAutoData(toggled);
        NotificationCenter.RaiseUpdateAutoCast(toggled);
    }

    /// <summary>For battles that only run on automatic.</summary>
    public void ShowAuto()
    {
        autoToggle.IsOn = true;
        autoToggle.Interactable = false;
        // Called directly, because in an endless run handAuto isn't wired to pass the toggle's
        // state on.
        manager.SetAutoData(true);
    }

    static Vector2 OnSceneLayer(SceneObject widget) => SceneManager.Instance.sceneLayer.ToLocal(widget.Position).XY();

    static void ShowStar(Image star, bool isInReach)
    {
        star.Sprite = SpritesCache.GetSpriteFrame(isInReach ? "Battle4_totalhp_star" : "Battle4_totalhp_no_star");
        star.Node.TweenScale(1, 0.3f).From(1.6f).Eased(Ease.OutBack);
    }

    void ShowGoals(bool isRated)
    {
        foreach (var goal in (SceneObject[])[QuickGoal, HpGoal, starImage.Node]) goal.SetActive(isRated);
    }

    // Orbs that were still flying when a wave ended are in no list, and a stopped battle would never let them land.
    void RemoveOrbs()
    {
        SkillPointDroper.Remove();
        Node.Parent?.GetAllInChildren<SkillPointDroper>().ForEach(orb => orb.Node.Destroy());
    }

    void AdjustSkillPointsArea()
    {
        // Spreads the slots evenly between the margins: a width of 215 and five slots give (215 -
        // 20 - 39) / 4 = 39, with centres from 29.5 to 185.5. It divides by the number of gaps, so
        // there must be at least two slots.
        float step = (BattlePointContainer.Width - 2 * SlotMargin - SlotWidth) / (BattlePointRTs.Length - 1);
        foreach (var (index, place) in BattlePointRTs.Index()) place.AnchoredPosition = new(SlotMargin + SlotWidth / 2 + step * index, 0);
    }

    void ShowEventIcon()
    {
        CardCaption.SetLocale("battle_points_label");
        TowerEventIconDownloader.ShowOn(CardIcon);
    }

    void ShowClock(int seconds)
    {
        // Builds the text only when the second changes; 125 seconds read 02:05.
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        timeCountdownText.text = $"{seconds / 60:D2}:{seconds % 60:D2}";
    }

    void triggerNextCountDown()
    {
        var segment = progressImageList[timeRound];
        triggered = true;
        // The first segment puts the quick star in reach, the second takes it away, and later ones
        // leave it alone.
        if (timeRound <= 1) ShowStar(QuickStar, isInReach: timeRound == 0);
        TimeBar.ProgressBarImage = segment.Node;
        TimeLight.Node.SetParent(segment.Node.Parent);
        segmentSignal?.Complete();
        // timeRound is still the segment's index here. The second segment flashes once together
        // with the clock, the third pulses, and the first has no signal.
        segmentSignal = timeRound switch
        {
            1 => this.Sequence().Insert(0, Flash(segment, segment.Color)).Insert(0, Flash(timeCountdownText, timeCountdownColor)),
            2 => segment.TweenAlpha(1, 0.5f).From(0.5f).Looped(kind: LoopKind.Yoyo),
            _ => null,
        };
        // Raised before updateProgress, whose sum counts the running segment as begun.
        timeRound++;
        updateProgress();

        Tween Flash(Graphic graphic, Color own) =>
            this.Sequence().Append(graphic.TweenColor(Color.White, 0.2f)).Append(graphic.TweenColor(own, 0.8f));
    }

    void updateProgress()
    {
        // CurrentTime is the time left. With 180 seconds in three segments length is 60; at 150
        // seconds timeRound is 1 and share is 2.5 - 2 = 0.5. At 120 seconds share is 0 and the
        // segment ends.
        float length = manager.BattleTime / progressImageList.Length;
        // A BattleTime of 0 keeps share at 1: the bar stays full, the light stays off and no
        // segment ends.
        float share = length > 0 ? manager.CurrentTime / length - (progressImageList.Length - timeRound) : 1;
        TimeLight.Node.SetActive(length > 0 && share > 0);
        TimeLight.Node.AnchoredX = share * TimeBar.ProgressBarImage.Width;
        TimeBar.Set(share);
        if (share > 0) return;
        triggered = false;
        TimeBar.ProgressBarImage.SetActive(false);
    }

    static Sprite? Picture(string name) => AssetManager.Load<Sprite>($"Textures/Images/{name}");

    /// <summary>
    /// Works on IsEnabled and not on Interactable, so unlocking doesn't open controls that the
    /// setup barred for a new player or an endless run.
    /// </summary>
    void LockControls(bool isLocked) => pauseToggle.IsEnabled = speedBtn.IsEnabled = autoToggle.IsEnabled = !isLocked;

    void ShowButtonState()
    {
        bool isNew = FTUEManager.IsNewUser;
        speedX2Lock.Node.SetActive(isNew);
        autoLock.Node.SetActive(isNew);
        pauseToggle.Node.SetActive(!isNew);
        speedBtn.Interactable = autoToggle.Interactable = !isNew;
        autoToggle.IsOn = !isNew && LocalData.Get<int>(LocalDataType.Battle_IsAuto) == 1;
        manager.SetAutoData(autoToggle.IsOn);
        SetInitSpeedType();
    }

    // An endless run plays itself at a fixed speed, and the pause button ends it.
    void ShowEndlessState()
    {
        TimeBar.Node.SetActive(false);
        ShowAuto();
        speedX2Lock.Node.SetActive(false);
        pauseToggle.Node.Find("Icon")?.Get<Image>()?.Sprite = Picture("endless_end");
        RewardIcon.Sprite = Picture("energyIcon");
        speedImage.Node.SetActive(false);
        speedBG.Sprite = Picture("Battle3_speed_lock");
        autoLock.Sprite = Picture("Battle3_auto_lock");
        autoLock.Node.SetActive(true);
        // Passed on directly, since ShowSpeedTypeView would replace the locked background. Nothing
        // is stored, so normal battles keep the player's own speed.
        currentSpeedType = SpeedType.SPEEDX3;
        manager.ChangeSpeed(currentSpeedType);
    }

    void handSpeed()
    {
        if (manager.BattleLocked) return;
        // Goes NORMAL, X2, X4 and round again; below X4LimitLevel, X2 leads straight back to
        // NORMAL.
        currentSpeedType = currentSpeedType switch
        {
            SpeedType.NORMAL => SpeedType.SPEEDX2,
            SpeedType.SPEEDX2 when CanUseHighSpeed => SpeedType.SPEEDX4,
            _ => SpeedType.NORMAL,
        };
        LocalData.SaveData(LocalDataType.Battle_SpeedType, (int)currentSpeedType);
        ShowSpeedTypeView();
    }

    void ShowSpeedTypeView()
    {
        if (currentSpeedType == SpeedType.SPEEDX4 && !CanUseHighSpeed) currentSpeedType = SpeedType.SPEEDX2;
        // The enum's number is part of the sprite's name and is also what handSpeed stores, so
        // renumbering SpeedType would break both.
        speedImage.Sprite = SpritesCache.GetSpriteFrame($"Battle3_speed_{(int)currentSpeedType}");
        speedBG.Sprite = SpritesCache.GetSpriteFrame(currentSpeedType == SpeedType.NORMAL ? "Battle2_button_bg" : "Battle2_button_bg_hl");
        manager.ChangeSpeed(currentSpeedType);
    }

    // A pause can always be left, also when a shot that was under way has locked the battle since.
    void handStop(bool toggled)
    {
        if (toggled && manager.BattleLocked) pauseToggle.SetSilently(false);
        else if (toggled) Pause();
        else if (isPaused)
        {
            isPaused = false;
            manager.ResumeBattle();
            Tween.PlayAll();
        }
    }

    void Pause()
    {
        isPaused = true;
        if (!manager.IsBattleStop) manager.StopBattle();
        Tween.PauseAll();
        if (isEndlessState)
        {
            Notices.Insistent("endless_end_title", "endless_end_label", "endless_end_btn_label", "continue_label")
                .SetButtonCallbacks(onKillBattle, onPauseResume);
            return;
        }

        PopupManager.Open<BattlePauseDialog>("UI/Battle/BattlePauseDialog", dialog =>
        {
            if (!manager.Rules.AllowsGivingUp) dialog.ForbidGivingUp();
            // Closing by cancel must not resume, because onPauseCancel then asks about giving up
            // and the battle has to stand still behind that question.
            dialog.CloseDelegate = () =>
            {
                if (!dialog.IsCancel) onPauseResume();
            };
            dialog.CancelDelegate = onPauseCancel;
        });
    }

    /// <summary>
    /// Goes through the toggle, whose Changed event calls handStop(false); that resumes, and button
    /// and battle stay in step.
    /// </summary>
    void onPauseResume() => pauseToggle.IsOn = false;

    void onPauseCancel() => Notices.Closable("battle_pause_notice1_label", "battle_pause_notice2_label", "giveup_label", "continue_label")
        .SetButtonCallbacks(onKillBattle, onPauseResume)
        .SetCloseCallback(onPauseResume);

    // The battle stays stopped, but the rest of the game moves again.
    void onKillBattle()
    {
        // Cleared first, so that switching the toggle off later can't resume a battle that was
        // given up.
        isPaused = false;
        Tween.PlayAll();
        manager.GetCurrentBattle()?.KillBattle();
    }
}
