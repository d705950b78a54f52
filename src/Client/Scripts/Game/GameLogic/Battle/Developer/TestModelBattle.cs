namespace Pembra;

/// <summary>A monster shows its moves on a dummy that neither strikes back nor falls.</summary>
public class TestModelBattle : Battle
{
    const string DummyKind = "6";
    const int DummyHP = 30_000_000, AllDay = 24 * 60 * 60;

    public override void SetBattleData(List<MonsterModel>? players, object? data)
    {
        var dummy = MonsterModel.CreateLv1MonsterModel(DummyKind, "dummy", MonsterOwnerType.Npc);
        dummy.HP = DummyHP;
        EntityPool.CreateMonsterPool(dummy.Prefab, drawable: true);
        manager.InitBattleTime(AllDay);
        manager.CamReset();
        CreatePlayer(players!);
        CreateEnemy([dummy]);
        InitOffsetManager();

        var target = MonsterManager.Instance.RightMonsters.Values.First();
        target.testFlag = true;
        target.InitDonwAction = () => InitTarget(target);
    }

    /// <summary>The dummy never reports, so the monster takes its place at once. It attacks only when told to.</summary>
    public override void DoMonsterInitMoveIn()
    {
        var shown = MonsterManager.Instance.LeftMonsters.Values.First();
        shown.Node.Position = new(-2, 0, 7.5f);
        shown.SetInBattle();
        shown.SetStandBy();
        shown.ChangeAttackSpeed();
    }

    static void InitTarget(MonsterComponent target)
    {
        target.Node.Position = new(2, 0, 7.5f);
        target.SetInBattle();
        target.MonsterAnim.Play(MonsterAnimationState.Idle);
    }
}
