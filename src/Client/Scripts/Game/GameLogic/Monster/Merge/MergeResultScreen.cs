/*
 * Plays the outcome in a MergeResultModel as a chain of timed steps. Begin sets a copy of the
 * monster back to its old values; DropBanner leads to FillLevel, which alternates with LevelUp
 * until the final level, and AfterLevels goes to BreakLimit or straight to Arrive. FindOpenedPage
 * then unveils the newly opened pages one by one, and Finish lets the player leave. Skip cuts in
 * before AfterLevels and jumps to the final numbers. The merge itself is already done, so the
 * replay changes nothing but the copy and the model's page list.
 */
namespace Pembra;

/// <summary>Replays a merge on the monster's big card: level by level, then the limit break, then each page that it opened.</summary>
public class MergeResultScreen : SceneScreen
{
    const float MenuHeight = 106;
    const float BannerSeconds = 0.4f, FillSeconds = 0.5f, MaskAlpha = 0.75f, JewelSeconds = 0.3f, FirstJewelAt = 1.55f;

    public SceneObject TargetImageHolder = null!, CardLoadingContainer = null!;
    public SceneObject BigSuccessArea = null!, SuccessArea = null!, ExceedTimeGo = null!;
    public SceneObject LevelUpEffect = null!, ExceedEffect = null!, JewelEffect = null!;
    public Image LevelUpImg = null!, TargetImageWhiteMask = null!, WhiteStarImg = null!, WhiteMaskImg = null!;
    public ProgressPercentBar ExpBar = null!;
    public SnapScroll SkillSnap = null!;
    public Button BackBtn = null!, SkipAnimationBtn = null!;
    public Text TouchScreenImg = null!;

    /// <summary>
    /// What Skip has to stop. The limit break's sequence isn't added, as Skip does nothing by then.
    /// </summary>
    readonly HashSet<Tween> savedTweens = [];
    MonsterHDItemRender itemRender = null!;
    MonsterModel merged = null!;        // the player's own, which has grown already
    MonsterModel mergeMonster = null!;  // a copy that walks there
    SoundEffectComponent? exceedSoundConponent;
    bool animationSkipped, canBack, showingTouchScreen, showLevelMaxIcon, awakenSoundFinished, exceedFinished;

    public MergeResultModel Model { get; private set; } = null!;

    Text NewLevelTxt => itemRender.LevelTxt;
    Text NewAttackTxt => itemRender.AttackTxt;
    Text NewHpTxt => itemRender.HpTxt;
    Text NewLevelSlashTxt => itemRender.LevelSlashTxt;
    Text NewLevelLimitTxt => itemRender.LevelLimitTxt;
    MonsterDetailsSkillItemRender FrontPage => (MonsterDetailsSkillItemRender)SkillSnap.GetFrontItemRender();
    Text SkillNameTxt => FrontPage.SkillName;
    Text SkillDescTxt => FrontPage.SkillDesc;
    SceneObject Banner => Model.bigSucess > 0 ? BigSuccessArea : SuccessArea;
    SceneObject[] PulsedNumbers => [NewLevelTxt.Node, itemRender.MaxLevelImg.Node, NewAttackTxt.Node, NewHpTxt.Node];

    public override void Init()
    {
        base.Init();
        itemRender = SceneObjectHelper.CreateScaleToParentUI<MonsterHDItemRender>("UI/Monster/MonsterHDItemRender", TargetImageHolder)!;
        itemRender.DonotControlBaseInfo = true;
        CircleLoadingUI.Create(CardLoadingContainer);
        itemRender.SetHDLoadCallback(CardLoadingContainer.DestroyChildren);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        // The merge call left the back key held; from here on it skips the replay.
        MergeCalls.ReleaseBackKey();
        SkillSnap.DisableDrag = SkillSnap.EnableParentClick = true;
        // The replay starts once the page scroller is ready. Model is null until then, which Skip
        // checks.
        SkillSnap.SnapInitedAction = Begin;
        SpritesCache.AddSpriteFramesFromAtlas("MonsterDetails");
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        titleBar?.Node.AnchoredY += MenuHeight;
    }

    public override void ConfigListeners()
    {
        BackBtn.Click += onBack;
        SkipAnimationBtn.Click += Skip;
    }

    public override void RemoveListeners()
    {
        BackBtn.Click -= onBack;
        SkipAnimationBtn.Click -= Skip;
    }

