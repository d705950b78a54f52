namespace Pembra;

/// <summary>A bare pause button for test battles.</summary>
public class TestBattleMenu : Component
{
    public Button stopBtn = null!;
    public Button? speedBtn;

    protected override void Created() => stopBtn.Click += () =>
    {
        if (!BattleManager.Exists) return;
        if (BattleManager.Instance.IsBattleStop) BattleManager.Instance.ResumeBattle();
        else BattleManager.Instance.StopBattle();
    };
}

/// <summary>Creeps to the right at the battle's speed, and stands while it is paused.</summary>
public class TestMove : BaseComponent
{
    public override void OnUpdate() => Node.LocalX += Speed * 0.1f * Clock.Thirtieths;
}
