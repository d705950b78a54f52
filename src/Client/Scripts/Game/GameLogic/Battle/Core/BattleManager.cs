namespace Pembra;

public enum BattleMode { NONE, VIDEO_RECORD, VIDEO_REPLAY }

/// <summary>What skills are paid with. The game plays <see cref="POINT_ENERGY"/>: points for the player, energy for enemies.</summary>
public enum PlayType { POINT = 1, POINT_ENERGY, POINT_TIME, ENERGY }

/// <summary>Owns the battle scene: loads it, builds the mode and the HUD, keeps the clock, and takes it all down again.</summary>
public partial class BattleManager : SceneSingleton<BattleManager>
{
    const string Atlas = "Battle";

    public static readonly PlayType playType = PlayType.POINT_ENERGY;

    public SceneObject VFXLayer = null!;
    public SceneObject HeroesLayer = null!;
    /// <summary>Missing where a monster is shown alone, at its own size and place.</summary>
    public Staging? staging;
    public SceneObject backgroundLayer = null!;
    public SceneObject ActionControllersLayer = null!;
    public BattleBGAnimationController battleBGController = null!;

    readonly List<BaseComponent> baseComponents = [];
    readonly HashSet<string?> TeamOverlayAbility = [], HelperOverlayAbility = [], EnemyOverlayAbility = [];
    BattleHUD? battleHUD;
    BattleParmas currentData = new();
    Battle? currentBattle;
    BattleStartAnim? startAnim;
    bool _battleLocked, isBattleStop, isBattleEnd;
    float speed = 1;
    SpeedType currentSpeedType;
    SafeFloat m_currentTime, m_BattleTime;
    bool isMoveInFlag, isFixBonus = true, isRandomBonus;
    float moveInTime;

    /// <summary>A battle scene exists or is being loaded; there is never more than one.</summary>
    public static bool isLoad { get; private set; }
    public static bool InPvPBattle => Exists && Instance.IsPvPType;

    /// <summary>Skills are cast without their cut-in.</summary>
    public bool testVFXFlag { get; set; }
    public BattleMode Mode { get; set; }
    public bool CanPlayerRevived { get; set; }
    public PlayerActionController? PlayerController { get; set; }
    public PlayerActionController? EnemyController { get; set; }
    /// <summary>Units take no more hits and heals.</summary>
    public bool BattleEndFlag { get; set; }
    /// <summary>The battle's last enemy is dying.</summary>
    public bool LastDeadFlag { get; set; }
    public bool HasRevived { get; set; }
    public BattleCameraController BattleCamera { get; private set; } = null!;
    public BattleParmas CurrentBattleData => currentData;
    public BattleKind Kind => currentData.Kind;
    public BattleRules Rules => currentData.Rules;
    public BattleHUD? HUD => battleHUD;
    public bool IsPvPType => currentData.battleType == BattleType.PVP;
    public bool IsEndlessType => currentData.battleType == BattleType.ENDLESS;
    public bool IsWorldBossType => currentData.battleType == BattleType.WorldBoss;

    protected override void AfterAwake()
    {
        Node.Add<MonsterManager>();
        Node.Add<ReviveManager>();
        BattleCamera = SceneManager.Instance.MainCamera.Node.GetOrAdd<BattleCameraController>();
        CamReset();
    }

    protected override void BeforeDestroy() => isLoad = false;

    /// <summary>The bare scene, for battles that are set up by hand.</summary>
    public static BattleManager Load()
    {
        if (isLoad) return Instance;

        RawImageLoader.SaveTexture2Cache();
        CreateScene("UI/Scenes/BattleScene");
        NotificationCenter.RaiseChangeScene(GameState.GAME_BATTLE, null, null);
        return Instance;
    }

    public static BattleManager LoadModelBattle() => CreateScene("UI/Scenes/ModelBattleScene");

