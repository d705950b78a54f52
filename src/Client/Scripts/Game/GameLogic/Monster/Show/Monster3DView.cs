/*
 * Builds a model battle for one monster and lets buttons play its attack, its skill and a turn.
 * The monster must be set before CreateChildren, which builds the stage from it and keeps the left
 * unit for the handlers. ShowModelOnly decides what a move is: a bare animation, or an action cast
 * by the battle unit.
 */
namespace Pembra;

/// <summary>Puts a monster on the battle stage, alone or before a dummy, with buttons for its moves.</summary>
public class Monster3DView : BaseView
{
    const float Growth = 0.6f, RotateSpeed = 2, SettleSeconds = 0.2f;

    public Button atkBtn = null!, sklBtn = null!, rotBtn = null!;
    public bool ShowModelOnly = true;

    MonsterComponent unit = null!;

    public MonsterModel monsterData { get; set; } = null!;

    public override void CreateChildren()
    {
        SceneManager.Instance.ShowModelEnvironment();
        var battle = BattleManager.LoadModelBattle();
        battle.CreateModelBattle(monsterData);
        battle.testVFXFlag = true;
        // First throws on an empty side, so the battle must have been created by now.
        unit = MonsterManager.Instance.LeftMonsters.Values.First();
        atkBtn.Click += ShowAttack;
        sklBtn.Click += ShowSkill;
        rotBtn.Click += ShowRotate;
        if (ShowModelOnly)
        {
            StandAlone();
            return;
        }

        // Beside the dummy there is no turning, and the skill button takes the freed place.
        rotBtn.Node.SetActive(false);
        sklBtn.Node.Position = rotBtn.Node.Position;
    }

    public override void OnExit()
    {
        // Leaving before the stage was built, or after the scene manager has gone, clears nothing.
        if (isCreated && BattleManager.isLoad && SceneManager.Exists) BattleManager.Instance.ClearBattle();
    }

    public void ShowAttack()
    {
        if (ShowModelOnly) unit.MonsterAnim.Play(MonsterAnimationState.Attack);
        else unit.CastCommonAction(null);
    }

    /// <summary>
    /// In battle, a click does nothing for a unit without a skill or while its skill animation
    /// runs.
    /// </summary>
    public void ShowSkill()
    {
        if (ShowModelOnly) unit.MonsterAnim.Play(MonsterAnimationState.SpecialAttack);
        else if (unit.HasSkill && !unit.IsSkillAnimPlaying) unit.CastSkillAction(null);
    }

    public void ShowRotate()
    {
        // The component itself is the switch: one click adds it, the next finds and removes it.
        if (unit.Model.Get<RotateComponent>() is { } turning) turning.DestroyComponent();
        else unit.Model.Add(new RotateComponent { YAxies = true, speed = RotateSpeed });
    }

    void StandAlone()
    {
        var dummy = MonsterManager.Instance.RightMonsters.Values.First();
        dummy.InitDonwAction = () => dummy.Node.SetActive(false);
        unit.testFlag = true;
        unit.AddMonsterScale(Growth);
        unit.InitDonwAction = () =>
        {
            unit.Node.Position = new(0, 0, 7.5f);
            unit.MonsterAnim.Play(MonsterAnimationState.Idle);
            CallAfter(SettleSeconds, RestAfterMoves);
        };
    }

    /// <summary>Without a target the moves are only shown: nothing hears of their blows.</summary>
    void RestAfterMoves()
    {
        foreach (var move in (MonsterAnimationState[])[MonsterAnimationState.Attack, MonsterAnimationState.SpecialAttack])
        {
            // Clearing must come first, as it would also remove the listener added next.
            unit.MonsterAnim.ClearEventListener(move);
            unit.MonsterAnim.AddEventListener(
                move, MonsterAnimationController.ClipEnd, () => unit.MonsterAnim.Play(MonsterAnimationState.Idle));
        }
    }
}
