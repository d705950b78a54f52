namespace Pembra;

/// <summary>The battle editor's series through the waves of a story battle.</summary>
public class TestBattleKind() : BattleKind(BattleType.TEST_BATTLE, () => new TestEditorWaveBattle())
{
    public override bool IsLocal => true;
}