    /// <summary>Where every feature starts its battle. During another battle it does nothing.</summary>
    /// <param name="callback">Gets the start call's answer before the battle is built.</param>
    public static void LoadBattle(BattleParmas param, RPCResponse? callback)
    {
        if (isLoad) return;

        var manager = CreateScene("UI/Scenes/BattleScene");
        SceneManager.Instance.ShowBattleEnvironment();
        manager.ClearOnFailure(() => manager.SetBattleData(param, callback));
    }

    public void SetBattleData(BattleParmas parma, RPCResponse? callback)
    {
        CanPlayerRevived = true;
        currentData = parma;
        var loader = BattleLoadingUI.Create(parma.battleType);
        loader.LoadingBattle(parma, callback, () => loader.StartOpen(ClearOnFailure(BuildBattle) ? StartBattle : null));
    }

    /// <summary>Starts a mode at once, without loading screen and server: for tools and previews.</summary>
    public void StartLocalBattle(Battle mode, BattleParmas parma)
    {
        currentData = parma;
        foreach (string id in parma.GetMonstersIDS()) EntityPool.CreateMonsterPool(EntityPool.GetMonsterTemplateKey(id), drawable: true);
        SceneManager.Instance.ShowBattleEnvironment();
        CreateActionPointController();
        CreateBattleHUD();
        CreateTypeBattle(mode);
        StartBattle();
    }

    /// <summary>One run of the battle editor.</summary>
    public void CreateTestBattle(BattleTestData data) => StartLocalBattle(new TestEditorBattle(), data.Order(BattleType.PVE, data));

    public void CreateVFXBattle()
    {
        StartLocalBattle(new TestVFXBattle(), BattleParmas.Create("", null, BattleType.PVE));
        foreach (var unit in MonsterManager.Instance.LeftMonsters.Values) unit.AutoCastSkill = true;
    }

    /// <summary>The model of that id, with the numbers of monster 1 while the tables don't know it yet.</summary>
    public void CreateArtBattle(string id)
    {
        var caster = MonsterModel.CreateTest(GameConfig.HasMonsterID(id) ? id : "1");
        caster.Prefab = EntityPool.GetMonsterTemplateKey(id);
        ShowAlone<TestArtBattle>(caster);
    }

    /// <summary>One monster of that kind, at level 30, before a dummy.</summary>
    public void CreateModelBattle(MonsterModel monster)
    {
        var shown = MonsterModel.CreateTest(monster.DescId);
        shown.Level = 30;
        ShowAlone<TestModelBattle>(shown);
    }

    public void CreateTypeBattle<T>() where T : Battle, new() => CreateTypeBattle(new T());

    public void StartBattle()
    {
        BattleEndFlag = false;
        Platform.KeepScreenAwake(true);
        currentBattle?.StartBattle();
    }

