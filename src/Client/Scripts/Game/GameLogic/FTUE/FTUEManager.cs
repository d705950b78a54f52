/*
 * Walks the player through a chain of tutorial steps and, inside a step, through its guides.
 * StartFTUEStep builds the chain and StartNextStep runs it, marking the series as over when no
 * step is left. ShowGuide begins a step's guides: each polls until its screen is registered and
 * ready, then FTUELayerManager draws it, and its ClickTouchHandler calls ShowNextGuide. The guides
 * end in removeGuide, which runs the callback given to ShowGuide. SetData has to come before
 * Continue, which otherwise finds no progress and starts nothing.
 */
namespace Pembra;

/// <summary>Runs the tutorial: one series at a time, step by step, and within a step its guides one after the other.</summary>
public class FTUEManager : SceneSingleton<FTUEManager>
{
    const string Atlas = "FTUE";
    const float PollPeriod = 0.1f;

    readonly List<FTUEStep> ftueSteps = [];
    readonly Dictionary<string, BaseGuide> m_modules = [];
    bool m_InGuide, m_NewUser;
    FTUEData ftueData = new();
    string currentSeryId = "";
    FTUEStep? cFtueStep;
    FTUEStepData? cFtueStepData;
    GuideStepData? cGuideStepData;
    Action? guideCallback;
    BaseGuide? currentModule;

    /// <summary>A series is running.</summary>
    public static bool IsNewUser => Exists && Instance.m_NewUser;

    /// <summary>Screens offer their buttons to the guide, and nothing scrolls.</summary>
    public static bool IsInGuide => Exists && Instance.m_InGuide;

    static FTUELayerManager Layer => FTUELayerManager.Instance;

    public static void SetData(Dictionary<string, string>? progress)
    {
        Instance.ftueData = new();
        Instance.ftueData.Init(progress ?? []);
    }

    public static FTUEData GetData() => Instance.ftueData;

    public static FTUEStepData? GetStepData() => Exists ? Instance.cFtueStep?.GetData() : null;

    public static void SetNewUser(bool isNew) => Instance.m_NewUser = isNew;

    /// <summary>Takes a series up where it stands, unless it is over.</summary>
    public static void Continue(string seriesId)
    {
        string step = GetData().GetSeriesProgress(seriesId);
        if (step != FTUEData.Done) Instance.StartFTUEStep(seriesId, step);
    }

    public void StartFTUEStep(string seriesId, string stepId)
    {
        if (!m_NewUser) SpritesCache.AddSpriteFramesFromAtlas(Atlas);
        currentSeryId = seriesId;
        // Set before the first step runs, because BaseGuide ignores keys and targets that screens
        // offer outside a guide.
        m_InGuide = true;
        m_NewUser = true;
        cFtueStep = null;
        ftueSteps.Clear();
        // With A leading to B and B back to A, the second A is refused by the set, so the series
        // holds A and B. An unknown step id gives an empty list, and the series ends at once.
        HashSet<string> chained = []; // a chain that leads back ends there
        for (var step = ftueData.GetStep(stepId); step != null && chained.Add(step.DescId); step = ftueData.GetStep(step.NextStep))
            ftueSteps.Add(FTUEStep.Create(step));
        StartNextStep();
    }

    public void StartNextStep()
    {
        if (cFtueStep != null)
        {
            cFtueStep.GetData().Reset();
            ftueSteps.Remove(cFtueStep);
        }
        cFtueStep = ftueSteps.FirstOrDefault();
        string stepId = cFtueStep?.GetData().DescId ?? FTUEData.Done;
        // With no step left this stores Done, so a later Continue passes the series by.
        ftueData.UpdateSeriesProgress(currentSeryId, stepId);
        if (cFtueStep == null)
        {
            EndSeries();
            return;
        }
        Log.Info($"Tutorial step {stepId}");
        StatNotification.SendFtueStep(stepId);
        cFtueStep.Excute();
    }

    /// <summary>The first screen under a key keeps it for as long as it lives.</summary>
    public static void AddGuideModule(string moduleKey, BaseGuide module)
    {
        if (GetGuideModule(moduleKey) == null) Instance.m_modules[moduleKey] = module;
    }

    /// <summary>
    /// A screen that is destroyed or about to be counts as absent, which frees its key for the next
    /// one.
    /// </summary>
    public static BaseGuide? GetGuideModule(string moduleKey) =>
        Exists && Instance.m_modules.GetValueOrDefault(moduleKey) is { IsDestroyed: false, Node.IsDoomed: false } module ? module : null;

    public static void RemoveGuideModule(string moduleKey) => Instance.m_modules.Remove(moduleKey);

    /// <param name="ended">Runs once, after the last guide or at the first whose target is missing.</param>
    public void ShowGuide(FTUEStepData step, Action? ended)
    {
        cFtueStepData = step;
        guideCallback = ended;
        m_InGuide = true;
        ShowNextGuide();
    }

    public bool ShowNextGuide()
    {
        var guide = cFtueStepData?.GetNextGuideStep();
        if (guide == null) removeGuide();
        else showStepGuide(guide);
        return guide != null;
    }

    public void endGuide()
    {
        // The guide may still be waiting for its screen, with the lock up, and removeGuide doesn't
        // lower it.
        Layer.ShowGuideLock(false);
        removeGuide();
    }

    void EndSeries()
    {
        if (m_NewUser) SpritesCache.RemoveSpriteFramesFromAtlas(Atlas);
        m_NewUser = false;
        removeGuide();
    }

    void showStepGuide(GuideStepData guide)
    {
        cGuideStepData = guide;
        Layer.ShowGuideLock(GetStepData()?.FtueAction != FtueAction.DreamBattle);
        CallEvery(0, PollPeriod, checkCurrentModule);
    }

    void checkCurrentModule()
    {
        if (cGuideStepData is not { } guide) return;
        bool isBubble = guide.GuideType == GuideType.Story;
        var module = currentModule;
        if (!isBubble || guide.ModuleKey != "")
        {
            // A screen that has just come gets one period to lay itself out.
            currentModule = GetGuideModule(guide.ModuleKey);
            // The first poll that finds a screen compares it with null and returns; the next, 0.1
            // seconds later, sees the same screen twice and goes on if it is ready. While none is
            // registered both are null, and the wait continues.
            if (module != currentModule || module?.IsModuleReady != true) return;
        }

        // Without this the next poll would show the same guide again. It also forgets the screen,
        // so a following guide on it waits its period anew.
        StopPolling();
        Layer.ShowGuideLock(false);
        if (isBubble) Layer.ShowStory(guide);
        else if (module?.GetGuide(guide.TouchKey) is not { } target) removeGuide();
        else
        {
            target.Data = guide;
            Layer.ShowGuide(target);
        }
    }

    void StopPolling()
    {
        CancelCalls();
        currentModule = null;
    }

    void removeGuide()
    {
        // The callback is copied and the fields cleared before it runs, so it can call ShowGuide
        // without its new guide being wiped, and it can't run twice.
        var ended = guideCallback;
        cFtueStepData?.Reset();
        m_InGuide = false;
        cFtueStepData = null;
        cGuideStepData = null;
        guideCallback = null;
        StopPolling();
        Layer.RemoveGuide();
        ended?.Invoke();
    }
}
