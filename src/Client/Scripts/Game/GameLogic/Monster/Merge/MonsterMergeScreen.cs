namespace Pembra;

/// <summary>Stand-in until monsters can be merged.</summary>
public class MonsterMergeScreen : SceneScreen
{
    public static void Show(object? data = null) => ComingSoon.Say();
}
