/*
 * Lets the player pick the team for the battle described by a SelectBattleTeamModel. The pages
 * belong to teamEditView, which ShowTeams sets up with callbacks for the selector, the battle
 * button and the final choice. Around them this screen adds a panel about the boss and a toggle
 * for fighting three times in one go. The BattleKind in ViewType decides on the music, the boss
 * button, the last team and which toggle and saved setting apply.
 */
namespace Pembra;

/// <summary>What the team selection is opened with.</summary>
public class SelectBattleTeamModel
{
    /// <summary>Is given the team's number. The screen stays open.</summary>
    public Action<int>? SelectTeamAction { get; set; }
    public BattleData BattleData { get; set; } = null!;
    public BattleKind ViewType { get; set; } = TeamsViewType.PVE;

    /// <summary>Of one run; 0 where the team decides, or nobody has to be told.</summary>
    public int EnergyCost { get; set; }
}

/// <summary>Before a battle: which team fights it, and whether three times in one go.</summary>
public class NewSelectTeamScreen : TeamPagerScreen
{
    const string TeamTutorial = "2";
    const float ShakePeriod = 5;

    public SceneObject BossInfoRectT = null!, BossHolder = null!;
    public Button MaskBtn = null!, ShowInfoBtn = null!, GoBattleBtn = null!;
    public Text BossTypeTxt = null!, BossLevelTxt = null!, WaveNumTxt = null!, EdgeTxt = null!;
    public Toggle MultiAtkToggle = null!, MultiEnergyToggle = null!;

    MonsterIconItemRender bossItem = null!;
    /// <summary>
    /// Lets the tutorial continue only once per screen, however often the event is raised.
    /// </summary>
    bool isChecked;

    /// <summary>
    /// The data the screen was opened with; anything but a SelectBattleTeamModel fails in the cast.
    /// </summary>
    public SelectBattleTeamModel Model => (SelectBattleTeamModel)m_data!;
    BattleKind Kind => Model.ViewType;

    public override void Init()
    {
        base.Init();
        bossItem = SceneObjectHelper.CreateScaleToParentUI<MonsterIconItemRender>("UI/Monster/MonsterIconItemRender", BossHolder)!;
    }

    public override void CreateChildren()
    {
        base.CreateChildren();
        // With a null LastTeam the view offers the fittest team instead, and the boss's type
        // counts in that only if CanUseRaceOver holds.
        ShowTeams(new()
        {
            EnergyCost = Model.EnergyCost,
            CanViewRaceOver = Model.BattleData.CanUseRaceOver(),
            CompareMonsterType = Model.BattleData.BossType,
            TeamSelectedAction = Model.SelectTeamAction,
            ViewType = Kind,
            LastTeam = Kind.LastTeam(Model.BattleData),
            TeamsSnapChangedAction = ResortSelector,
            TeamsInfoChangedAction = RebuildSelector,
            CheckEnterBattle = hasLeader => GoBattleBtn.Interactable = hasLeader,
        });
        ShowInfoBtn.Node.SetActive(Kind.ShowsBossInfo);
        renderBoss();
        if (!Model.BattleData.CanUseRaceOver()) LeaveOutEdge();
        HideBossInfo();
        Kind.PlayMusic();
        // Has to follow ShowTeams, because it makes the team view redraw the cost of its current
        // page.
        OfferMultiBattle();
    }

    public override void ConfigListeners()
    {
        base.ConfigListeners();
        MaskBtn.Click += HideBossInfo;
        ShowInfoBtn.Click += ShowBossInfo;
        GoBattleBtn.Click += goBattle;
        NotificationCenter.StartTeamRepressGuide += CheckTeamTutorial;
    }

    public override void RemoveListeners()
    {
        base.RemoveListeners();
        MaskBtn.Click -= HideBossInfo;
        ShowInfoBtn.Click -= ShowBossInfo;
        GoBattleBtn.Click -= goBattle;
        // The event belongs to NotificationCenter and outlives the screen, so a handler left
        // behind would keep running for a closed one.
        NotificationCenter.StartTeamRepressGuide -= CheckTeamTutorial;
    }

    public override void onBack()
    {
        Kind.PlayMusic();
        base.onBack();
    }

