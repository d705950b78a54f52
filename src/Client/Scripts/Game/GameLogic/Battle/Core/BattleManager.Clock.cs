namespace Pembra;

/// <summary>The names are the speed button's captions, not the factors.</summary>
public enum SpeedType { NONE, NORMAL, SPEEDX2, SPEEDX3, SPEEDX4 }

// Speed, pause and lock. A pause stops the components and the clock; a lock stops the clock and the units' decisions.
public partial class BattleManager
{
    const float MoveInDelay = 0.85f;
    const float RandomBonusDelay = 0.2f;

    public float Speed => speed;
    public float DeltaTime => Clock.FrameTime * speed;
    public bool IsBattleStop => isBattleStop;
    public bool IsBattleEnd => isBattleEnd;
    public bool IsTimeOut { get; private set; }

    public bool BattleLocked
    {
        get => _battleLocked;
        set
        {
            _battleLocked = value;
            NotificationCenter.RaiseBattleLocked(value);
        }
    }

    /// <summary>The seconds left; in an endless run, the seconds played.</summary>
    public float CurrentTime
    {
        get => m_currentTime;
        set => m_currentTime = value;
    }

    /// <summary>The time limit.</summary>
    public float BattleTime
    {
        get => m_BattleTime;
        set => m_BattleTime = value;
    }

    protected override void Frame()
    {
        if (isBattleStop || battleHUD == null || isBattleEnd) return;

        if (!_battleLocked && UpdateBattleTime(battleHUD)) UpdateMoveInTimer();
        if (!Rules.HasTimeLimit && !isBattleStop) UpdateEndlessTime(battleHUD);
    }

    /// <summary>The real seconds that so many battle seconds take.</summary>
    public static float ConverTime(float ctime) => ctime / Instance.speed;

    public static string GetFormatTime(int usetime) => Numbers.Time(usetime);

    public SpeedType GetSpeedType() => currentSpeedType;

    public void ChangeSpeed(SpeedType stype)
    {
        if (stype == currentSpeedType) return;

        currentSpeedType = stype;
        ChangeSpeed(stype switch { SpeedType.SPEEDX2 => 1.65f, SpeedType.SPEEDX3 => 2.4f, SpeedType.SPEEDX4 => 3.2f, _ => 1 });
    }

    public void ChangeSpeed(float factor)
    {
        speed = factor;
        ChangeForceSpeed(factor);
    }

    /// <summary>Changes the speed of all that moves, but not of the clock: slow motion.</summary>
    public void ChangeForceSpeed(float playSpeed)
    {
        for (int i = 0; i < baseComponents.Count; i++) baseComponents[i].ChangeBattleSpeed(playSpeed);
    }

    public void StopBattle()
    {
        isBattleStop = true;
        for (int i = 0; i < baseComponents.Count; i++) baseComponents[i].Stop();
    }

    public void ResumeBattle()
    {
        isBattleStop = false;
        for (int i = 0; i < baseComponents.Count; i++) baseComponents[i].Resume();
    }

    public void InitBattleTime(float time) => CurrentTime = BattleTime = time;

    /// <summary>Sets the time left and arms the timer that releases a new wave.</summary>
    public void resetBattleTime(float time)
    {
        CurrentTime = time;
        moveInTime = 0;
        isMoveInFlag = true;
    }

    /// <summary>The seconds used.</summary>
    public float GetBattleTime() => BattleTime - CurrentTime;

    public bool IsQuickWin() => GetBattleTime() < BattleTime / 3;

    public bool GetBuffCheckQuickWin() => IsQuickWin();

    public void SetBattleEnded()
    {
        isBattleEnd = true;
        BattleUIHelper.RemoveAllBuffTips();
        battleHUD?.HideAllSkillReady();
    }

    public void AddBaseComponent(BaseComponent item) => baseComponents.Add(item);

    public void RemoveBaseComponent(BaseComponent item) => baseComponents.Remove(item);

    public void ClearBaseComponents() => baseComponents.Clear();

    // False when the time has just run out. The mode decides whether that is the end.
    bool UpdateBattleTime(BattleHUD hud)
    {
        if (!Rules.HasTimeLimit || IsTimeOut) return true;

        float left = CurrentTime - DeltaTime;
        CurrentTime = left;
        if (left > 0)
        {
            hud.UpdateBattleTime((int)left / 60, (int)left % 60);
            return true;
        }
        IsTimeOut = true;
        NotificationCenter.RaiseBattleTimeOut();
        return false;
    }

    void UpdateMoveInTimer()
    {
        if (!isMoveInFlag) return;

        moveInTime += DeltaTime;
        if (currentBattle?.MonsterMoveInOrder != MoveInOrder.Same) return;

        if (moveInTime > MoveInDelay)
        {
            moveInTime = 0;
            isMoveInFlag = false;
            NotificationCenter.RaiseMonsterMoveIn();
        }
        else if (moveInTime > RandomBonusDelay && isRandomBonus)
        {
            isRandomBonus = false;
            NotificationCenter.RaiseBattleShowRandomBonus();
        }
        else if (moveInTime > 0 && isFixBonus)
        {
            isFixBonus = false;
            isRandomBonus = true;
            NotificationCenter.RaiseBattleShowFixBonus();
        }
    }

    // A run is timed in real seconds, whatever the speed.
    void UpdateEndlessTime(BattleHUD hud)
    {
        int before = (int)CurrentTime;
        float played = CurrentTime + Clock.FrameTime;
        CurrentTime = played;
        int seconds = (int)played;
        if (seconds != before || seconds == 0) hud.UpdateEndlessBattleTime(GetFormatTime(seconds));
    }
}
