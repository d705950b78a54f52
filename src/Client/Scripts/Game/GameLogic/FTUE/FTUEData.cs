namespace Pembra;

/// <summary>The tutorial's steps, and the step at which each of its series stands.</summary>
public class FTUEData
{
    /// <summary>The series from the opening to the first gift.</summary>
    public const string FirstSeries = "1";
    /// <summary>The progress of a series that is over, and the next step of its last.</summary>
    public const string Done = "-1";

    Dictionary<string, string> progressData = [];

    public List<FTUEStepData> Steps { get; } = [];

    public void Init(Dictionary<string, string> progress)
    {
        progressData = progress;
        Steps.AddRange(GameConfig.Tutorial2Map.allValue.Select(row => new FTUEStepData(row)));
        foreach (var step in Steps) step.CreateGuideSteps();
    }

    public FTUEStepData? GetStep(string stepId) => Steps.Find(step => step.DescId == stepId);

    public string GetSeriesProgress(string seriesId) => progressData.GetValueOrDefault(seriesId, Done);

    public void UpdateSeriesProgress(string seriesId, string stepId)
    {
        if (progressData.ContainsKey(seriesId)) progressData[seriesId] = stepId;
    }
}

/// <summary>One step, and how far its guide has come.</summary>
public class FTUEStepData(TutorialConfig row)
{
    readonly List<GuideStepData> guideList = [];
    int currentStep = -1;

    public string DramaId => row.DramaId;
    public string BattleId => row.BattleId;
    public string DescId => row.DescId;
    public string SeryId => row.SeryId;
    public string GachaId => row.GachaId;
    public string GuideId => row.GuideId;
    public string NextStep => row.NextStep;
    public FtueAction FtueAction => row.FtueAction;
    public FtueStepType FtueStepType => row.FtueStepType;
    public string ActionParam => row.ActionParam;

    /// <summary>Every drama that the step names, however they are grouped.</summary>
    public string[] Dramas => DramaId.Split([',', ';', '[', ']'], StringSplitOptions.RemoveEmptyEntries);

    public void CreateGuideSteps()
    {
        if (GuideId == "") return;

        guideList.AddRange(GameConfig.TutorialGuide2Map.allValue.Where(guide => guide.GuideId == GuideId).Select(guide => new GuideStepData(guide)));
        foreach (var guide in guideList) guide.Init();
    }

    /// <summary>None after the last, and then the first again.</summary>
    public GuideStepData? GetNextGuideStep()
    {
        if (++currentStep < guideList.Count) return guideList[currentStep];

        Reset();
        return null;
    }

    public void Reset() => currentStep = -1;
}

/// <summary>One pointing hand or bubble, with the screen and the thing on it that it waits for.</summary>
public class GuideStepData(TutorialGuideConfig row)
{
    public string Voice => row.Voice;
    public SpeakerShown SpeakerShown => row.SpeakerShown;
    public string DescId => row.DescId;
    public SpeakerEmotion SpeakerEmotion => row.SpeakerEmotion;
    public string GuideId => row.GuideId;
    public GuideType GuideType => row.GuideType;
    public string SpeakerId => row.SpeakerId;
    public string GuideKey => row.GuideKey;
    public int StoryPosY => row.StoryPosY;
    public string ModuleKey { get; private set; } = "";
    public string TouchKey { get; private set; } = "";

    public void Init()
    {
        string[] keys = GuideKey.Split('_');
        ModuleKey = keys[0];
        TouchKey = keys.ElementAtOrDefault(1) ?? "";
    }
}
