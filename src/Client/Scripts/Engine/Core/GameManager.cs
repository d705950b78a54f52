namespace Pembra;

/// <summary>Adds further scenes to the main one, one in each frame.</summary>
public class GameManager : SceneSingleton<GameManager>
{
    public string[] scenesToLoad = [];

    protected override void Started() => Array.ForEach(scenesToLoad, World.AddScene);
}
