/*
 * The object is filled in steps. SetWaves stores waves and time limit, SetPlayerTeam records the
 * team and weighs its leader's attribute against the boss's, and TakeStart adds the server's time,
 * bonus and drops. The order matters, because the bonus is granted by the raceOverType and
 * IsPureTeam that SetPlayerTeam leaves behind. ApplyTeamRepress later turns the same match-up into
 * a damage modifier for a unit, and GetWinStar counts the goals that were met.
 */
namespace Pembra;

/// <summary>How the leader's attribute stands against the boss's.</summary>
public enum RaceOverType { Repress = 1, Same, Counter }

/// <summary>What a battle is about: its waves and time limit, the facts about the player's team, and what earns stars.</summary>
public class BattleData
{
    /// <summary>By wave id, the places of the enemies that a skill killed.</summary>
    public Dictionary<string, List<string>> SkillKillList = [];
    public List<MonsterModel>? playerMonsters;

    /// <summary>Empty where a kind has only one battle.</summary>
    public string BattleId { get; set; } = "";
    public int BattleNumber => BattleId == "" ? 0 : ConfigNumber.Parse(BattleId);
    /// <summary>The price of one run, where the tables name one.</summary>
    public int Energy { get; set; }
    public List<WaveData> BattleWaves { get; set; } = [];
    public string? BossID { get; set; }
    public int BossLevel { get; set; }
    public int WaveCount { get; set; }
    public string BattleBG { get; set; } = "1";
    public MonsterAttribute LeaderType { get; set; }
    public MonsterAttribute BossType { get; set; }
    public int BattleTime { get; set; }
    /// <summary>The time limit in force.</summary>
    public int ServerBattleTime { get; set; }
    public string MonsterDropAbility { get; set; } = "";
    public RaceOverType raceOverType { get; set; } = RaceOverType.Same;
    public List<AbilityModel> AssistantAbilityWaveList { get; set; } = [];
    public List<AbilityModel> AssistantAbilityLastWaveList { get; set; } = [];
    public bool IsPVEMode { get; set; }
    public int CurrentTeamNo { get; set; }
    public List<string> CurrentTeamDesIDList { get; set; } = [];
    public bool QuickWin { get; set; }
    public bool NoDead { get; set; }
    public bool SkillKillEnd { get; set; }
    public bool TotalHPEnough { get; set; }
    public bool IsPureTeam { get; set; }
    public TeamRepressBonusData? BonusData { get; set; }
    public bool HasTeamRepressBonusData { get; set; }
    /// <summary>In percent; negative for a countered team.</summary>
    public float TeamDamageBonus { get; set; }

    public virtual bool CanUseRaceOver() => true;

    public virtual bool IsThreeStarCompletedBefore() => false;

    /// <summary>
    /// Needs at least one wave, since the background comes from the first. The limit in force
    /// starts as the table's own, until SetServerBattleTime replaces it.
    /// </summary>
    public virtual void InitBattleData()
    {
        WaveCount = BattleWaves.Count;
        ServerBattleTime = BattleTime;
        BattleBG = BattleWaves[0].GetBattleBG();
    }

    /// <summary>
    /// An id appears once for each enemy that has it, so duplicates stay in.
    /// </summary>
    public virtual List<string> GetAllIDS() => [.. BattleWaves.SelectMany(wave => wave.EnemiesData).Select(enemy => enemy.Id)];

    /// <param name="rewards">By wave id, then by the enemy's place.</param>
    public virtual void ParseDropPreviewData(Dictionary<string, Dictionary<string, Rpc.DropRewards>>? rewards)
    {
        // A wave without an entry is still called, with null for its rewards.
        foreach (var wave in BattleWaves) wave.ParseDropPreviewData(rewards?.GetValueOrDefault(wave.waveID));
    }

    public virtual void AddSkillKillEnemy(string? enemyKeyIndex)
    {
        // The key is split into wave and place: 3_2 adds place 2 under wave 3, and further parts
        // are ignored. A null key, or one without an underscore, records nothing.
        if (enemyKeyIndex?.Split('_') is not [var wave, var place, ..]) return;

        SkillKillList.TryAdd(wave, []);
        SkillKillList[wave].Add(place);
    }

    public void SetServerBattleTime(int serverTime) => ServerBattleTime = serverTime;

    /// <summary>What the server has decided at the start.</summary>
    public void TakeStart(Rpc.BattleControl? control, string? bonusId, Dictionary<string, Dictionary<string, Rpc.DropRewards>>? drops)
    {
        // Without a control block the limit set earlier stays in force.
        if (control != null) SetServerBattleTime(control.BattleDurationInSecond);
        SetTeamRepressData(bonusId);
        ParseDropPreviewData(drops);
    }

    /// <param name="index">Counted from 1.</param>
    public WaveData GetCurrentWaveData(int index) => BattleWaves[index - 1];

    /// <summary>
    /// One star for each of three goals, so 0 to 3. SkillKillEnd is not among them.
    /// </summary>
    public int GetWinStar() => (NoDead ? 1 : 0) + (QuickWin ? 1 : 0) + (TotalHPEnough ? 1 : 0);

