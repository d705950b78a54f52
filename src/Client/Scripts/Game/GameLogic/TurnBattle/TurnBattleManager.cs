/*
 * Holds the battle's entities by key and in the order they joined, which is also the order in
 * which UpdateEntity advances them by one frame.
 */
namespace Pembra;

/// <summary>How actions and linkers reach the running turn battle and its entities.</summary>
public class TurnBattleManager : SceneSingleton<TurnBattleManager>
{
    readonly OrderedDictionary<string, Entity> entities = [];

    public BaseTurnBattle Battle { get; set; } = null!;
    public ActionLinkerManager ActionManager { get; set; } = null!;

    /// <summary>
    /// A second entity under a key already in use is dropped, and the first stays.
    /// </summary>
    public void AddEntity(Entity entity) => entities.TryAdd(entity.EntityKey, entity);

    public Entity? GetEntity(string key) => entities.GetValueOrDefault(key);

    public void UpdateEntity()
    {
        for (int i = 0; i < entities.Count; i++) entities.GetAt(i).Value.UpdateEntity(Clock.FrameTime);
    }
}
