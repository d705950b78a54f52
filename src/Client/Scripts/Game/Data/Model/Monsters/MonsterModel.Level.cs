/*
 * Turns a card's level, experience and exceed count into its attack, HP, skill level, strength and
 * sell price. Setting Exp works out a level and hands it to Level, which goes through ResetLevel
 * to DoResetLevel; there the stats are recalculated, and UpdateMonsterData then adds what the
 * slots give. The level limit is read from ExceedTime, so the exceed count has to be set before
 * the level. DoResetLevel reads Config, so the card needs a table row.
 */
namespace Pembra;

// Level, experience and exceed count, and the numbers that follow from them.
public partial class MonsterModel
{
    public int Level
    {
        get => _level;
        set => ResetLevel(value, checkLimit: true);
    }

    public long Exp
    {
        get => exp;
        set
        {
            // The field starts at -1, so a first value of 0 passes this test and is still worked
            // out.
            if (value == Exp) return;

            (int level, exp) = CardRules.LevelOfExperience(value, GetCardLevelLimit(), GameConfig.Tables.CardLevels);
            Level = level;
        }
    }

    public int SkillLevel
    {
        get => _skLevel;
        set
        {
            _skLevel = value;
            // Goes through the field, so that a skill not yet asked for isn't built here; Skill
            // creates it later with the SkillLevel of that moment.
            skill?.Level = value;
        }
    }

    /// <summary>
    /// A maxLv of 50 with 2 exceeds gives 50 + 2 * 5 = 60.
    /// </summary>
    public static int GetCardLevelLimit(int maxLv, int exceedTime) => maxLv + exceedTime * LevelPerExceed;

    public static int CalculateAttackFromSimData(int value) =>
        CardRules.Attack(value, GameConst.AttackRateA, GameConst.AttackRateB, GameConst.AttackRateC);

    public void ResetLevel(int newLevel, bool checkLimit)
    {
        // An unchanged level is skipped, so after a change to MonsterConfig alone DoResetLevel has
        // to be called directly to refresh the stats.
        if (newLevel != Level) DoResetLevel(newLevel, checkLimit);
    }

    /// <summary>The level is stored as given; the limit only caps the numbers.</summary>
    public void DoResetLevel(int newLevel, bool checkLimit)
    {
        if (newLevel < 0) return;

        _level = newLevel;
        // With a limit of 60, a newLevel of 65 stays 65 in _level, while attack, HP and skill
        // level become those of 60.
        int level = checkLimit ? Math.Min(newLevel, GetCardLevelLimit()) : newLevel;
        SimLvAttack = GetLevelData(MonsterConfig.baseATK, MonsterConfig.maxATK, level);
        Attack = CalculateAttackFromSimData(SimLvAttack);
        UpdateHP(level);
        // Has to follow UpdateHP, which sets HP; a scale from SetMonsterHP is thereby part of
        // SimLvHP too.
        SimLvHP = HP;
        Defense = 0;
        // The table holds thousandths here and hundredths for Chit: 1500 becomes 1.5, and a Chit
        // of 25 becomes 0.25.
        Speed = (int)MonsterConfig.Speed / 1000f;
        Critical = (int)MonsterConfig.Chit / 100f;
        if (HasSkill()) SkillLevel = level;
        UpdateMonsterData();
    }

    public void SetLevelData(int newLevel, int exceedTimes)
    {
        ExceedTime = exceedTimes;
        Level = newLevel;
    }

    public void DoSetLevelData(int newLevel, int exceedTimes)
    {
        ExceedTime = exceedTimes;
        DoResetLevel(newLevel, checkLimit: true);
    }

    public void SetAlbumData(int newLevel, int exceedTimes) => SetLevelData(newLevel, exceedTimes);

    public void UpdateSkillLevel(int newSkillLevel) => SkillLevel = newSkillLevel;

    /// <summary>True when the level changed.</summary>
    public bool AddExp(int mExp)
    {
        int before = Level;
        Exp += mExp;
        return Level != before;
    }

