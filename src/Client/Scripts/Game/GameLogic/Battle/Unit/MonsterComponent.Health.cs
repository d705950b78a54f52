/*
 * Keeps the unit's HP and tells the bar, the listeners and the battle about each change.
 * DoMonsterDamage settles the damage, shows it, lowers currentHP and raises the events; then the
 * unit either goes into Fall or takes its colour, a possible knock-back and its energy. AddHp is
 * the way up, and ChangeMaxHP shifts the current HP along with the maximum, which lives in
 * Data.HP. InitCurrentHP has to come before ResetHP for a unit that doesn't start at full HP.
 */
namespace Pembra;

// HP: hits, heals, the knock-back and the bar over its head.
public partial class MonsterComponent
{
    const int DreamLastHP = 10;

    public int CurrentHP => currentHP;
    /// <summary>
    /// The cast keeps the fraction: 50 of 200 gives 0.25, where whole numbers would give 0.
    /// </summary>
    public float CurrentHPPercent => (float)CurrentHP / MaxHP;
    public bool IsRaidBoss { get; private set; }
    public bool IsMonsterRaidBoss => IsRaidBoss;

    int MaxHP => Data.HP;
    public bool IsEndlessBoss => manager.IsEndlessType && IsEnemy && Data.IsCaptain;

    public void ResetHP()
    {
        // HP handed over by InitCurrentHP, such as what a raid boss has left, isn't filled up
        // again.
        if (!isHpInit) currentHP = MaxHP;
        Dead = false;
    }

    public void InitCurrentHP(int hp)
    {
        isHpInit = true;
        currentHP = hp;
    }

    public void SetRaidBossState(int currentBossHP, float skillCD, bool isMultiAttack)
    {
        InitCurrentHP(currentBossHP);
        IsRaidBoss = true;
        m_isMultiAttack = isMultiAttack;
        skillCoolDown = skillCD;
        nextSkillAttackTime = 0;
    }

    public void UpdateMonsterHPModify() => ChangeMaxHP(MaxHP, Stat.HPModifer.Value);

    public void AddMonsterLevel(int level)
    {
        // Both are read before ResetLevel, which changes the card: the old maximum is needed to
        // shift the current HP, and the skill's level to count on from. A skill at level 3 goes to
        // 5 when level is 2.
        int before = MaxHP, skillLevel = Data.SkillLevel;
        Data.ResetLevel(Data.Level + level, checkLimit: false);
        if (Data.HasSkill()) Data.SkillLevel = skillLevel + level; // an enemy's skill has a level of its own
        ChangeMaxHP(before, Stat.HPModifer.ChangeBaseValueAndModify(MaxHP));
    }

    public void DoMonsterDamage(DamageData damageData, DamageColorType damageColor)
    {
        if (!isInBattle || manager.BattleEndFlag) return;

        int before = CurrentHP;
        int damage = manager.IsDreamBattle() ? handleDamageInDreamBattle(damageData) : damageData.Damage;
        // A hit equal to the remaining HP is enough to fell the unit.
        bool falls = before <= damage;
        bool killed = falls && IsEnemy;
        var overHead = MonsterHPBar.GetWorldPos(this);
        if (killed && damageData.isSkillAttack)
        {
            BattleUIHelper.CreateSkillKillTips(overHead, isLast: false);
            damageColor = DamageColorType.SkillKilled;
        }
        BattleUIHelper.CreateDamageTips(overHead, damage, damageData.Type, damageColor, killed);
        currentHP = Math.Max(0, before - damage);
        // Listeners get the HP really lost, as a negative number: a hit of 50 on 30 HP reports
        // -30, though the tip shows 50.
        Affected?.Invoke(damageData, CurrentHP - before);
        if (!Dead) hpBar?.ShowBar(true);
        if (damage >= 1) RaiseDamage(falls);
        // A hit on a unit that already lies there shows its number and reaches the listeners but
        // ends here, so it can't fall twice.
        if (Dead) return;

        if (falls)
        {
            // currentHP is lowered by now, so whether the unit was unhurt has to be told from the
            // value before the hit.
            Fall(damageData, damage, wasUnhurt: before >= MaxHP);
            return;
        }
        PostDamageData(damage);
        SetDamageColor();
        if (damageData.isSkillAttack) CheckDamageInteruptAction(damage);
        AddEnergy(BattleDamageHelper.CalculateDamageEnergy(damage, CurrentHP));
    }

    public void AddHp(DamageData hpData, bool useSFX)
    {
        int before = CurrentHP;
        AddHp(hpData.Damage, hpData.Type, useSFX: true);
        Affected?.Invoke(hpData, CurrentHP - before);
    }

    public void AddHp(int hp, CriticleType critical, bool useSFX)
    {
        if (hp <= 0 || Dead || manager.BattleEndFlag || CurrentHP == MaxHP) return;

        if (useSFX) MusicManager.PlayBattleSFX("SFX_Heal_Hit", manager.VFXLayer, false);
        // Stops at the maximum, while the tip and PostAddHPData get the full amount: 30 on 90 of
        // 100 HP gives 100 and still shows 30.
        currentHP = Math.Min(CurrentHP + hp, MaxHP);
        BattleUIHelper.CreateAddHPTips(MonsterHPBar.GetWorldPos(this), hp, critical);
        hpBar?.ShowBar(true);
        PostAddHPData(hp);
        RaiseHpChange(isDead: false);
    }