    public void CreateBattleHUD()
    {
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_HIDE_ALL);
        NotificationCenter.RaiseShowMainBG(false);
        isBattleEnd = IsTimeOut = false;
        EnableBattle();
        SpritesCache.AddSpriteFramesFromAtlas(Atlas);
        var layer = SceneManager.Instance.sceneLayer;
        SceneObjectHelper.ClearUI(layer);
        SetHUD(Template.Load(Rules.HudTemplate).Instantiate<BattleHUD>(layer));
    }

    public void RemoveBattleHUD()
    {
        if (battleHUD == null) return;

        battleHUD.Node.Destroy();
        SpritesCache.RemoveSpriteFramesFromAtlas(Atlas);
        battleHUD = null;
    }

    public void SetHUD(BattleHUD? hud) => battleHUD = hud;

    public void EnableBattle()
    {
        ResumeBattle();
        battleHUD?.Node.SetActive(true);
    }

    /// <summary>Pauses and hides the HUD and the rest of the start banner, for a story scene or a revive offer.</summary>
    public void DisableBattle()
    {
        StopBattle();
        battleHUD?.Node.SetActive(false);
        startAnim?.Node.Destroy();
    }

    public void PlayStartAnim(Action callback)
    {
        startAnim = Template.Load("UI/Battle/BattleStartAnim").Instantiate<BattleStartAnim>(SceneManager.Instance.sceneLayer);
        startAnim.Play(callback);
    }

    public void ClearBattle()
    {
        Platform.KeepScreenAwake(false);
        isLoad = false;
        speed = 1;
        RemoveBattleHUD();
        ClearBaseComponents();
        RemoveAllMonsters();
        BuffAction.ClearBuffCoutIDS();
        currentBattle?.Destroy();
        currentBattle = null;
        ClearOverlayAbility();
        DamageLabel.ClearAllDamage();
        SkillKillLabel.ClearAllSkillLabel();
        SceneManager.Instance.sceneLayer.GetAllInChildren<SkillPointDroper>().ForEach(orb => orb.Node.Destroy());
        DisableBattle();
        CamReset();
        NotificationCenter.RaiseShowMenu(MenuShowType.MENU_SHOW_ALL);
        NotificationCenter.RaiseShowMainBG(true);
        Node.Get<ReviveManager>()?.Reset();
        SceneManager.Instance.HideEnvironment();
        RawImageLoader.ClearTextureCache();
        EntityPool.DestoryPools();
        Node.Destroy();
    }

    public bool IsPvPBattle() => IsPvPType;

    public bool IsDreamBattle() => currentData.battleType == BattleType.FTUEDREAM;

    public bool CanShowBattleHpStar() => Rules.ShowsHpGoal;

    public bool isUsingFriendForBattle() => Rules.AlwaysHasHelper || currentData.assistant != null;

    public Battle? GetCurrentBattle() => currentBattle;

    public int GetCurrentWaveIndex() => (currentBattle as WaveBattle)?.GetWaveIndex() ?? 0;

    public FTUEDreamBattle? GetDreamBattle() => currentBattle as FTUEDreamBattle;

    static BattleManager CreateScene(string path)
    {
        if (Exists) Instance.Node.DestroyNow(); // cleared in this very frame: its end must not take the new one's place with it
        isLoad = true;
        var manager = Template.Load(path).Instantiate<BattleManager>();
        manager.Node.MoveToBack();
        return manager;
    }

    void ShowAlone<T>(MonsterModel shown) where T : Battle, new()
    {
        currentData = BattleParmas.Create("", null, BattleType.PVE);
        Mode = BattleMode.NONE;
        currentData.playerData = [shown];
        EntityPool.CreateMonsterPool(shown.Prefab, drawable: true);
        CreateBattleHUD();
        battleHUD!.Node.SetActive(false);
        CreateTypeBattle<T>();
        StartBattle();
    }

    bool ClearOnFailure(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"A battle of type {currentData.battleType} could not be set up and is closed", error);
            ClearBattle();
            return false;
        }
    }

    // The battle stays stopped and locked until the loading screen has faded.
    void BuildBattle()
    {
        NotificationCenter.RaiseChangeScene(GameState.GAME_BATTLE, null, null);
        var mode = Kind.CreateMode();
        Mode = BattleMode.NONE;
        CreateActionPointController();
        CreateBattleHUD();
        AchievementManager.ResetClientAchievements();
        if (Rules.HasSoloFeat) RaisePVEAchievement();
        CreateTypeBattle(mode);
        mode.StopBattle();
    }

    void CreateTypeBattle(Battle mode)
    {
        currentBattle = mode;
        Node.Add<BehaviourContainer>().InitBehaviour(mode);
        LastDeadFlag = false;
        BuffAction.ClearBuffCoutIDS();
        mode.SetBattleData(currentData.playerData, currentData.battleData);
        mode.SetBattleAssistant(currentData.assistant);
        mode.SetExtraData(currentData.extraData);
    }

    void RaisePVEAchievement()
    {
        if (currentData.playerData.Count(card => !card.IsHelperMonster) == 1)
            AchievementManager.GetAchievement(AchievementClient.BattleOneCardWin)?.TriggerFix(true);
    }
}