    public int GetExceedTime()
    {
        // Reading also writes the cap back: a stored 6 becomes 4.
        if ((int)ExceedTime > ExceedTimeLimit) ExceedTime = ExceedTimeLimit;
        return ExceedTime;
    }

    public int GetCardLevelLimit() => GetCardLevelLimit(Config.MaxLevel, GetExceedTime());

    public bool IsCardReachLevelLimit() => Level == GetCardLevelLimit();

    public bool IsCardReachExceedLimit() => (int)ExceedTime >= ExceedTimeLimit;

    public bool IsCardReachFullRank(bool fullExceed) => IsCardReachLevelLimit() && (!fullExceed || IsCardReachExceedLimit());

    /// <summary>What this card would be with that experience and exceed count; attack is the shown value, before its formula.</summary>
    public void SimulateMergeData(ref long fExp, out int fLevel, out int attack, out int levelLimit, out int hp, int fExceed)
    {
        // The card itself isn't changed, and fExceed is used as given, without the cap of
        // GetExceedTime.
        levelLimit = GetCardLevelLimit(Config.MaxLevel, fExceed);
        (fLevel, fExp) = CardRules.LevelOfExperience(fExp, levelLimit, GameConfig.Tables.CardLevels);
        attack = GetLevelData(Config.BaseAtk, Config.MaxAtk, fLevel);
        hp = GetLevelData(Config.BaseHp, Config.MaxHp, fLevel);
    }

    public int GetAttackInBattle() => GetAttackWithFlag(BattleManager.InPvPBattle);

    public int GetAttackWithFlag(bool flag) => flag ? (int)MathF.Floor((int)Attack * GameConst.PVPDisCutRate) : (int)Attack;

    public void SetMonsterHP(float scale)
    {
        HasMonsterHPScale = true;
        MonsterHPScale = scale;
        // Only HP takes the scale at once; SimLvHP and SimHP follow at the next DoResetLevel.
        UpdateHP(Level);
    }

    public int GetStrength()
    {
        double skillPoints = 0;
        if (Skill != null)
            skillPoints = CardRules.SkillPoints(Skill.Config, SkillLevel, Skill.LinkEffect != null, GameConst.TeamStrTargetMultiplier);

        float share = 0, points = 0;
        foreach (var row in GetSlotList()?.SelectMany(slot => slot.configList) ?? [])
        {
            share += row.GetSlotSTRData(isPercent: true);
            points += row.GetSlotSTRData(isPercent: false);
        }
        return CardRules.Strength(SimAttack, SimHP, skillPoints, share, points);
    }

    public void GetSellPrice(out int coinPrice, out int appleCoinPrice) =>
        (coinPrice, appleCoinPrice) = CardRules.SellPrice(Config, Level, GetExceedTime(), GameConfig.Tables);

    /// <summary>
    /// Rarity counts from 1 and the list from 0, so rarity 3 reads entry 2.
    /// </summary>
    public int GetEnergyCost() => GameConst.CardEnergyCosts[Rarity - 1];

    public void SaveMonsterBattleData()
    {
        baseHP = HP;
        baselv = Level;
    }

    public void ResetBattleMonsterData()
    {
        // SaveMonsterBattleData must have run before, or the saved values are still 0. If the
        // level hasn't changed, ResetLevel does nothing and this HP stands; otherwise HP is worked
        // out again for the saved level.
        HP = baseHP;
        ResetLevel(baselv, checkLimit: false);
    }

    public int GetBattleInitLV() => baselv;

    int GetLevelData(int baseData, int maxData, int level) => CardRules.AtLevel(baseData, maxData, level, Config.MaxLevel);

    void UpdateHP(int level)
    {
        int hp = GetLevelData(MonsterConfig.baseHP, MonsterConfig.maxHP, level);
        // MathF.Round takes a half to the even neighbour: a scale of 0.5 on 101 gives 50.5 and so
        // 50.
        HP = HasMonsterHPScale ? (int)MathF.Round(MonsterHPScale * hp) : hp;
    }
}