    public override void OnExit() => SpritesCache.RemoveSpriteFramesFromAtlas("MonsterDetails");

    public override void onBack()
    {
        // Ends the voice without its callback, so the flag is set by hand below.
        if (!awakenSoundFinished && exceedSoundConponent.IsAlive()) exceedSoundConponent.FinishNoCallback();
        awakenSoundFinished = true;
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        Pop();
        if (FTUEManager.IsNewUser) FTUEManager.Instance.StartNextStep();
    }

    public override void OnHardwareBackButtonPressed()
    {
        if (canBack) Pop();
        else Skip();
    }

    void Begin()
    {
        Model = (MergeResultModel)GetData()!;
        merged = MonsterCache.Get(Model.Id)!;
        // The cached monster already has its final values. Walking a copy up from the old ones
        // keeps the replay from altering the player's own.
        mergeMonster = merged.Clone();
        mergeMonster.CloneBattleSlotFromCache();
        mergeMonster.Exp = Model.oldExp;
        mergeMonster.SimAttack = Model.oldAttack;
        mergeMonster.SimHP = Model.oldHp;
        mergeMonster.ExceedTime = Model.oldExceed;

        itemRender.setData(mergeMonster);
        RefreshFont();
        // Noted now, but used at the final level, so that the icon doesn't give the ending away.
        showLevelMaxIcon = merged.Level >= merged.GetCardLevelLimit();
        NewLevelLimitTxt.text = $"{merged.GetCardLevelLimit()}";
        ShowNumbers(mergeMonster, atLimit: false);
        ExpBar.Set(Filled(Model.oldLevel, Model.oldExp));
        // The scroller gets a list of its own, because FindOpenedPage later overwrites entries of
        // the old source.
        SkillSnap.setDataProvider([.. Model.oldSnapScrollSource]);
        if (!merged.IsSaverType && merged.Skill is { } skill)
            ShowSkillName(LocManager.Labelled(LocManager.DialogString("skill_title"), skill.Config.NameStr));

        if (Model.bigSucess > 0) StatNotification.SendSingerEvent(StatsEventNames.MERGE_BIGSUCCESS);
        // One event for each level gained: from 10 to 13 it sends 11, 12 and 13, and without a
        // gain none.
        for (int level = Model.oldLevel + 1; level <= Model.finalLevel; level++) StatNotification.SendMergeLevelUp(level);
        CallAfter(0.4f, DropBanner);
    }

    /// <summary>Hurries past the levels only: a limit break and a new ability are always seen.</summary>
    void Skip()
    {
        if (canBack) onBack();
        // Does nothing if already skipped, once the levels are over, or before Begin has set the
        // model.
        if (animationSkipped || showingTouchScreen || Model == null) return;

        animationSkipped = true;
        // Pending calls must go first, or a waiting FillLevel would start the bar again after the
        // jump.
        CancelCalls();
        foreach (var tween in savedTweens) tween.Kill();
        // A killed tween leaves its node at whatever size it had reached, so each is put back to
        // 1.
        foreach (var pulsed in PulsedNumbers.Append(SkillDescTxt.Node)) pulsed.Scale = 1;
        ShowBanner();
        Banner.Scale = 1;
        LevelUpImg.Node.SetActive(false);
        ShowNumbers(merged, showLevelMaxIcon);
        ShowSkill(merged);
        ExpBar.Set(Filled(Model.finalLevel, Model.finalExp));
        CallAfter(0.2f, AfterLevels);
    }

    void ShowNumbers(MonsterModel monster, bool atLimit)
    {
        NewLevelTxt.text = $"{monster.Level}";
        NewAttackTxt.text = Numbers.Amount((int)monster.SimAttack);
        NewHpTxt.text = Numbers.Amount((int)monster.SimHP);
        NewLevelTxt.Node.SetActive(!atLimit);
        itemRender.MaxLevelImg.Node.SetActive(atLimit);
    }

    /// <summary>The skill's numbers grow with the level. A Saver's first page is no skill.</summary>
    void ShowSkill(MonsterModel monster)
    {
        if (monster.IsSaverType || monster.Skill is not { } skill) return;

        ShowSkillName(skill.Config.NameStr);
        SkillDescTxt.text = monster.GetSkillDesc();
    }

    void ShowSkillName(string name) => SkillNameTxt.text = FrontPage.SkillNameShadow.text = name;

