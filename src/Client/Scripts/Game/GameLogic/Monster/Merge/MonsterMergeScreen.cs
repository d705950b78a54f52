/*
 * Holds the state of a screen with three tabs for merging and splitting monsters: the targets, the
 * materials, the tab shown and the flags of a running ceremony. Init wires the toggles and cells
 * and CreateChildren draws all three tabs; after that, OnRefresh redraws just the current one.
 * Before it draws, it ends the ceremony and drops monsters that have left the cache. Targets and
 * materials survive a change of tab, but a new target empties the materials chosen for the former
 * one.
 */
using static Pembra.NotificationCenter;

namespace Pembra;

/// <summary>Where monsters are raised: fed with spare cards, magas enhanced five into one, exceed steps split off again.</summary>
public partial class MonsterMergeScreen : SceneScreen
{
    /// <summary>
    /// These are positions in Areas and TabToggles alike, so the order of both arrays has to match
    /// them.
    /// </summary>
    const int EnhanceTab = 0, MagaTab = 1, UnmergeTab = 2;

    public SceneObject TopBar = null!;
    public Toggle[] TabToggles = [];
    public MergeTabView EnhanceArea = null!, MagaArea = null!, UnmergeArea = null!;
    public Color EnabledBtnTxtColor, EnabledBtnOutlineColor, AffordableColor, TooDearColor;

    // The enhance tab.
    public Text LevelTxt = null!, LevelUpTxt = null!, ExceedTxt = null!, HistoryCountTxt = null!;
    public ProgressPercentBar ExpBar = null!;
    public Image ExpOverlay = null!;
    public SceneObject ExceedBadge = null!;
    public Button HistoryBtn = null!;

    // The maga tab.
    public Image MagaStars = null!, NextMagaStars = null!;
    public Text MagaInfoTxt = null!;

    // The unmerge tab.
    public SceneObject SplitHolder = null!, UnmergeHint = null!;
    public Text ExceedChangeTxt = null!, LevelChangeTxt = null!, UnmergeTimesTxt = null!;

    // The ceremony.
    public Button SkipBtn = null!;
    public SceneObject Night = null!, MagicCircle = null!, SkipHint = null!, AbsorbEffect = null!;
    public SceneObject BigSuccessEffect = null!, SuccessEffect = null!, MagaSuccessEffect = null!;
    public Text PrizeTxt = null!, TouchScreenTxt = null!, UnmergeTouchScreenTxt = null!;
    public Template FlashTemplate = null!;

    readonly MergeResultModel mergeResult = new();
    readonly List<Tween> ceremonyTweens = [];
    Dictionary<string, MonsterModel> selectedMonsterMaterials = [], selectedMagaMaterials = [];
    MonsterModel? selectUnmergeTargetMonster, unmergeSplitMonster, newMaga;
    int currentIndex, mergeWillExceedTime;
    bool animationStarted, animationSkipped, canBack, checkTargetMonsterLimit;
    SceneObject? flashEffect;
    Tween? overlayPulse;

    MonsterModel? selectTargetMonster
    {
        get;
        set
        {
            // Targets are compared by id, so a fresh object for the same monster keeps the
            // materials, while another monster or null drops them.
            if (value?.Id != field?.Id) selectedMonsterMaterials = [];
            field = value;
        }
    }

    MonsterModel? selectMagaTargetMonster
    {
        get;
        set
        {
            // ForgetSold assigns this on each refresh. The comparison by id is what keeps the
            // chosen magas when the target is still there.
            if (value?.Id != field?.Id) selectedMagaMaterials = [];
            field = value;
        }
    }

    MergeTabView[] Areas => [EnhanceArea, MagaArea, UnmergeArea];
    MergeTabView CurrentArea => Areas[currentIndex];
    /// <summary>
    /// The cast throws if the target cell of this tab holds any other kind of render.
    /// </summary>
    MonsterUnmergeItemRender UnmergeCard => (MonsterUnmergeItemRender)UnmergeArea.TargetCell.itemRender!;

    MonsterUnmergeItemRender SplitCard => field ??=
        SceneObjectHelper.CreateScaleToParentUI<MonsterUnmergeItemRender>("UI/Monster/Merge/MonsterUnmergeItemRender", SplitHolder)!;

    static Wallet Wallet => Player.Instance.Wallet;
    static Tunables Rates => GameConfig.Tables.Const;

