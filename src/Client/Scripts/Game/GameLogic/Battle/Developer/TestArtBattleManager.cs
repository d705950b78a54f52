namespace Pembra;

/// <summary>The artists' scene: the two monsters that its template names, and buttons for the attacker's moves.</summary>
public class TestArtBattleManager : SceneSingleton<TestArtBattleManager>
{
    public const string Scene = "UI/Scenes/ArtTestScene";
    const int MeleeSlots = 5, TemplateOffset = 100_000;

    public Button attackBtn = null!, skillBtn = null!, stopBtn = null!, resetBtn = null!, slotBtn = null!;
    public SceneObject casterMonster = null!, targetMonster = null!;
    public SceneObject[] RangedPos = null!;

    BattleManager manager = null!;
    int slotIndex;

    public string CasterID => IdOf(casterMonster);
    public string TargetID => IdOf(targetMonster);

    /// <summary>The attacker.</summary>
    public MonsterComponent target { get; set; } = null!;
    public MonsterComponent enemy { get; set; } = null!;

    /// <summary>In a running game, whose tables and sound it uses.</summary>
    public static void Open() => Template.Load(Scene).Instantiate<TestArtBattleManager>(SceneManager.Instance.popupLayer).Begin();

    public void Attack() => target.CastCommonAction(null);

    public void Skill() => target.CastSkillAction(null);

    public void Stop()
    {
        if (manager.IsBattleStop) manager.ResumeBattle();
        else manager.StopBattle();
    }

    public void Reset() => target.DoForwardTarget(enemy);

    /// <summary>A melee attacker walks to its next place around the target; for a ranged one the target moves.</summary>
    public void ChangeSlot()
    {
        if (enemy.CurrentState != MonsterActionState.Update_Action) return;

        slotIndex = (slotIndex + 1) % (target.isMeleeAttack ? MeleeSlots : RangedPos.Length);
        if (target.isMeleeAttack) enemy.ChangeSlot(target, slotIndex);
        else enemy.Node.Position = RangedPos[slotIndex].LocalPosition;
    }

    static string IdOf(SceneObject monster) => $"{int.Parse(monster.Name[1..]) - TemplateOffset}";

    void Begin()
    {
        manager = BattleManager.Load();
        manager.testVFXFlag = true;
        SceneManager.Instance.ShowBattleEnvironment();
        EntityPool.CreateMonsterPool(EntityPool.GetMonsterTemplateKey(TargetID), drawable: true);
        manager.CreateArtBattle(CasterID);
        attackBtn.Click += Attack;
        skillBtn.Click += Skill;
        stopBtn.Click += Stop;
        resetBtn.Click += Reset;
        slotBtn.Click += ChangeSlot;
    }
}