    void RefreshFont()
    {
        NumberFont.Apply(mergeMonster.ExceedTime, NewLevelTxt, NewAttackTxt, NewHpTxt, NewLevelSlashTxt, NewLevelLimitTxt);
        itemRender.MaxLevelImg.Sprite = MonsterHDItemRender.GetMaxLevelSprite(mergeMonster.ExceedTime);
    }

    static Tween Slam(SceneObject banner) => banner.TweenScale(1, BannerSeconds).From(3).Eased(Ease.OutBounce);

    /// <summary>
    /// Two loops of 0.1 seconds, out and back, so the node ends at its starting size.
    /// </summary>
    static Tween Pulse(SceneObject node, float scale) => node.TweenScale(scale, 0.1f).From(1).Looped(2, LoopKind.Yoyo);

    /// <summary>
    /// A page with a sub-section goes by that section's lock, any other by the ability's.
    /// </summary>
    static bool IsLocked(SkillSnapModel page) => page.SubSectionModel?.IsLocked ?? page.IsAbilitySkillLocked;

    void DropBanner()
    {
        ShowBanner();
        savedTweens.Add(Slam(Banner));
        CallAfter(0.2f, FillLevel);
    }

    void ShowBanner()
    {
        // The sound plays when the banner first appears, so a Skip after DropBanner doesn't repeat
        // it.
        if (!Banner.ActiveSelf) MusicManager.PlayUISound(Model.bigSucess > 0 ? "SE_UI_merge_4_suc2" : "SE_UI_merge_3_suc1");
        Banner.SetActive(true);
    }

    /// <summary>
    /// Fills the bar once per level and once more for the rest. From 10 to 12 it runs from the old
    /// progress to full, from 0 to full, and from 0 to the final progress, with LevelUp after the
    /// first two. Without a level gained it runs once, from the old progress to the final.
    /// </summary>
    void FillLevel()
    {
        int level = mergeMonster.Level;
        bool callAgain = level < Model.finalLevel;
        float from = level == Model.oldLevel ? ExpBar.ProgressBarValue : 0;
        float to = callAgain ? 1 : Filled(Model.finalLevel, Model.finalExp);
        LevelUpImg.Node.SetActive(false);
        MusicManager.PlayUISound("SE_UI_merge_5_expup");
        savedTweens.Add(Tween.Between(this, from, to, FillSeconds, ExpBar.Set).Eased(Ease.Linear).OnComplete(() =>
        {
            if (callAgain) LevelUp();
            else CallAfter(0.2f, AfterLevels);
        }));
    }

    // At its limit a monster has no next level to fill the bar.
    float Filled(int level, long exp) => level >= merged.GetCardLevelLimit() ? 1 : CardExpLevelConfig.GetExpPercentage(level, exp);

    void LevelUp()
    {
        mergeMonster.Level++;
        // The limit icon replaces the number at the last level gained, not on the way.
        ShowNumbers(mergeMonster, showLevelMaxIcon && mergeMonster.Level == Model.finalLevel);
        ShowSkill(mergeMonster);
        LevelUpImg.Node.SetActive(true);
        LevelUpEffect.Replay();

        // The image grows at once and fades from 0.2 to 0.4 seconds, just when the next FillLevel
        // hides it.
        var cheer = this.Sequence()
            .Insert(0, LevelUpImg.Node.TweenScale(1.2f, 0.1f).From(1))
            .Insert(0.2f, LevelUpImg.TweenAlpha(0, 0.2f).From(1))
            .Insert(0, Pulse(SkillDescTxt.Node, 1.03f));
        foreach (var number in PulsedNumbers) cheer.Insert(0, Pulse(number, 1.15f));
        savedTweens.Add(cheer);
        CallAfter(0.4f, FillLevel);
    }

    void AfterLevels()
    {
        // From here Skip is deaf until Finish sets canBack, so the limit break and the unveiling
        // run to their end.
        showingTouchScreen = true;
        if (Model.exceed > Model.oldExceed) BreakLimit();
        else Arrive(pause: 0.3f);
    }

