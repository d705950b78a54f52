/*
 * Draws a routine's row and keeps its clock. setData fills the cell, then updateDisplay shows the
 * price and, for a routine with a countdown, swaps it with the time left by calling itself after
 * each fade. Frame watches the end time: once it has passed, the routine is marked closed, redrawn
 * and taken out of RoutineManager. The row itself stays until the list is loaded again, which a
 * click offers through its callback.
 */
namespace Pembra;

/// <summary>A routine: its boss, the prize of the day's first pass, and its price, which may take turns with the time that is left.</summary>
public class RoutineItemRender : BattleGroupItemRender
{
    const float switchTime = 2, fadeTime = 0.5f;

    public CanvasGroup Whole = null!, EnergyGroup = null!, TimeGroup = null!;
    public Text EventTitle = null!, SubTitle = null!, TimeLeftTxt = null!, EnergyValue = null!, PassesTxt = null!;
    public SceneObject BossPart = null!, BonusPart = null!, MonsterBonus = null!, ItemBonusHolder = null!;
    public Image AchivedImg = null!, Scenery = null!;

    MonsterIconItemRender bossItem = null!;
    RoutineBattleData? battleData;
    Tween? seq;
    bool showEnergy;
    long shownSeconds;

    /// <summary>Where the prize flies from.</summary>
    public SceneObject? RewardGroup { get; private set; }

    protected override BattleKind viewType => TeamsViewType.Routine;

    protected override void Created()
    {
        base.Created();
        bossItem = SceneObjectHelper.CreateScaleToParentUI<MonsterIconItemRender>("UI/Monster/MonsterIconItemRender", BossPart)!;
    }

    protected override void Frame()
    {
        base.Frame();
        if (battleData is not { Info.EndTime: >= 0 }) return;
        long left = battleData.Info.EndTime - GameTimeZoneInfo.Current.unixTimeNowMilli() / 1000;
        if (GameTimeZoneInfo.HasPassed(battleData.Info.EndTime))
        {
            // The -1 marks the routine as closed: later frames return early, and onClick shows the
            // notice.
            battleData.Info.EndTime = -1;
            updateDisplay();
            RoutineManager.RemoveOverTimeEvent(battleData.MainConfig.DescId);
        }
        else if (left != shownSeconds && battleData.MainConfig.Countdown)
        {
            // Remembered so that the text is set when the second changes and not on each frame.
            shownSeconds = left;
            TimeLeftTxt.text = Numbers.Time(left);
        }
    }

    public override void setData(object? d)
    {
        base.setData(d);
        battleData = (RoutineBattleData)d!;
        var routine = battleData.MainConfig;
        // Set in both directions, since the cell may still be faded from a prize that has flown.
        Whole.Alpha = battleData.ItemRemoved ? 0 : 1;
        EventTitle.text = VLoc.T("routines", routine.DescId);
        SubTitle.text = VLoc.T("routines_sub", routine.DescId);
        EnergyValue.text = $"{routine.EnergyCost}";
        PassesTxt.text = routine.MaxLimit <= 0 ? ""
            : VLoc.T2("dialog", "routine_passes_label", "num", Numbers.Share(battleData.Info.Passed, routine.MaxLimit));
        Scenery.Sprite = AssetManager.Load<Sprite>($"Textures/Routine/routine_{battleData.BattleBG}");
        renderBoss(battleData);

        // The icon's node is kept as the start of the prize's flight; after a first pass it is
        // null, which hides the bonus part.
        RewardGroup = battleData.Info.Passed == 0 ? RewardIcon.Show(routine.BattleReward, MonsterBonus, ItemBonusHolder) : null;
        BonusPart.SetActive(RewardGroup != null);
        showEnergy = true;
        updateDisplay();
    }

    public void onClick(Action expired)
    {
        // Tested before IsActive, so a closed routine gets its notice whatever IsActive says.
        if (battleData!.Info.EndTime < 0) Notices.Insistent("title_notice", "routine_event_refress", "btn_ok").SetButtonCallbacks(expired);
        else if (battleData.IsActive) base.onClick();
    }

    protected override BattleData? GetBattleData() => battleData;

    void renderBoss(RoutineBattleData routine)
    {
        var kind = GameConfig.MonsterMap.findById(routine.MainConfig.MonsterBossID);
        BossPart.SetActive(kind != null);
        if (kind is null) return;

        var boss = MonsterModel.CreateLv1MonsterModel(kind.DescId, "boss", MonsterOwnerType.Npc);
        boss.ResetLevel(routine.MainConfig.MonsterBosslevel, checkLimit: false);
        bossItem.setData(boss);
        // The boss is also written into the battle data; for an unknown boss the method has
        // returned above and these values stay as they were.
        routine.BossID = kind.DescId;
        routine.BossType = boss.Attribute;
        routine.BossLevel = routine.MainConfig.MonsterBosslevel;
    }

    void updateDisplay()
    {
        // A sequence left running would flip showEnergy a second time, out of step with the new
        // one.
        seq?.Kill();
        bool isActive = battleData!.IsActive;
        AchivedImg.Node.SetActive(!isActive);
        EnergyGroup.Alpha = isActive && showEnergy ? 1 : 0;
        TimeGroup.Alpha = isActive && !showEnergy ? 1 : 0;
        if (!isActive || !battleData.MainConfig.Countdown) return;

        // One turn takes 2 + 0.5 = 2.5 seconds; then the flag flips and the next turn starts with
        // the other group at full alpha.
        seq = this.Sequence().AppendPause(switchTime).Append((showEnergy ? EnergyGroup : TimeGroup).TweenAlpha(0, fadeTime)).OnComplete(() =>
        {
            showEnergy = !showEnergy;
            updateDisplay();
        });
    }
}
