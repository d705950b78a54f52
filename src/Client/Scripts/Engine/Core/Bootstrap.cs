namespace Pembra;

/// <summary>All that the first scene holds. Every restart passes through it, so nothing of the old run meets the new one.</summary>
public class Bootstrap : Component
{
    public const string FirstScene = "Scenes/Boot", MainScene = "Scenes/Main";

    protected override void Created() => World.LoadScene(MainScene);
}
