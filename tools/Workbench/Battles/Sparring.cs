/*
 * Sets up a battle wholly from its constructor's values, apart from the players' team, which
 * SetBattleData receives.
 */
namespace Pembra.Bench;

/// <summary>The workbench's battle: a team against a wave.</summary>
public sealed class Sparring(List<BattleMonsterData> enemies, float timeLimit, SpeedType speed, string background, MonsterOwnerType owner)
    : TalliedBattle
{
    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        SetBattleBG(background);
        CreatePlayer(players!);
        CreateEnemy(enemies);
        StartClock(timeLimit);
    }

    public override MonsterModel CreateEnemyMonster(BattleMonsterData enemy) => MonsterModel.Create(enemy.Id, owner);

    public override void DoMonsterMoveIn()
    {
        // Set before the base moves the monsters in, so that their entrance already runs at this
        // speed.
        manager.ChangeSpeed(speed);
        base.DoMonsterMoveIn();
    }
}
