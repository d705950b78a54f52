namespace Pembra;

/// <summary>The light around a boss. For as long as it stands, the scenery lies in its colour.</summary>
public class BossAura : Component
{
    public Color Gloom = Color.White;

    public static void Surround(MonsterComponent boss)
    {
        if (Assets.Load<Template>($"VFX/Boss/{boss.Data.Attribute}")?.Instantiate(boss.Spot.Node) is not { } aura) return;

        aura.Scale = boss.Spot.Body.Max.Y / 3; // it is drawn for a boss of that height
    }

    protected override void Enabled() => Cast(Gloom);

    protected override void Disabled() => Cast(Color.White);

    static void Cast(Color light)
    {
        if (BattleManager.Exists) BattleManager.Instance.battleBGController.Light = light;
    }
}
