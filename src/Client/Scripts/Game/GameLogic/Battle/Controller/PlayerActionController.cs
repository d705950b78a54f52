/*
 * Runs one battle side's skill points: they come in over time and from drops, are capped, and are
 * spent by automatic casting. A factory method puts the controller in a container, whose unpaused
 * frames drive OnUpdate; OnInit has to run first, as it sets the cap. StartUp opens a wave and
 * Stop halts it. In between, a frame advances the point timer and then either the opening wait or
 * the search for a skill to cast. The controllers of both sides hear the same notifications, so
 * the handlers filter by side.
 */
namespace Pembra;

/// <summary>Keeps one side's skill points and, on automatic, casts the skill that is worth most.</summary>
public class PlayerActionController : BaseGameBehaviour
{
    const float CastCheckPeriod = 0.1f;
    const float DropGap = 0.2f;
    static readonly Vector3 TimerDropPoint = new(0, 500, 0);

    readonly List<MonsterComponent> units = [];
    BattleManager manager = null!;
    /// <summary>
    /// minNeedPoint holds the cheapest cast cost last found on this side. It lets
    /// CheckAutoCastSkill return before it scans the units.
    /// </summary>
    SafeInt MAX_SKILL_POINT, m_currentPoint, minNeedPoint = 1;
    SafeFloat m_waveAddPointTime;
    float Wait_Cast_Time, playerCastSkillCD;
    float currentWavePointTime, autoCastTimeStep, waitCastTimeStep, playerCDTime, pointTimeChange;
    bool waitFlag, startFlag, playerAutoCastCDFlag;

    public bool IsPlayer { get; private set; }
    public bool IsAutoCast { get; set; }
    /// <summary>Extra points at the start of every wave.</summary>
    public SafeInt WavePointBonus { get; set; }
    public float DeltaTime => manager.DeltaTime;

    /// <summary>Battle seconds from one timed point to the next.</summary>
    public float WaveAddPointTime
    {
        get => m_waveAddPointTime;
        set => m_waveAddPointTime = value;
    }

    public int CurrentPoint
    {
        get => m_currentPoint;
        set
        {
            // With a cap of 10, adding 3 to 9 points gives 10.
            int points = Math.Min(value, (int)MAX_SKILL_POINT);
            // An unchanged total raises no notification, so a full side that earns a point stays
            // silent.
            if (points == CurrentPoint) return;

            m_currentPoint = points;
            UpdatePointState();
        }
    }

    /// <summary>
    /// OnInit has already run inside Host by the time BattleManager.PlayerController is assigned.
    /// </summary>
    public static PlayerActionController CreatePlayerActionController() =>
        BattleManager.Instance.PlayerController = Host("PlayerAction", new() { IsPlayer = true });

    public static PlayerActionController CreateEnemyActionController() =>
        BattleManager.Instance.EnemyController = Host("EnemyAction", new() { IsAutoCast = true });

    /// <summary>
    /// Sorts in descending order: a unit worth 50 comes before one worth 30.
    /// </summary>
    public static int SortCompare(MonsterComponent a, MonsterComponent b) =>
        b.CurrentSkillEffectPoints.CompareTo(a.CurrentSkillEffectPoints);

    public override void OnInit()
    {
        manager = BattleManager.Instance;
        NotificationCenter.SkillPointAdding += AddSkillPoint;
        NotificationCenter.BattleHeroClick += ResetNextAutoSkillCast;
        MAX_SKILL_POINT = GameConst.MaxSkillPoints;
        Wait_Cast_Time = manager.Rules.AutoCastSeconds;
        WaveAddPointTime = manager.Rules.SkillPointSeconds;
        playerCastSkillCD = GameConst.SkillAiCD;
    }

    public override void Dispose()
    {
        NotificationCenter.SkillPointAdding -= AddSkillPoint;
        NotificationCenter.BattleHeroClick -= ResetNextAutoSkillCast;
    }

    public override void OnUpdate()
    {
        // While the battle is locked or no wave runs, the timers keep their values and go on from
        // there later.
        if (manager.BattleLocked || !startFlag) return;

        CheckWaveTimePoint();
        if (waitFlag)
        {
            waitCastTimeStep += DeltaTime;
            waitFlag = waitCastTimeStep < Wait_Cast_Time;
        }
        else if (IsAutoCast) CheckAutoCastSkill();
    }

    /// <summary>A wave begins. Only the player keeps points from the last one.</summary>
    public void StartUp()
    {
        // The opening wait starts anew with each wave, but a running cooldown after a cast carries
        // over.
        waitFlag = startFlag = true;
        waitCastTimeStep = autoCastTimeStep = currentWavePointTime = 0;
        if (!IsPlayer)
        {
            CurrentPoint = 0;
            // A gate of 1 makes the first scan happen as soon as the side has a point, whatever
            // the last wave's units cost.
            minNeedPoint = 1;
        }
    }

    public void Stop() => startFlag = false;

    public BattleSide GetSide() => IsPlayer ? BattleSide.LEFT : BattleSide.RIGHT;

    public List<MonsterComponent> GetMonsterList() => MonsterManager.Instance.GetMonsterList(GetSide(), doTarget: false);

    public List<MonsterComponent> GetActiveSkillMonsters() => GetMonsterList().FindAll(unit => unit.CanCastPointSkill(CurrentPoint));

    public void UpdatePointState()
    {
        if (IsPlayer) UpdateUIState();
    }