    void BreakLimit()
    {
        Banner.SetActive(false);
        ExceedTimeGo.SetActive(true);
        MusicManager.PlayUISound("SE_BATTLE_UI_ITEM");
        itemRender.ShowCardInfo(show: true, showNew: false);
        var caption = itemRender.CardInfo.GetOrAdd<CanvasGroup>();
        caption.TakesHits = false;

        // The banner lands at 0.4 seconds and starts Awaken as the white mask rises. The mask
        // peaks at 0.65, where the caption begins to show, and is gone at 1.15, before the first
        // jewel.
        var show = this.Sequence()
            .Insert(0, Slam(ExceedTimeGo).OnComplete(Awaken))
            .Insert(0.4f, TargetImageWhiteMask.TweenAlpha(MaskAlpha, 0.25f))
            .Insert(0.65f, caption.TweenAlpha(1, 0.5f).From(0))
            .Insert(0.65f, TargetImageWhiteMask.TweenAlpha(0, 0.5f));
        // Adds just the new jewels: from 1 to 3 limit breaks those at index 1 and 2.
        for (int index = Model.oldExceed; index < Model.exceed; index++) AddJewel(show, index);
    }

    void Awaken()
    {
        ExceedEffect.SetActive(true);
        exceedSoundConponent = MusicManager.PlayMonsterVoice(merged.DescId, MonsterVoiceType.Awaken);
        exceedSoundConponent?.PlayCompleteAction = () => awakenSoundFinished = true;
        // Without a voice there is nothing to wait for or cut off, so it counts as finished.
        awakenSoundFinished = exceedSoundConponent == null;
    }

    void AddJewel(Sequence show, int index)
    {
        var jewel = itemRender.ExceedParts[index];
        var glow = itemRender.ExceedGlows[index].Node;
        // The index counts from the first jewel of the card, not the first new one: index 2 starts
        // at 1.55 + 0.6 = 2.15 seconds. Each starts as the one before it lands.
        float at = FirstJewelAt + JewelSeconds * index;
        jewel.Sprite = merged.Config.GetExceedBigSprite();
        jewel.Node.SetActive(true);
        show.Insert(at, jewel.Node.TweenScale(1, JewelSeconds).From(4).Eased(Ease.InCubic));
        show.Insert(at, jewel.TweenAlpha(1, JewelSeconds).From(0).OnStart(() =>
        {
            MusicManager.PlayUISound("SE_Battle_UI_Ball_Appear");
            glow.SetActive(true);
        }));
        show.InsertCall(at + JewelSeconds, () =>
        {
            glow.SetActive(false);
            JewelEffect.Position = jewel.Node.Position;
            JewelEffect.Replay();
            // The number font follows the copy's limit breaks, so it changes with each jewel that
            // lands.
            mergeMonster.ExceedTime = index + 1;
            RefreshFont();
            exceedFinished = index + 1 == Model.exceed;
            // The last jewel alone carries on the chain; otherwise the pages would be searched
            // once per jewel.
            if (exceedFinished) Arrive(pause: 0.5f);
        });
    }

    /// <summary>From here on the card shows the monster as it is.</summary>
    void Arrive(float pause)
    {
        ShowNumbers(merged, showLevelMaxIcon);
        SkillSnap.setDataProvider([.. Model.newSnapScrollSource]);
        CallAfter(pause, FindOpenedPage);
    }

    /// <summary>
    /// Looks for the first page that was locked before and is open now, unveils it and calls itself
    /// again when that is done. With two such pages it runs three times, and the last finds none
    /// and goes on to Finish. Pages beyond the shorter list are not compared.
    /// </summary>
    void FindOpenedPage()
    {
        var before = Model.oldSnapScrollSource;
        var after = Model.newSnapScrollSource;
        for (int index = 0; index < Math.Min(before.Count, after.Count); index++)
        {
            if (!IsLocked(before[index]) || IsLocked(after[index])) continue;

            // Marks the page as seen. Without this the next search would find it again and never
            // reach Finish.
            before[index] = after[index];
            SkillSnap.Unveil(index, WhiteStarImg.Node, WhiteMaskImg, SkillNameTxt, SkillDescTxt).OnComplete(FindOpenedPage);
            return;
        }
        CallAfter(0.3f, Finish);
    }

    void Finish()
    {
        BackBtn.Node.SetActive(true);
        SkillSnap.DisableDrag = false;
        TouchScreenImg.Node.SetActive(true);
        savedTweens.Add(TouchScreenImg.TweenAlpha(0.6f, 0.8f).Looped(kind: LoopKind.Yoyo));
        // Now a tap on the skip button leaves the screen, by way of onBack.
        canBack = true;
    }
}
