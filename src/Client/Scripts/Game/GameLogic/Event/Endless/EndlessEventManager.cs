namespace Pembra;

/// <summary>Stand-in until endless battles are built.</summary>
public class EndlessEventManager : SceneSingleton<EndlessEventManager>
{
    public static void SetEndlessSetting() { }

    public int GetCost() => 1;
}