    public void UpdateUIState() => NotificationCenter.RaiseUpdatePlayerSkillPoint(CurrentPoint);

    public void UpdateMonsterSkillPointState()
    {
        UpdateUIState();
        UpdateMinNeedPoint();
    }

    public void AddSkillPoint(bool playerFlag, int count)
    {
        if (playerFlag == IsPlayer) CurrentPoint += count;
    }

    /// <summary>The side's first unit drops the wave's opening points, one after another.</summary>
    public virtual void InitWavePoint()
    {
        if (GetMonsterList() is not [var first, ..]) return;

        // At the cap the setter returns early and would never refresh the display, so it is done
        // here.
        if (CurrentPoint == (int)MAX_SKILL_POINT) UpdatePointState();
        // A negative base counts as zero before the bonus: -1 with a bonus of 2 gives 2 drops.
        int points = Math.Max(0, SkillPointHelper.InitWavePoints()) + WavePointBonus;
        // Three points are due at 0, 0.2 and 0.4 seconds, each passed through ConverTime.
        for (int i = 0; i < points; i++) StartRoutine(CreateNextDelayDroper(BattleManager.ConverTime(i * DropGap), first));
    }

    public IEnumerator CreateNextDelayDroper(float delayTime, MonsterComponent monster)
    {
        if (delayTime > 0) yield return Wait.Seconds(delayTime);
        // The unit may have died during the delay; its drop is then lost.
        if (monster.IsAlive()) monster.DropSkillPoint(initWave: true);
    }

    public void SetBossEndADDPointTime() => WaveAddPointTime = GameConst.SkillPointTimeCD * 0.5f;

    /// <summary>
    /// Adds the time, so a negative value shortens the interval. From 5, a call with -1 gives 4 and
    /// records -1; ResetWaveAddPointTime then passes +1, which restores 5 and brings the record to
    /// 0.
    /// </summary>
    public void MinusWaveAddPointTime(float time)
    {
        WaveAddPointTime += time;
        pointTimeChange += time;
    }

    /// <summary>Takes back what abilities have done to the pace of the points.</summary>
    public void ResetWaveAddPointTime() => MinusWaveAddPointTime(-pointTimeChange);

    public void SetBattleWaveDropPointTime(float pointTime)
    {
        // Restarting the count makes the next point due a full pointTime from now.
        currentWavePointTime = 0;
        WaveAddPointTime = pointTime;
    }

    public virtual void CheckAutoCastSkill()
    {
        // Counts on during the cooldown too, so a scan can follow at once when that ends.
        autoCastTimeStep += DeltaTime;
        if (playerAutoCastCDFlag)
        {
            playerCDTime += DeltaTime;
            if (playerCDTime < playerCastSkillCD) return;
            playerAutoCastCDFlag = false;
        }
        // The step isn't reset here, so a side short of points scans on the first frame it can
        // afford something.
        if (CurrentPoint < (int)minNeedPoint || autoCastTimeStep < CastCheckPeriod) return;

        MonsterComponent? best = null;
        foreach (var unit in MonsterManager.Instance.GetMonsterList(GetSide(), doTarget: false, units))
        {
            if (!unit.CanCastPointSkill(CurrentPoint)) continue;

            unit.CurrentSkillEffectPoints = unit.CalculSkillEffectPoints();
            // One pass finds the maximum; on a tie the earlier unit stays.
            if (best == null || SortCompare(unit, best) < 0) best = unit;
        }
        // False when no unit can cast, and also when the best skill is worth zero or less, so
        // points aren't spent on it.
        if (best?.CurrentSkillEffectPoints > 0)
        {
            best.CastSkillAction(null);
            HoldBack();
        }
        CheckAutoCastDone();
    }

    public void CheckAutoCastDone()
    {
        UpdateMinNeedPoint();
        autoCastTimeStep = 0;
    }

    /// <summary>The player cast by hand: the automatic caster leaves the points alone for a while.</summary>
    public void ResetNextAutoSkillCast()
    {
        // The click notification reaches the enemy's controller as well, which must not react to
        // it.
        if (!IsPlayer || !IsAutoCast) return;

        HoldBack();
        autoCastTimeStep = 0;
    }

    public void UpdateMinNeedPoint()
    {
        // A side without units keeps this highest cost as its gate.
        int cheapest = MonsterComponent.HighestCastPoint;
        foreach (var unit in MonsterManager.Instance.GetMonsterList(GetSide(), doTarget: false, units))
            cheapest = Math.Min(cheapest, unit.CurrentCastPoint);
        minNeedPoint = cheapest;
    }

    static PlayerActionController Host(string name, PlayerActionController controller)
    {
        new SceneObject(name, BattleManager.Instance.ActionControllersLayer).Add<BaseComponentContainer>().InitBehaviour(controller);
        return controller;
    }

    void HoldBack()
    {
        // Only the player gets a cooldown after a cast; for the enemy the flag stays false.
        playerAutoCastCDFlag = IsPlayer;
        playerCDTime = 0;
    }

    void CheckWaveTimePoint()
    {
        currentWavePointTime += DeltaTime;
        if (currentWavePointTime < WaveAddPointTime) return;

        // Time beyond the interval is dropped: 5.03 seconds against 5 restarts at 0, not at 0.03.
        currentWavePointTime = 0;
        // The player gets a drop on the field, while the enemy is credited directly.
        if (IsPlayer) SkillPointDroper.CreateTimerDroper(TimerDropPoint);
        else NotificationCenter.RaiseAddSkillPoint(false, 1);
    }
}