    /// <summary>True when the team is of one attribute that beats the boss's, which earns a random bonus.</summary>
    public bool SetPlayerTeam(List<MonsterModel> players, int teamNo, bool ignoreRaceOver, bool isPve)
    {
        ClearBattleData();
        SetPlayerTeamNo(teamNo, isPve);
        // An empty team has no captain to compare. Clearing has already set IsPureTeam to false,
        // so no random bonus can follow.
        if (players.Count == 0) return false;

        players[0].IsCaptain = true;
        IsPureTeam = MonsterHelper.IsPureTeam(teamNo);
        // Must be set before the next step, which gives abilities to the first card of this list.
        // The list itself is kept, not a copy.
        playerMonsters = players;
        AddAssistantAbilityToLeader();
        MonsterDropAbility = AbilityActionHelper.CalculMonsterDropAbility(players);
        SetPlayerLeader(players[0], ignoreRaceOver);
        return TeamRepress() && IsPureTeam;
    }

    public void SetPlayerTeamNo(int teamNo, bool isPve)
    {
        CurrentTeamNo = teamNo;
        IsPVEMode = isPve;
        CurrentTeamDesIDList = Player.Instance.Team.GetTeamAllDesID(teamNo, isPve);
    }

    public void SetPlayerLeader(MonsterModel leader, bool ignoreRaceOver)
    {
        LeaderType = leader.Attribute;
        // Set before the early return, so a battle that ignores attributes, or whose boss isn't in
        // the tables, counts as even and doesn't keep the last team's result.
        raceOverType = RaceOverType.Same;
        if (ignoreRaceOver || GameConfig.GetMonster(BossID ?? "") is not { } boss) return;

        BossType = (MonsterAttribute)boss.Attr;
        raceOverType = MonsterManager.CompareMonsterType(LeaderType, BossType) switch
        {
            > 0 => RaceOverType.Repress,
            < 0 => RaceOverType.Counter,
            _ => RaceOverType.Same,
        };
    }

    public void AddAssistantAbilityToLeader()
    {
        // Relies on SetPlayerTeamNo having stored the team number and the mode, which choose the
        // assistant team to read.
        var assistants = Player.Instance.Team.GetTeam(CurrentTeamNo, IsPVEMode ? TeamType.pveSub : TeamType.pvpSub, isClone: true);
        foreach (var assistant in assistants) assistant.CloneBattleSlotFromCache();

        var abilities = assistants.SelectMany(assistant => assistant.GetTeamAssistantAbilities(false)).ToList();
        // Abilities of the two wave types are kept here, and the leader gets the rest: of five
        // abilities with one entry_wave and one last_wave, three go to the leader.
        AssistantAbilityWaveList = abilities.FindAll(ability => ability.type == AbilityType.entry_wave);
        AssistantAbilityLastWaveList = abilities.FindAll(ability => ability.type == AbilityType.last_wave);
        playerMonsters?[0].AddAssistantAbilitiy(
            abilities.FindAll(ability => ability.type is not (AbilityType.entry_wave or AbilityType.last_wave)));
    }

    public void SetTeamRepressData(string? bonusID)
    {
        // The server's id counts only for a pure team that beats the boss's attribute. For another
        // team, or an unknown id, both bonus fields are reset.
        var row = TeamRepress() && IsPureTeam ? GameConfig.RandomRaceOverBonusMap.findById(bonusID ?? "") : null;
        HasTeamRepressBonusData = row != null;
        BonusData = row == null ? null : new(row, IsPureTeam);
        // A card-level bonus is applied to the team's cards right here, so playerMonsters must be
        // set by now.
        if (BonusData?.IsCardLevelBonus() == true) playerMonsters?.ForEach(BonusData.ApplyMonsterLevelBonus);
    }

    public bool TeamRepress() => raceOverType == RaceOverType.Repress;

    /// <summary>
    /// True only after SetTeamRepressData has found a row for the team.
    /// </summary>
    public bool CanApplyRandomBonus() => TeamRepress() && IsPureTeam && HasTeamRepressBonusData && BonusData != null;

    public void ApplyTeamRepress(MonsterComponent playerMonster)
    {
        int sign = raceOverType switch { RaceOverType.Repress => 1, RaceOverType.Counter => -1, _ => 0 };
        // The sign comes from the match-up: a value of 10 becomes 10 for Repress and -10 for
        // Counter, while Same gives 0 and adds no modifier. Each call adds another modifier, so
        // call it once for a unit.
        TeamDamageBonus = sign == 0 ? 0 : sign * MonsterHelper.CaucalRaceOverTeamBonus(CurrentTeamNo, playerMonsters ?? []);
        if (TeamDamageBonus != 0) playerMonster.Stat.DamageModifer.AddModify(StatModify.Create(ModifyType.MOFIFY_PERCENT, TeamDamageBonus));
    }

    /// <summary>Forgets the team; the waves and the stars stay.</summary>
    public void ClearBattleData()
    {
        // raceOverType and the assistant abilities are not reset here; SetPlayerTeam replaces them
        // when it gets a team with cards.
        IsPureTeam = false;
        HasTeamRepressBonusData = false;
        BonusData = null;
        SkillKillList.Clear();
        playerMonsters = null;
        TeamDamageBonus = 0;
    }

    /// <summary>The server works out drop abilities itself, so a result call gains nothing here.</summary>
    public void CheckHasMonsterAbilityDrop(Dictionary<string, object?> parameters) { }

    /// <summary>
    /// The limits of the waves add up to one for the battle: 60, 60 and 90 seconds give 210.
    /// </summary>
    protected void SetWaves(IReadOnlyCollection<IWaveConfig> rows) =>
        SetWaves(rows.Select(WaveData.Create), rows.Sum(row => row.TimeLimit));

    protected void SetWaves(IEnumerable<WaveData> waves, int timeLimit)
    {
        BattleWaves = [.. waves];
        BattleTime = timeLimit;
        // Comes last, because it reads the waves and the time limit stored above.
        InitBattleData();
    }
}
