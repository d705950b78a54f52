namespace Pembra;

/// <summary>
/// What sets one kind of battle apart, from the choice of a team to the way back. The fight itself is its mode's, by its
/// <see cref="Rules"/>. Screens and loader ask here and not for the type.
/// </summary>
public class BattleKind(BattleType type, Func<Battle> createMode)
{
    static readonly BattleKind Unknown = new(BattleType.NONE, () => throw new NotSupportedException("Nothing plays a battle of this type"));

    static readonly Dictionary<BattleType, BattleKind> Kinds = new BattleKind[]
    {
        new PVEBattleKind(),
        new SubBattleKind(),
        new TowerBattleKind(),
        new RaidBossBattleKind(),
        new RoutineBattleKind(),
        new WorldBossBattleKind(),
        new EndlessBattleKind(),
        new PVPBattleKind(),
        new FTUEBattleKind(BattleType.FTUE, () => new FTUEBattle()),
        new FTUEBattleKind(BattleType.FTUEDREAM, () => new FTUEDreamBattle()),
        new FTUEBattleKind(BattleType.FTUEFIRST, () => new FTUEFirstBattle()),
        new FTUEBattleKind(BattleType.FTUESECOND, () => new FTUESecondBattle()),
        new TestBattleKind(),
    }.ToDictionary(kind => kind.Type);

    public BattleType Type => type;

    public static BattleKind Of(BattleType type) => Kinds.GetValueOrDefault(type, Unknown);

    public Battle CreateMode() => createMode();

    /// <summary>Asked once a battle.</summary>
    public virtual BattleRules Rules => new();

    /// <summary>Belongs to a raid or a tower: it has the event's music, and strangers lend their event abilities.</summary>
    public virtual bool IsEvent => false;

    public virtual LoadingUIType Loading => LoadingUIType.Battle;

    /// <summary>It begins without a download and without the server.</summary>
    public virtual bool IsLocal => false;

    /// <summary>What usage events call the thing that was fought; none leaves it out.</summary>
    public virtual string? TrackedAs => null;

    /// <summary>After a refused start, when the battle's scene has gone. By default the screens are as the player left them.</summary>
    public virtual void ShowAfterRefusal() { }

    // Choosing who fights

    /// <summary>The team screen tells about the boss.</summary>
    public virtual bool ShowsBossInfo => true;

    /// <summary>The price depends on the team, and not on the battle alone.</summary>
    public virtual bool CostsByTeam => false;

    /// <summary>The number of the battle that was started last, and of the team that fought it.</summary>
    public virtual (int Battle, int Team) LastStarted { get => (-1, 0); protected set { } }

    /// <summary>The team that fought the same battle last time.</summary>
    public int? LastTeam(BattleData battle) => battle.BattleNumber == LastStarted.Battle ? LastStarted.Team : null;

    /// <summary>What the battle costs as the player has set it up.</summary>
    public virtual int GetTeamEnergy(BattleData battle, int teamNo) => battle.Energy * CardRules.Runs(RunsThrice(battle));

    /// <summary>Holds the player's wish to fight three times in one go; none while that isn't on offer.</summary>
    public virtual LocalDataType? MultiSetting(BattleData battle) => null;

    public virtual Toggle MultiToggle(NewSelectTeamScreen screen) => screen.MultiEnergyToggle;

    public bool RunsThrice(BattleData battle) => MultiSetting(battle) is { } setting && LocalData.Get<int>(setting) == 1;

    /// <summary>Whether the player chooses one.</summary>
    public virtual bool TakesHelper(BattleData battle) => true;

    /// <summary>What the player sees between the choice of a helper and the loading screen.</summary>
    public virtual void Introduce(BattleData battle, Action fight) => fight();

    /// <summary>The music of the screens before the battle.</summary>
    /// <param name="force">Also starts it anew.</param>
    public void PlayMusic(bool force = false)
    {
        if (IsEvent) EventManager.PlayEventMusic(force);
        else if (force) MusicManager.ForcePlayMusic(MusicManager.BGM_Home);
        else MusicManager.PlayMusic(MusicManager.BGM_Home);
    }

    // The start

    /// <summary>From a tap to the start: the player chooses a team and a helper, and pays.</summary>
    public void Enter(BattleData battle)
    {
        var way = BattleTeamAssistantHelper.Create();
        way.SetTeamViewType(this);
        way.ShowTeamAssistant(battle, (teamNo, attackMonsters, assistant) => LoadBattle(battle, teamNo, attackMonsters, assistant));
    }

    /// <summary>Has the server open the battle, and plays it. After a failure it can be called again.</summary>
    public void LoadBattle(BattleData battle, int teamNo, List<MonsterModel> attackMonsters, BattleFriendAssistantModel? assistant)
    {
        bool above = battle.SetPlayerTeam(attackMonsters, teamNo, ignoreRaceOver: !battle.CanUseRaceOver(), IsPve);
        var order = BattleParmas.Create("", [], type);
        order.SetBattleData(attackMonsters, battle, assistant, null);
        order.battleBG = battle.BattleBG;
        order.preUseEnergy = GetTeamEnergy(battle, teamNo);
        AddressStart(order, above);
        BattleManager.LoadBattle(order, (_, answer) =>
        {
            LastStarted = (battle.BattleNumber, teamNo);
            TakeStart(order, answer);
            if (battle.BattleId != "") StatNotification.SendBattleStart(type, battle.BattleId, Player.Instance.Level, attackMonsters);
        });
    }

    /// <summary>The teams for duels have numbers of their own.</summary>
    protected virtual bool IsPve => true;

    /// <summary>Names the start call and what it has to know.</summary>
    /// <param name="above">The team is of one attribute that beats the boss's.</param>
    protected virtual void AddressStart(BattleParmas order, bool above) => throw new NotSupportedException($"{type} has no start call");

    /// <summary>The battle learns what the server has decided, before it is built.</summary>
    protected virtual void TakeStart(BattleParmas order, RawResponse answer) { }
}
