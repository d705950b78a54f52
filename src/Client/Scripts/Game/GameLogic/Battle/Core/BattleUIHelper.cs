/*
 * Each label is built by its own class, filled with data, then hung on a UI layer and placed by
 * projecting a world point through the main camera onto the canvas. The three tip creators go
 * through AddTipsToUI, which picks the scene layer, while AddToUI takes the layer from its caller.
 * A position is worked out once, so whatever should follow a moving point needs UpdateUIPosition
 * again.
 */
namespace Pembra;

/// <summary>Puts numbers, badges and bars on the canvas over points of the battle field.</summary>
public static class BattleUIHelper
{
    public static void CreateDamageTips(Vector3 position, int damage, CriticleType critical, DamageColorType damageColor, bool isKilled)
    {
        if (damage == 0) return;

        var label = DamageLabel.CreateDamageField();
        label.setData(damage, damage: true, critical, damageColor, isKilled);
        // The lift is added in world space, before the projection: 0.4 for a critical hit, 0.2 for
        // another.
        AddTipsToUI(label.Node, position + Vector3.UnitY * (critical == CriticleType.CRITICLE ? 0.4f : 0.2f));
    }

    public static void CreateAddHPTips(Vector3 position, int baseHP, CriticleType critical)
    {
        var label = DamageLabel.CreateDamageField();
        label.setData(baseHP, damage: false, critical, DamageColorType.Common, isKilled: false);
        AddTipsToUI(label.Node, position - Vector3.UnitY * (critical == CriticleType.CRITICLE ? 0.1f : 0.2f));
    }

    public static void CreateSkillKillTips(Vector3 position, bool isLast)
    {
        var badge = SkillKillLabel.CreateSkillField();
        badge.setData(isLast);
        AddTipsToUI(badge.Node, position);
    }

    public static void AddTipsToUI(SceneObject tips, Vector3 worldPosition) =>
        AddToUI(tips, worldPosition, SceneManager.Instance.sceneLayer);

    public static void AddToUI(SceneObject tips, Vector3 worldPosition, SceneObject layer)
    {
        // The parent comes first, because scale, rotation and anchored position are relative to
        // it.
        tips.SetParent(layer);
        tips.MoveToFront();
        tips.Scale = 1;
        tips.LocalRotation = Quaternion.Identity;
        UpdateUIPosition(tips, worldPosition);
    }

    public static void UpdateUIPosition(SceneObject tips, Vector3 worldPosition) =>
        tips.AnchoredPosition = ConvertWorldToUIPosition(worldPosition);

    public static Vector2 ConvertWorldToUIPosition(Vector3 worldPosition) => SceneManager.Instance.MainCamera.WorldToCanvas(worldPosition);

    public static void RemoveAllBuffTips() =>
        SceneManager.Instance.Node.GetAllInChildren<BuffDebugInfo>().ForEach(tip => tip.Node.Destroy());
}
