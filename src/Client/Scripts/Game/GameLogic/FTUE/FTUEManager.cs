namespace Pembra;

/// <summary>Stand-in until the tutorial is built: nobody is in a guide.</summary>
public class FTUEManager : SceneSingleton<FTUEManager>
{
    public static bool IsNewUser => false;
    public static bool IsInGuide => false;
    public static FTUEData ftueData { get; } = new();

    public static void SetData(Dictionary<string, string>? progress) { }
    public static void StartFTUEStep(string seriesId, string step) { }
    public static void StartNextStep() { }
    public static TutorialConfig? GetStepData() => null;
    public static BaseGuide? GetGuideModule(string moduleKey) => null;
}
