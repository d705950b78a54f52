namespace Pembra;

/// <summary>On a world boss's template: how it poses at its entry.</summary>
public class WorldBossEnterAnimationData : Component
{
    public MonsterAnimationState Action1 = MonsterAnimationState.Idle, Action2 = MonsterAnimationState.Skill3;

    /// <summary>The frame of the second pose at which the entry ends.</summary>
    public int ActionFrame = 36;

    /// <summary>How far the camera draws back in a thirtieth of a second.</summary>
    public float CameraStep = 0.035f;
}

/// <summary>The entry of a world boss: a double of it poses while the camera draws back, and the battle is set up in the dark.</summary>
public class WorldBossEnterView : Component
{
    const float CloseUp = 4, WholeField = 6.5f;

    public Image ColorMask = null!;
    public SceneObject Letterbox = null!, Title = null!;    // the bars above and below with all on them; the name and the level
    public AssetImage BossNameImg = null!;
    public Text LevelTxt = null!;
    public Button SkipBtn = null!;

    WorldBossComponent boss = null!;
    WorldBossEnterAnimationData poses = null!;
    Action completed = null!;
    Tween? fade;
    bool canSkip = true;

    static BattleManager Battle => BattleManager.Instance;

    protected override void Frame()
    {
        if (canSkip && BattleManager.isLoad)
            Battle.BattleCamera.Size = Math.Min(Battle.BattleCamera.Size + poses.CameraStep * Clock.Thirtieths, WholeField);
    }

    public static WorldBossEnterView ShowEnter(WorldBossBattleData data, Action completed)
    {
        var view = Template.Load("UI/Battle/WorldBossEnterView").Instantiate<WorldBossEnterView>(SceneManager.Instance.sceneLayer);
        view.StartEnterAnimation(data, completed);
        return view;
    }

    void StartEnterAnimation(WorldBossBattleData data, Action callback)
    {
        completed = callback;
        Battle.HUD?.Node.SetActive(false);
        Battle.ChangeSpeed(SpeedType.NORMAL);
        SkipBtn.Click += SkipAnimationHandler;

        var node = EntityPool.CreateMonster($"Monsters/M19000{data.BossID}", isMelee: false);
        BattleManager.AddHero(node);
        boss = node.Get<WorldBossComponent>()!;
        boss.PoseForEntry();
        InitAnimationData();

        BossNameImg.SetImageData("Textures/WorldBoss/" + LocManager.LocNameFormat($"wb_name_{data.BossID}"));
        LevelTxt.text = $"Lv {data.BossLevel}";
        fade = ColorMask.TweenAlpha(0, 0.15f).From(1).Eased(Ease.Linear);
        PlayBossAction();
    }

    void InitAnimationData()
    {
        poses = boss.Node.GetOrAdd<WorldBossEnterAnimationData>();
        Battle.BattleCamera.Size = CloseUp;
    }

    void PlayBossAction()
    {
        MusicManager.PlayUISound("SE_WorldBoss_Rumble");
        boss.MonsterAnim.SetStateAndLoop(poses.Action1);
        boss.MonsterAnim.AddEventListener(poses.Action1, MonsterAnimationController.ClipEnd, PlayNextAction);
    }

    void PlayNextAction()
    {
        boss.MonsterAnim.ClearEventListener(poses.Action1);
        boss.ShowCrazyVFX();
        boss.MonsterAnim.SetStateAndLoop(poses.Action2);
        boss.MonsterAnim.AddEventListener(poses.Action2, poses.ActionFrame, () =>
        {
            Title.SetActive(false);
            fade = ColorMask.TweenAlpha(1, 0.45f).Eased(Ease.Linear).OnComplete(BossEnterComplete);
        });
    }

    void SkipAnimationHandler()
    {
        if (!canSkip) return;
        fade?.Kill();
        BossEnterComplete();
    }

    void BossEnterComplete()
    {
        canSkip = false;
        Battle.BattleCamera.Size = WholeField;
        Battle.HUD?.SetInitSpeedType();
        Battle.HUD?.Node.SetActive(true);
        boss.SetMonsterActive(false); // at once, or its gloom would lift only after the real one has cast its own
        Battle.RemoveAllMonsters();
        Letterbox.SetActive(false);
        completed();
        ColorMask.TweenAlpha(0, 0.3f).From(1).Eased(Ease.InBack).OnComplete(RemoveView);
    }

    void RemoveView() => Node.Destroy();
}
