/*
 * Shows one unit's state on its card and turns presses into a cast or an explanation. Frame polls
 * the unit for HP and cost, works out whether the skill can be cast, and calls SetSkillCastState
 * only when that changes; the player's points also arrive by event. Cast checks everything again
 * at the tap. In the dream battle a card that becomes ready may stop the battle for a guide, and
 * the tap on it resumes the battle.
 */
namespace Pembra;

/// <summary>A unit's card in the HUD: its HP and its skill's cost. A tap casts the skill, a long press explains it.</summary>
public class MonsterUIController : BaseView, IPressHandler
{
    const float DangerShare = 0.2f, FaintestBlink = 0.1f, StrongestBlink = 0.5f;
    const float LongPress = 0.5f;
    const string TeachingMonster = "47";

    public MonsterRawImage HeadIcon = null!;
    public Button Btn = null!;
    public MonsterUIPoint[] SkillPoints = null!;
    public SceneObject MonsterInfoGO = null!, SkillReadyEffect = null!, DeadBar = null!;
    public ProgressPercentBar HpBar = null!;
    public Image Border = null!, MonsterProfession = null!, colorMask = null!, skillDisableState = null!;

    MonsterComponent? monster;
    bool PointEnough, castSkillFlag, isDanger;
    bool bossSkill, tipEnd;
    /// <summary>
    /// -1 is no real cost, so the first UpdateSkillPoint draws the dots even for a cost of 0.
    /// </summary>
    int currentHP, currentPoint = -1;
    /// <summary>
    /// The sign of alphaSetp is the direction of the blink, and Blink turns it at either end.
    /// </summary>
    float currentAlpha, alphaSetp = 0.03f;
    bool longPressTriggered;
    double timePressStarted;

    public MonsterComponent? Monster
    {
        get => monster;
        set
        {
            monster = value;
            // Without an existing monster the pictures stay as they were.
            if (value?.Data is not { IsMonsterExsit: true } card) return;
            HeadIcon.SetIDData(card.Config.AssetID);
            MonsterProfession.Sprite = card.Config.GetMonsterProBigSpriteInBattle();
            Border.Sprite = SpritesCache.GetSpriteFrame($"Share3_{card.Attribute}MonsterTypeExceed") ?? Border.Sprite;
            // A missing PlayerController makes the comparison with null false, so the skill counts
            // as not payable.
            PointEnough = manager.PlayerController?.CurrentPoint >= value.CurrentCastPoint;
        }
    }

    static BattleManager manager => BattleManager.Instance;
    static bool IsAutoCast => manager.PlayerController?.IsAutoCast == true;
    bool IsStarter => monster != null && FTUEMonsterHelper.IsInitMonster(monster.Data);

    public override void Init()
    {
        ShowSkillReadyEffect(false);
        Btn.Interactable = false;
        DeadBar.SetActive(false);
        if (BattleManager.playType != PlayType.ENERGY) NotificationCenter.UpdatePlayerSkillPoint += UpdatePlayerSkillPoint;
        ShowCost(0);
    }

    public override void OnEnter()
    {
        base.OnEnter();
        MonsterInfoGO.SetActive(true);
        SetSkillCastState(false);
    }

    public override void ConfigListeners()
    {
        Btn.Click += Cast;
        NotificationCenter.LockMonsterSkill += LockMonsterSkill;
        NotificationCenter.ShowMessageTip += ShowMessageTip;
        NotificationCenter.HideMessageTip += HideMessageTip;
    }

    public override void RemoveListeners()
    {
        Btn.Click -= Cast;
        NotificationCenter.LockMonsterSkill -= LockMonsterSkill;
        NotificationCenter.ShowMessageTip -= ShowMessageTip;
        NotificationCenter.HideMessageTip -= HideMessageTip;
    }

    public override void OnExit() => NotificationCenter.UpdatePlayerSkillPoint -= UpdatePlayerSkillPoint;

    protected override void Frame()
    {
        if (isDanger) Blink();
        if (monster?.Stat == null || !BattleManager.isLoad) return; // a unit has no HP until it has started

        UpdateHP(monster.CurrentHP);
        UpdateSkillPoint();
        // Worked out after the two updates above, so it uses this frame's HP and cost.
        bool isReady = PointEnough && monster is { HasSkill: true, SkillActionEnabled: true, IsSkillAnimPlaying: false, Dead: false };
        if (isReady != castSkillFlag) SetSkillCastState(isReady);
        // Holding for more than half a second explains the skill. Explain clears the flag, so one
        // press does it once.
        if (longPressTriggered && Clock.RealTime - timePressStarted > LongPress) Explain(monster);
        // Lets go of a unit that is dead for good, after UpdateHP has drawn its death. From then
        // on Frame stops at its null test and Cast does nothing.
        if (monster.Dead && !monster.CanRespawn && !manager.CanPlayerRevived) monster = null;
    }

    public void PointerDown(PointerEvent pointer)
    {
        longPressTriggered = true;
        timePressStarted = Clock.RealTime;
    }

    public void PointerUp(PointerEvent pointer)
    {
        longPressTriggered = false;
        if (!IsAutoCast) manager.HUD?.SkillTip.Hide();
    }

    public void ShowSkillReadyEffect(bool value) => SkillReadyEffect.SetActive(value && !manager.Rules.CastsByItself);

