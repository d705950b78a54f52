namespace Pembra;

/// <summary>The light around a boss. For as long as it stands, the scenery lies in its colour.</summary>
public class BossAura : Component
{
    const float DrawnFor = 3;   // a boss of this height
    const float Mighty = 0.5f;  // a boss this much larger than its kind casts the full gloom

    public Color Gloom = Color.White;

    /// <param name="growth">By how much its wave makes it larger.</param>
    public static void Surround(MonsterComponent boss, float growth)
    {
        if (Assets.Load<Template>($"VFX/Boss/{boss.Data.Attribute}")?.Instantiate<BossAura>(boss.Spot.Node) is not { } aura) return;

        aura.Node.Scale = boss.Spot.Body.Max.Y / DrawnFor;
        aura.Gloom = Color.Lerp(Color.White, aura.Gloom, Math.Clamp(growth / Mighty, 0, 1));
        Cast(aura.Gloom);
    }

    protected override void Enabled() => Cast(Gloom);

    protected override void Disabled() => Cast(Color.White);

    static void Cast(Color light)
    {
        if (BattleManager.Exists) BattleManager.Instance.battleBGController.Light = light;
    }
}
