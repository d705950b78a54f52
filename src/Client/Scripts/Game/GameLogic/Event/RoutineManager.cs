namespace Pembra;

/// <summary>Stand-in until routine battles are built: none is open.</summary>
public class RoutineManager : SceneSingleton<RoutineManager>
{
    public static void LoadRoutine(Action callback, bool lockScreen) => callback();

    public static int GetNonPassedModelCount() => 0;
}
