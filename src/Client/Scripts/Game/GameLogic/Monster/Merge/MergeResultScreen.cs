namespace Pembra;

/// <summary>Replays a merge on the monster's big card: level by level, then the limit break, then each page that it opened.</summary>
public partial class MergeResultScreen : SceneScreen
{
    const float MenuHeight = 106;

    public SceneObject TargetImageHolder = null!, CardLoadingContainer = null!;
    public SceneObject BigSuccessArea = null!, SuccessArea = null!, ExceedTimeGo = null!;
    public SceneObject LevelUpEffect = null!, ExceedEffect = null!, JewelEffect = null!;
    public Image LevelUpImg = null!, TargetImageWhiteMask = null!, WhiteStarImg = null!, WhiteMaskImg = null!;
    public ProgressPercentBar ExpBar = null!;
    public SnapScroll SkillSnap = null!;
    public Button BackBtn = null!, SkipAnimationBtn = null!;
    public Text TouchScreenImg = null!;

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

    public override void Init()
    {
        base.Init();
        itemRender = SceneObjectHelper.CreateScaleToParentUI<MonsterHDItemRender>("UI/Monster/MonsterHDItemRender", TargetImageHolder)!;
        itemRender.DonotControlBaseInfo = true;
        CircleLoadingUI.Create(CardLoadingContainer);
        itemRender.SetHDLoadCallback(CardLoadingContainer.DestroyChildren);
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        MergeCalls.ReleaseBackKey();
        SkillSnap.DisableDrag = SkillSnap.EnableParentClick = true;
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
        mergeMonster = merged.Clone();
        mergeMonster.CloneBattleSlotFromCache();
        mergeMonster.Exp = Model.oldExp;
        (mergeMonster.SimAttack, mergeMonster.SimHP, mergeMonster.ExceedTime) = (Model.oldAttack, Model.oldHp, Model.oldExceed);

        itemRender.setData(mergeMonster);
        RefreshFont();
        showLevelMaxIcon = merged.Level >= merged.GetCardLevelLimit();
        NewLevelLimitTxt.text = $"{merged.GetCardLevelLimit()}";
        ShowNumbers(mergeMonster, atLimit: false);
        ExpBar.ShowMonsterHpPercent(Model.oldLevel, Model.oldExp);
        SkillSnap.setDataProvider([.. Model.oldSnapScrollSource]);
        if (!merged.IsSaverType && merged.Skill is { } skill)
            SkillNameTxt.text = FrontPage.SkillNameShadow.text = $"{LocManager.DialogString("skill_title")}:{skill.Config.NameStr}";

        if (Model.bigSucess > 0) StatNotification.SendSingerEvent(StatsEventNames.MERGE_BIGSUCCESS);
        for (int level = Model.oldLevel + 1; level <= Model.finalLevel; level++) StatNotification.SendMergeLevelUp(level);
        CallAfter(0.4f, DropBanner);
    }

    /// <summary>Hurries past the levels only: a limit break and a new ability are always seen.</summary>
    void Skip()
    {
        if (canBack) onBack();
        if (animationSkipped || showingTouchScreen || Model == null) return;

        animationSkipped = true;
        CancelCalls();
        foreach (var tween in savedTweens) tween.Kill();
        foreach (var pulsed in PulsedNumbers.Append(SkillDescTxt.Node)) pulsed.Scale = 1;
        ShowBanner();
        Banner.Scale = 1;
        LevelUpImg.Node.SetActive(false);
        ShowNumbers(merged, showLevelMaxIcon);
        ShowSkill(merged);
        ExpBar.ShowMonsterHpPercent(Model.finalLevel, Model.finalExp);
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
        if (!monster.IsSaverType && monster.Skill != null) SkillDescTxt.text = monster.GetSkillDesc();
    }

    void RefreshFont()
    {
        NumberFont.Apply(mergeMonster.ExceedTime, NewLevelTxt, NewAttackTxt, NewHpTxt, NewLevelSlashTxt, NewLevelLimitTxt);
        itemRender.MaxLevelImg.Sprite = MonsterHDItemRender.GetMaxLevelSprite(mergeMonster.ExceedTime);
    }
}
