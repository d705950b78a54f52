/*
 * Puts units and effects on the battle's layers and takes them off again, passes camera moves on
 * to BattleCamera, and handles each side's skill points and once-a-battle abilities. The methods
 * that count or remove units go through Heroes, which reads HeroesLayer anew on each call and
 * returns a list of its own, so units can be removed while it is walked. A unit is known to
 * MonsterManager and has a node from EntityPool, and it has to leave both. The sets behind the
 * overlay abilities fill up until ClearOverlayAbility empties them.
 */
namespace Pembra;

// What stands on the field: units, effects, the camera, and each side's skill points.
public partial class BattleManager
{
    public TeamAuras TeamAuras { get; } = new();

    public static void AddHero(SceneObject hero) => Adopt(hero, Instance.HeroesLayer);

    public static void AddVFX(SceneObject vfx) => AddVFX(vfx, Instance.VFXLayer);

    /// <summary>Hangs an effect below a parent and plays it from its start.</summary>
    public static void AddVFX(SceneObject vfx, SceneObject? parent)
    {
        // Without a living parent the effect stays where it was, but CheckInit runs all the same.
        Adopt(vfx, parent);
        VisualEffectComponent.CheckInit(vfx);
    }

    public static void ClearVFX() => SceneObjectHelper.ClearImmediateUI(Instance.VFXLayer);

    public void SetBackGround(string? bgi) => battleBGController.SetBackGround(bgi);

    public void CamInitPosition() => BattleCamera.InitPosition();

    public void CamMoveIn() => BattleCamera.MoveIn();

    public void CamMoveOut() => BattleCamera.MoveOut();

    public void CamReset() => BattleCamera.ResetCamera();

    public void LookAtMonster(MonsterComponent monster, Action? callback) => BattleCamera.LookAtMonster(monster.Spot.Position, callback);

    public void LookAtCenter() => BattleCamera.LookAtCenter();

    public void ShakeDamage(float damage, bool isSkill) => BattleCamera.ShakeDamage(damage, isSkill);

    public void RemoveAllMonsters()
    {
        // Drops the manager's units in one go, so only the nodes are left to give back and
        // RemoveUnit isn't needed.
        MonsterManager.Instance.Clear();
        foreach (var unit in Heroes()) EntityPool.Destory(unit.Node);
    }

    public void RemoveMonsters(bool isEnemy)
    {
        foreach (var unit in Heroes().Where(unit => unit.IsEnemy == isEnemy)) RemoveUnit(unit);
    }

    /// <summary>Between waves: lets go of the fallen, and of the kinds that won't come again.</summary>
    public void RemoveAndReleaseEnemyMonsters(List<string> releaseList)
    {
        foreach (string id in releaseList)
        {
            EntityPool.ReleaseMonsterPool(id);
            Log.Info($"Release Pool: {id}");
        }
        // Goes by the inactive node and not by side or releaseList, so a fallen unit on the
        // player's side is removed too.
        foreach (var unit in Heroes().Where(unit => !unit.Node.ActiveSelf)) RemoveUnit(unit);
    }

    /// <summary>
    /// A unit whose node is already doomed isn't counted, whatever its Dead says.
    /// </summary>
    public int GetLiveMonstersCount(bool isEnemy) => Heroes().Count(unit => unit.IsEnemy == isEnemy && !unit.Dead);

    public void SaveMonsterActions(MonsterComponent monster)
    {
        // The mode is tested first, so outside a recording the actions aren't even asked for.
        if (Mode == BattleMode.VIDEO_RECORD && monster.GetActions() is { } actions) currentBattle?.AddRecordAction(actions);
    }

    /// <summary>The kinds that open the abilities of a side's units.</summary>
    public List<string> GetTeamDesID(BattleSide side) =>
        side == BattleSide.LEFT ? currentData.GetTeamDesID() : currentBattle?.EnemyKinds ?? [];

    /// <summary>True only the first time a side asks for an ability: some act once a battle, however many of its cards have them.</summary>
    public bool CanApplyOverlayAbility(AbilityModel ability, MonsterComponent caster)
    {
        // Add returns false for an id that is already in the set, so merely asking uses the
        // ability up. With one id on two team cards and on the helper, the answers are true, false
        // and true, since the helper has a set of its own.
        if (caster.IsEnemy) return EnemyOverlayAbility.Add(ability.AbilityID);

        return caster.Data.IsHelperMonster ? CanApplyHelperOverlayAbility(ability) : CanApplyTeamOverlayAbility(ability);
    }

    public bool CanApplyTeamOverlayAbility(AbilityModel ability) => TeamOverlayAbility.Add(ability.AbilityID);

    public bool CanApplyHelperOverlayAbility(AbilityModel ability) => HelperOverlayAbility.Add(ability.AbilityID);

    public void ClearOverlayAbility()
    {
        TeamOverlayAbility.Clear();
        HelperOverlayAbility.Clear();
        EnemyOverlayAbility.Clear();
    }

    public void CreateActionPointController()
    {
        // POINT gives both sides a controller, POINT_ENERGY and POINT_TIME only the player, and
        // ENERGY neither.
        if (playType != PlayType.ENERGY) PlayerActionController.CreatePlayerActionController();
        if (playType == PlayType.POINT) PlayerActionController.CreateEnemyActionController();
    }

    public void StartController()
    {
        // Either controller may be missing, depending on the play type. Wave points are set for
        // the player alone, once StartUp has run.
        PlayerController?.StartUp();
        PlayerController?.InitWavePoint();
        EnemyController?.StartUp();
    }

    public void StopController()
    {
        PlayerController?.Stop();
        EnemyController?.Stop();
    }

    /// <summary>
    /// Any side other than LEFT gets the enemy's controller, which may be null.
    /// </summary>
    public PlayerActionController? ControllerOf(BattleSide side) => side == BattleSide.LEFT ? PlayerController : EnemyController;

    /// <summary>
    /// A side without a controller pays nothing. Whether the points cover the cost isn't asked
    /// here, so the caller has to know.
    /// </summary>
    public void UseSkillPoint(int cost, BattleSide side) => ControllerOf(side)?.CurrentPoint -= cost;

    public void SetAutoData(bool isAuto) => PlayerController?.IsAutoCast = isAuto;

    static void Adopt(SceneObject child, SceneObject? parent)
    {
        // A missing or destroyed parent leaves the child as it is, with its old parent and layer.
        if (!parent.IsAlive()) return;

        child.SetParent(parent);
        child.Layer = parent.Layer;
    }

    static void RemoveUnit(MonsterComponent unit)
    {
        MonsterManager.Instance.RemoveMonster(unit);
        EntityPool.Destory(unit.Node);
    }

    // The newest first, without those that are already on their way out.
    List<MonsterComponent> Heroes() =>
        [.. HeroesLayer.Children.Reverse().Where(child => !child.IsDoomed)
            .Select(child => child.Get<MonsterComponent>()).OfType<MonsterComponent>()];
}
