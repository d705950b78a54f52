namespace Pembra;

/// <summary>The scene for effects: a battle that goes on for an hour.</summary>
public class TestVFXBattleManager : SceneSingleton<TestVFXBattleManager>
{
    public const string Scene = "UI/Scenes/VFXTestScene";

    /// <summary>In a running game, whose tables and sound it uses.</summary>
    public static void Open()
    {
        Template.Load(Scene).Instantiate<TestVFXBattleManager>();
        var manager = BattleManager.Load();
        manager.testVFXFlag = true;
        manager.CreateVFXBattle();
    }
}

/// <summary>Two monsters cast their skills at five, and nobody falls.</summary>
public class TestVFXBattle : Battle
{
    const int Seconds = 3900;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        List<MonsterModel> casters = [Card("3", 10, 100_000_000), Card("3", 10, 100_000_000)];
        List<MonsterModel> targets = [.. new[] { "16", "16", "16", "15", "15" }.Select(kind => Card(kind, 1, 1_000_000_000))];
        targets.ForEach(card => card.CastEnergy = 100_000);
        targets[1].Attack = 500;
        SetBattleBG("1");
        CreatePlayer(casters);
        CreateEnemy(targets);
        InitOffsetManager();
        manager.resetBattleTime(Seconds);
        manager.HUD?.UpdateBattleWaveNum(1, 1);
    }

    public override void DoMonsterMoveIn()
    {
        manager.StartController();
        manager.PlayerController!.CurrentPoint = 10;
        manager.HUD?.ShowAuto();
    }

    static MonsterModel Card(string kind, int level, int hp)
    {
        var card = MonsterModel.CreateTest(kind);
        card.Level = level;
        card.HP = hp;
        EntityPool.CreateMonsterPool(card.Prefab, drawable: true);
        return card;
    }
}