    public void goEditTeam()
    {
        // Read before the editor opens. The number fits there too, because the editor lists the
        // same PvE teams first and adds the PvP ones behind them.
        int shown = teamEditView.TeamsSnap.currentScreen;
        Game.ShowTeamEdit(false);
        if (Game.Instance.CurrentScene?.CurrentScreen is NewTeamEditScreen editor) editor.FirstPage = shown;
    }

    void goBattle() => teamEditView.GoBattle();

    void renderBoss()
    {
        var battle = Model.BattleData;
        WaveNumTxt.text = $"{battle.WaveCount}";
        // Without a boss that the monster table knows, only the wave count is filled in.
        if (string.IsNullOrEmpty(battle.BossID) || GameConfig.MonsterMap.findById(battle.BossID) == null) return;

        var boss = MonsterModel.CreateLv1MonsterModel(battle.BossID, "boss", MonsterOwnerType.Npc);
        // The model starts at level 1 and is then raised to the battle's level with the limit
        // check off.
        boss.ResetLevel(battle.BossLevel, checkLimit: false);
        bossItem.setData(boss);
        BossLevelTxt.text = $"{battle.BossLevel}";
        // A type other than these three leaves the text as it is.
        BossTypeTxt.text = battle.BossType switch
        {
            MonsterAttribute.Divina => VLoc.T("dialog", "divina_label"),
            MonsterAttribute.Phantom => VLoc.T("dialog", "phantom_label"),
            MonsterAttribute.Anima => VLoc.T("dialog", "anima_label"),
            _ => BossTypeTxt.text,
        };
    }

    void LeaveOutEdge()
    {
        EdgeTxt.Node.SetActive(false);
        // The panel shrinks by the line that is hidden, from 300 to 260 if the line is 40 high. A
        // second call would shrink it again.
        BossInfoRectT.Height -= EdgeTxt.Node.Height;
    }

    void ShowBossInfo()
    {
        MaskBtn.Node.SetActive(true);
        BossInfoRectT.SetActive(true);
        BossInfoRectT.TweenScale(1, 0.22f).From(0.6f).Eased(Ease.OutBack);
    }

    void HideBossInfo()
    {
        MaskBtn.Node.SetActive(false);
        BossInfoRectT.SetActive(false);
    }

    void OfferMultiBattle()
    {
        // A null setting means that this battle can't be fought several times in one go, so no
        // toggle is shown.
        if (Kind.MultiSetting(Model.BattleData) is not { } setting) return;

        var toggle = Kind.MultiToggle(this);
        toggle.Node.SetActive(true);
        // A saved 1 means on, any other number off. It is set silently and before Changed is
        // listened to, so restoring it doesn't bring up the question.
        toggle.SetSilently(LocalData.Get<int>(setting) == 1);
        teamEditView.UpdateTeamMultiCost(toggle.IsOn);
        // Turning it on has to be confirmed first; turning it off takes effect at once.
        toggle.Changed += on =>
        {
            if (on) AskForMultiBattle(toggle, setting);
            else SetMultiBattle(setting, false);
        };
        CallEvery(0, ShakePeriod, () => toggle.Node.ShakePosition(1, new(5, 5, 0), swings: 10, randomness: 0));
    }

    void AskForMultiBattle(Toggle toggle, LocalDataType setting)
    {
        var question = toggle == MultiAtkToggle
            ? Notices.Insistent("raid_multi_atk_title", "raid_multi_atk_desc", "btn_cancel", "btn_ok")
            : Notices.Insistent("tower_multi_atk_title", "tower_multi_atk_desc", "btn_cancel", "btn_ok");
        // Until the player agrees, neither the shown cost nor the saved setting has changed, so a
        // refusal only has to put the toggle back.
        question.SetButtonCallbacks(() => toggle.SetSilently(false), () => SetMultiBattle(setting, true));
    }

    void SetMultiBattle(LocalDataType setting, bool on)
    {
        // The team view shows the cost times three while this is on: 5 becomes 15.
        teamEditView.UpdateTeamMultiCost(on);
        LocalData.SaveData(setting, on ? 1 : 0);
    }

    void CheckTeamTutorial()
    {
        if (isChecked) return;

        isChecked = true;
        FTUEManager.Continue(TeamTutorial);
    }
}
