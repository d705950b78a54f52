/*
 * Stages one attacker against one target, with the attacker acting only when the art scene's
 * buttons call it. SetBattleData builds both units and hands them to TestArtBattleManager; it must
 * run before the move-in methods, which use the attacker field it fills.
 */
namespace Pembra;

/// <summary>An attacker that only acts when told to, and a target that takes it.</summary>
public class TestArtBattle : Battle
{
    const int TargetHP = 100_000_000, AllDay = 100_000;

    MonsterComponent attacker = null!, enemy = null!;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        var scene = TestArtBattleManager.Instance;
        var target = MonsterModel.CreateLv1MonsterModel(scene.TargetID, "target", MonsterOwnerType.Npc);
        target.HP = TargetHP;
        players![0].ResetLevel(10, checkLimit: false);
        SetBattleBG("1");
        CreatePlayer(players);
        CreateEnemy([target]);
        InitOffsetManager();
        manager.resetBattleTime(AllDay);

        // In the scene's terms "target" is the attacker and "enemy" the unit being hit, so its
        // attack and skill buttons drive the unit stored here first.
        scene.target = attacker = MonsterManager.Instance.LeftMonsters.Values.First();
        scene.enemy = enemy = MonsterManager.Instance.RightMonsters.Values.First();
        enemy.testFlag = true;
        enemy.InitDonwAction = () =>
        {
            enemy.Node.Position = new(1, 0, 7);
            enemy.SetInBattle();
            enemy.SetStandBy();
        };
    }

    /// <summary>The target never reports, so the attacker walks in alone.</summary>
    public override void DoMonsterInitMoveIn()
    {
        attacker.MoveIn();
        manager.CamMoveIn();
    }

    public override void DoMonsterMoveIn() => attacker.ChangeAttackSpeed();
}