    public void UpdateHP(int hp)
    {
        if (hp == currentHP || monster == null) return;
        currentHP = hp;
        bool isAlive = hp > 0;
        HpBar.Set(monster.CurrentHPPercent);
        // 15 of 100 HP blinks, 30 of 100 doesn't, and a dead unit stops blinking.
        SetDanger(isAlive && monster.CurrentHPPercent <= DangerShare);

        // Set both ways, because a unit may get up again.
        HeadIcon.Color = isAlive ? Color.White : Color.Grey;
        HeadIcon.Grey = Border.Grey = !isAlive;
        DeadBar.SetActive(!isAlive);
        ShowCost(isAlive ? currentPoint : 0);
        MonsterManager.Instance.UpdatePlayerMonsterHPState();
    }

    public void UpdateSkillPoint()
    {
        if (monster == null || monster.CurrentCastPoint == currentPoint) return;
        currentPoint = monster.CurrentCastPoint;
        PointEnough = manager.PlayerController?.CurrentPoint >= currentPoint;
        // A dead unit shows no cost, but currentPoint keeps it, so UpdateHP can draw it again when
        // the unit gets up.
        ShowCost(monster.Dead ? 0 : currentPoint);
    }

    /// <summary>
    /// With no monster the cost is null and the comparison is false.
    /// </summary>
    void UpdatePlayerSkillPoint(int points) => PointEnough = points >= monster?.CurrentCastPoint;

    void SetSkillCastState(bool castable)
    {
        castSkillFlag = Btn.Interactable = castable;
        skillDisableState.Node.SetActive(!castable);
        ShowSkillReadyEffect(castable && !manager.IsBattleEnd);
        // Asks for the effect that is really visible, so no guide starts when the battle has ended
        // or skills are cast without a tap.
        if (SkillReadyEffect.ActiveSelf) CheckGuide();
    }

    void Cast()
    {
        // IsBlockedByGuide has to come last here and before the next line: it isn't a mere test
        // but resumes the battle that a guide stopped. Asked later, the tap would fail on
        // IsBattleStop; asked earlier, a card that isn't ready could use up the guide's step.
        if (monster == null || !castSkillFlag || IsBlockedByGuide()) return;
        if (manager.BattleLocked || manager.IsBattleStop || manager.Rules.CastsByItself) return;
        if (monster.CurrentState == MonsterActionState.Cast_SkillAction || !monster.SkillActionEnabled || !monster.CanClickCastSkill)
            return;

        // Locks the card at once, so a second tap can't cast before Frame has looked at the unit
        // again.
        SetSkillCastState(false);
        MusicManager.PlayUISound("ui_skill_pressed");
        monster.CastSkillAction(null);
        NotificationCenter.RaiseBattleHeroClick();
    }

    void Explain(MonsterComponent unit)
    {
        longPressTriggered = false;
        if (!unit.Dead && !IsAutoCast) manager.HUD?.SkillTip.Show(unit);
    }

    void ShowCost(int dots)
    {
        for (int i = 0; i < SkillPoints.Length; i++) SkillPoints[i].SetVisible(i < dots);
    }

    void SetDanger(bool danger)
    {
        if (danger == isDanger) return;
        isDanger = danger;
        // Starts at the faint end of the blink, or clears the mask when the danger is over.
        colorMask.Alpha = currentAlpha = danger ? FaintestBlink : 0;
    }

    void Blink()
    {
        // Clamping lands exactly on an end, which the next line needs to turn the direction. With
        // Clock.Thirtieths at 1, the way from 0.1 to 0.5 takes 14 steps of 0.03.
        colorMask.Alpha = currentAlpha = Math.Clamp(currentAlpha + alphaSetp * Clock.Thirtieths, FaintestBlink, StrongestBlink);
        if (currentAlpha is <= FaintestBlink or >= StrongestBlink) alphaSetp = -alphaSetp;
    }

    // In the tutorial's dream the cards teach their own use.
    void LockMonsterSkill() => bossSkill = true;

    void ShowMessageTip()
    {
        if (!IsStarter) return;
        SetGuideModuleKey(GuideConst.M_BATTLE_WAVE1_TIP);
        WaitForGuide();
    }

    void HideMessageTip()
    {
        if (IsStarter) manager.ResumeBattle();
        tipEnd = true;
    }

    void CheckGuide()
    {
        if (manager.GetDreamBattle() is not { } dream || monster?.Data.DescId != TeachingMonster) return;
        if (!dream.CanFirstGuide && !dream.CanSecondGuide) return;
        // While both steps are open, the first one goes before the second.
        SetGuideModuleKey(dream.CanFirstGuide ? GuideConst.M_BATTLE_WAVE1_SKILL1 : GuideConst.M_BATTLE_WAVE1_SKILL2);
        AddGuide(GuideConst.T_BATTLE_WAVE_SKILL_SELECT, Node);
        WaitForGuide();
    }

    void WaitForGuide()
    {
        IsModuleReady = true;
        manager.StopBattle();
    }

    // The tap that a guide asks for also lets the dream go on.
    bool IsBlockedByGuide()
    {
        if (manager.GetDreamBattle() is not { } dream) return false;
        // Asked before tipEnd, so a locked skill stays locked after the tip has ended.
        if (bossSkill) return true;
        if (tipEnd) return false;
        // While the guide isn't up yet or offers no place to touch, the tap is swallowed and the
        // battle stays stopped.
        if (!IsModuleReady || !FTUELayerManager.HasTouchRect) return true;
        if (dream.CanFirstGuide) dream.WaitWave1ForNextDrop();
        else if (dream.CanSecondGuide) dream.WaitWave1ForNextTip();
        manager.ResumeBattle();
        return false;
    }
}
