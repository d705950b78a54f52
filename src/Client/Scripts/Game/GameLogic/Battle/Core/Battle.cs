namespace Pembra;

public enum MoveInOrder { Same, PlayerFirst, EnemyFirst }

/// <summary>The base of every battle mode: builds both sides, lets them walk in together, and hears of the battle's end.</summary>
public partial class Battle : BaseGameBehaviour
{
    const int Seats = 5;

    protected BattleManager manager = null!;
    protected List<MonsterModel> players = [];
    protected BattleFriendAssistantModel? assistant;
    protected PositionOffsetManager? offsetManager;
    protected DramaType dramaType;
    protected int InitMoveCount;
    protected int InitMonsterStartAttackCount;
    /// <summary>What follows the drama that is open.</summary>
    protected Action<bool>? currentAction;

    public MoveInOrder MonsterMoveInOrder { get; set; }
    public bool IsReviveMoveIn { get; set; }
    public bool CanApplyPlayerEnterData { get; set; }
    /// <summary>The kinds that the present enemies started with.</summary>
    public List<string> EnemyKinds { get; private set; } = [];
    public virtual bool IsNewBattle => false;

    static MonsterManager Units => MonsterManager.Instance;

    public override void OnInit()
    {
        NotificationCenter.BattleEnd += BattleEnd;
        NotificationCenter.MonsterMoveOut += DoMonsterMoveOut;
        NotificationCenter.MonsterInitMoveIn += DoMonsterInitMoveIn;
        NotificationCenter.MonsterMoveIn += MonsterMoveIn;
        NotificationCenter.BattleTimeOut += BattleTimeOut;
        NotificationCenter.MonsterStartAttack += DoMonsterStartAttack;
        manager = BattleManager.Instance;
        manager.CamInitPosition();
    }

    public override void Dispose()
    {
        NotificationCenter.BattleEnd -= BattleEnd;
        NotificationCenter.MonsterMoveOut -= DoMonsterMoveOut;
        NotificationCenter.MonsterInitMoveIn -= DoMonsterInitMoveIn;
        NotificationCenter.MonsterMoveIn -= MonsterMoveIn;
        NotificationCenter.BattleTimeOut -= BattleTimeOut;
        NotificationCenter.MonsterStartAttack -= DoMonsterStartAttack;
        BattlePositionHelper.InitSummonIndex();
    }

    public static int SortCompare(MonsterComponent a, MonsterComponent b) => a.Seq.CompareTo(b.Seq);

    public virtual void SetBattleBG(string? bgi) => manager.SetBackGround(bgi);

    public virtual void SetBattleData(List<MonsterModel>? players, object? data) => CreatePlayer(players ?? FormationData.Players);

    public virtual void SetExtraData(object? data) { }

    public virtual void SetBattleAssistant(BattleFriendAssistantModel? helper) => assistant = helper ?? assistant;

    public virtual void StopBattle()
    {
        manager.BattleLocked = true;
        manager.StopBattle();
    }

    /// <summary>The player gives up.</summary>
    public virtual void KillBattle() { }

    public virtual void StartBattle()
    {
        manager.ResumeBattle();
        manager.BattleLocked = false;
        SetAllMonsterActive();
    }

    public virtual void DoMonsterMoveOut() { }

    /// <summary>Nobody walks in before every unit has reported.</summary>
    public virtual void DoMonsterInitMoveIn()
    {
        if (++InitMoveCount < Units.Monsters.Count) return;

        InitMoveCount = InitMonsterStartAttackCount = 0;
        StartNextWavePlayerMonstersMoveIn();
        manager.CamMoveIn();
        IsReviveMoveIn = false;
    }

    /// <summary>Abilities are laid when every unit has reached its place. Some may have fallen by then.</summary>
    public virtual void DoMonsterStartAttack()
    {
        if (++InitMonsterStartAttackCount < Units.Monsters.Values.Count(unit => !unit.IsAutoSummon)) return; // the summoned never report

        InitMonsterStartAttackCount = 0;
        ApplyAbilities();
        InitPlayerMonsterTotalHP();
    }

    public virtual void ApplyPlayerAssistantWaveAbility() { }

    public virtual void InitPlayerMonsterTotalHP() { }

    public virtual void PostMonsterStartAttack(MonsterComponent target) => target.ApplayBattleAbility();

    public virtual void DoMonsterMoveIn() { }

    public virtual void StartNextWavePlayerMonstersMoveIn()
    {
        InitMonsterStartAttackCount = 0;
        foreach (var side in Enum.GetValues<BattleSide>())
        {
            for (int seat = 0; seat < Seats; seat++) Units.GetMonster(side, seat)?.MoveIn();
        }
        PostMonsterInit();
    }

    public virtual void PostMonsterInit() { }

    public virtual void AddRecordAction(VideoActions actions) { }

    public virtual void BattleEnd(bool isWin)
    {
        SkillPointDroper.WaveEndAutoCollect();
        manager.BattleLocked = true;
    }

    public virtual void BattleTimeOut()
    {
        manager.BattleLocked = true;
        manager.StopBattle();
        BattleEnd(false);
    }

    public virtual void CloseBattle() => manager.ClearBattle();

    public virtual bool CanShowDrama(string? dramaID, bool endBattle) => false;

    public string GetAssistantID() => assistant?.PlayerId ?? "";

    public void InitOffsetManager()
    {
        offsetManager = PositionOffsetManager.Create();
        offsetManager.SetMonsterPositionOffSet(isInit: true);
    }

    public void PlayBattleMusic(string name) => MusicManager.LoadAndPlay(name);

    public void SetAllMonsterActive()
    {
        foreach (var unit in Units.Monsters.Values) unit.SetMonsterActive(true);
    }

    public void MonsterMoveIn() => DoMonsterMoveIn();

    /// <summary>Plays a story scene when the mode wants it, with the battle paused; either way <paramref name="action"/> follows.</summary>
    public bool CheckDarma(string? dramaID, Action<bool>? action, bool endBattle)
    {
        if (!CanShowDrama(dramaID, endBattle))
        {
            action?.Invoke(false);
            return false;
        }
        manager.DisableBattle();
        currentAction = action;
        openDrama(dramaID!, endBattle ? FinishDrama : CloseDrama, endBattle);
        return true;
    }

    public void openDrama(string dramaId, Action<bool> finish, bool endBattle)
    {
        DramaScreen.CreateDrama(DramaModel.Create(dramaType, dramaId, null, IsNewBattle, null, finish, black: true, delay: false),
            !endBattle);
        manager.HUD?.MoveParticlesBack(true);
    }

    public void CloseDrama(bool skipped)
    {
        manager.EnableBattle();
        FinishDrama(skipped);
        manager.HUD?.MoveParticlesBack(false);
    }

    protected virtual void ApplyAbilities()
    {
        List<MonsterComponent> units = [.. Units.Monsters.Values];
        foreach (var unit in units) PostMonsterStartAttack(unit);
        foreach (var unit in units) unit.ApplyBattleSecAbility();
        ApplyPlayerAssistantWaveAbility();
    }

    void FinishDrama(bool skipped)
    {
        var action = currentAction;
        currentAction = null;
        action?.Invoke(skipped);
    }
}