    /// <param name="data">A monster that shall be the target.</param>
    public static void Show(object? data = null) => RaiseChangeScene(GameState.GAME_MONSTER, MonsterSceneType.Monster_Merge_SCREEN, data);

    public override void Init()
    {
        base.Init();
        SetRoot(true);
        IsContentScreen = true;
        CreateFlash();
        StatNotification.SendSingerEvent(StatsEventNames.ENTRY_CARD_MERGE);
        // The event lives outside this screen, so OnExit has to unsubscribe. Otherwise the handler
        // would go on running for a screen that is gone.
        MonsterChangedFromDetailsView += MonsterChangedFromView;
        SetGuideModuleKey(GuideConst.M_ENHANCE_MONSTER);
        if (LocManager.UseHackJPFont) EnhanceArea.ButtonTxt.Node.OffsetMin = default;
        TabToggles.OnChosen(SwitchTab);
        WireCells();
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        DrawEnhanceTab();
        DrawMagaTab();
        DrawUnmergeTab();
        ShowCurrentArea();
    }

    public override void OnExit()
    {
        MonsterChangedFromDetailsView -= MonsterChangedFromView;
        flashEffect?.DestroyNow();
        if (!HardwareUtil.IsBackButtonCanChange) MergeCalls.ReleaseBackKey();   // a reload ends a call without any answer
    }

    public override void SetData(object? data)
    {
        base.SetData(data);
        // The target is looked up in the cache by id instead of using the object passed in. Data
        // of another type leaves the target as it was.
        if (data is MonsterModel monster) selectTargetMonster = MonsterCache.Get(monster.Id);
    }

    public override void ReSetData(object? data)
    {
        // SetData can only set the target of the enhance tab, so that tab is brought to the front
        // whenever data comes. Without data the player stays on the current tab.
        if (data != null) TabToggles[EnhanceTab].IsOn = true;
        SetData(data);
        OnRefresh();
    }

    public override void OnRefresh()
    {
        SetGuideModuleKey(GuideConst.M_ENHANCE_MATERIAL);
        MusicManager.PlayMusic(MusicManager.BGM_Home);
        // Both steps come before the drawing, which would otherwise show a ceremony's leftovers or
        // monsters that are no longer in the cache.
        EndCeremony();
        ForgetSold();
        switch (currentIndex)
        {
            case EnhanceTab: DrawEnhanceTab(); break;
            case MagaTab: DrawMagaTab(); break;
            default: DrawUnmergeTab(); break;
        }
    }

    public override void OnHardwareBackButtonPressed()
    {
        // During a ceremony the back button only skips it; leaving takes another press once it is
        // over.
        if (animationStarted) skipAnimate();
        else Pop();
    }

    /// <summary>
    /// ToDictionary throws if two monsters share an id.
    /// </summary>
    static Dictionary<string, MonsterModel> ById(IEnumerable<MonsterModel> monsters) => monsters.ToDictionary(monster => monster.Id);

    void MonsterChangedFromView(MonsterChangedFromDetailsType change, string? id)
    {
        if (id == null) return;

        // Losing the target empties the enhance materials through its setter. In all other cases
        // the id is taken out of the materials, which does nothing if it isn't among them. Nothing
        // is redrawn here.
        if (change == MonsterChangedFromDetailsType.Sold && id == selectTargetMonster?.Id) selectTargetMonster = null;
        else selectedMonsterMaterials.Remove(id);
    }

    // A picker's details view may have sold what the other two tabs hold.
    void ForgetSold()
    {
        // The target goes first: if it is gone, its setter has already emptied the materials, and
        // the filter below finds nothing to keep.
        selectMagaTargetMonster = MonsterCache.Get(selectMagaTargetMonster?.Id);
        selectUnmergeTargetMonster = MonsterCache.Get(selectUnmergeTargetMonster?.Id);
        selectedMagaMaterials = ById(selectedMagaMaterials.Values.Where(maga => MonsterCache.ContainsKey(maga.Id)));
    }

    void SwitchTab(int index)
    {
        if (index == currentIndex) return;

        // The index has to change before the two calls below, since both read it to find the area
        // to show and draw.
        currentIndex = index;
        Target = null;
        ShowCurrentArea();
        OnRefresh();
    }

    void ShowCurrentArea()
    {
        foreach (var area in Areas) area.Node.SetActive(area == CurrentArea);
    }
}