    /// <summary>The breather between two waves.</summary>
    public void AddMonsterWaveReward()
    {
        AddHp((int)(GameConst.WaveRecover * MaxHP), CriticleType.NONE, useSFX: false);
        AddEnergy((int)(GameConst.WaveRecover * Data.CastEnergy));
    }

    public virtual void PostDamageData(int damage) { }

    public virtual void PostAddHPData(int hp) { }

    public void RaiseDamage(bool isDead)
    {
        MonsterDamage?.Invoke();
        RaiseHpChange(isDead);
    }

    public void RaiseHpChange(bool isDead)
    {
        MonsterHpChange?.Invoke();
        RaiseBossHPChange(isDead);
    }

    public void RaiseBossHPChange(bool isDead) => bossHPChange?.Invoke(isDead);

    /// <summary>
    /// Holds one callback: a new one replaces the last, and null removes it.
    /// </summary>
    public void SetEndlessBossAction(Action<bool>? callback) => bossHPChange = callback;

    /// <summary>A skill's hit knocks the unit back and breaks off what it was doing. One that can't move isn't moved.</summary>
    public virtual void CheckDamageInteruptAction(int damage)
    {
        bool stands = IsDreamBattleBoss || IsPVPFlag || Dead || IsFrozen || anim.CurrentAnimState == MonsterAnimationState.Stun;
        if (stands || currentState == MonsterActionState.Interrupt_Damage_Action) return;

        // Changed before the action is broken off: should that report completion,
        // CastCommonActionComplete no longer finds Cast_Action and doesn't start the unit's timer
        // again.
        currentState = MonsterActionState.Interrupt_Damage_Action;
        InterruptCurrentAction();
        Play(MonsterAnimationState.Push_Back);
    }

    public void HitBackHandler()
    {
        // A unit that has gone into another state since, by dying for example, isn't put back on
        // its feet.
        if (currentState == MonsterActionState.Interrupt_Damage_Action) SetStandBy();
    }

    /// <summary>Melee units take a little less damage, ranged units a little more.</summary>
    public virtual void AddGlobalShieldData()
    {
        if (FTUEManager.IsNewUser) return;

        float percent = GetGlobalShieldData() * Data.Profession switch { Profession.Ranged => 1, Profession.Melee => -1, _ => 0 };
        // Needs SetRaidBossState to have run. For a raid boss the share by profession is thrown
        // away, and a modifier is added just in a multi-attack battle.
        if (IsRaidBoss)
        {
            Data.Critical = 15;
            Stat.ShieldModifer.SetIgnoreShieldLimit();
            percent = m_isMultiAttack ? GameConst.EventRaidBossDamage : 0;
        }
        if (percent != 0) Stat.ShieldModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, percent));
    }

    public float GetGlobalShieldData() => GameConst.BattleGlobalShield * (IsPVPFlag ? GameConst.PVPDisCutRate : 1);

    public void CreateHpBar()
    {
        // Without a bar hpBar stays null, which is why its users ask first; such a boss reports
        // its HP through bossHPChange.
        if (IsEndlessBoss) return;

        hpBar = MonsterHPBar.Create(this);
        hpBar.HideBar();
        hpBar.ShowEnemyBar(IsEnemy);
        if (IsEnemy && Data.IsCaptain) hpBar.Node.LocalScale = new(1.2f, 1.2f, 1);
    }

    void DisposeHpBar()
    {
        if (hpBar.IsAlive()) hpBar.Dispose();
        hpBar = null;
    }

    // The end of an HP bonus takes no life, and gives none back to the fallen.
    void ChangeMaxHP(int before, float after)
    {
        // Written first, because MaxHP in the next line reads it. With 80 of 100 HP a new maximum
        // of 150 gives 130, and going back gives 80; with 30 of 150, going back to 100 would give
        // -20 and so leaves 1.
        Data.HP = (int)after;
        if (!Dead) currentHP = Math.Max(1, CurrentHP + MaxHP - before);
    }

    // The dream's boss never dies, and the dreamers only by its skill.
    int handleDamageInDreamBattle(DamageData hit)
    {
        // When the caster can't be found any more, the hit doesn't count as the boss's skill.
        bool byBossSkill = hit.isSkillAttack && MonsterManager.Instance.GetMonster(hit.CasterKey)?.IsDreamBattleBoss == true;
        bool isProtected = FTUEMonsterHelper.IsInitMonster(Data) ? !byBossSkill : FTUEMonsterHelper.IsDreamBattleBoss(Data);
        // A protected unit on 200 HP takes 190 from a hit of 500 and keeps 10; with 10 HP or less
        // such a hit takes nothing. Smaller hits go through unchanged.
        return isProtected && hit.Damage >= CurrentHP ? Math.Max(0, CurrentHP - DreamLastHP) : hit.Damage;
    }
}
