namespace Pembra.Bench;

/// <summary>All waves of an episode on automatic, without server, dramas, banners or a second chance.</summary>
public sealed class Trial : WaveBattle
{
    readonly HashSet<MonsterComponent> casting = [];
    int casts;

    /// <summary>Null while they fight.</summary>
    public bool? Won { get; private set; }
    public int Stars { get; private set; }
    /// <summary>By the battle's clock, which stands still during cut-ins and between waves.</summary>
    public float Seconds { get; private set; }
    protected override bool canBattleRevieFlag => false;
    public float CastsPerWave => (float)casts / GetWaveIndex();

    /// <param name="team">The leader first, the helper last.</param>
    public static Trial Fight(Play play, BattleData battle, List<MonsterModel> team, int seed)
    {
        Lineup.Enter(battle, team);
        var trial = new Trial();
        play.Open(trial, team, battle, seed).Until(() => trial.Won != null, battle.BattleTime * 3, "the battle's end");
        return trial;
    }

    public override void StartBattle()
    {
        manager.SetAutoData(true);
        FinishStartAnim();
    }

    public override void OnUpdate()
    {
        base.OnUpdate();
        foreach (var unit in MonsterManager.Instance.LeftMonsters.Values)
        {
            if (unit.CurrentState != MonsterActionState.Cast_SkillAction) casting.Remove(unit);
            else if (casting.Add(unit)) casts++;
        }
    }

    protected override void SendDataToServer(bool isWin, int stars)
    {
        Won = isWin;
        Stars = stars;
        Seconds = manager.GetBattleTime();
    }
}
