namespace Pembra;

/// <summary>Stand-in until the world boss is built.</summary>
public class WorldBossEventManager : SceneSingleton<WorldBossEventManager>
{
    public static void SyncAndShow() => Game.ShowHome();
}
