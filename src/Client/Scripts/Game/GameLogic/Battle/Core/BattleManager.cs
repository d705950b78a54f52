namespace Pembra;

/// <summary>Stand-in until battles are built: none is running.</summary>
public class BattleManager : SceneSingleton<BattleManager>
{
    public SceneObject VFXLayer = null!;

    public static bool InPvPBattle => false;
}
