namespace Pembra;

/// <summary>The layer above all screens and dialogs on which a guide points, speaks, and keeps every other touch away.</summary>
public class FTUELayerManager : SceneSingleton<FTUELayerManager>
{
    GuideTouchLayer? touchLayer;
    GuideTouchLockLayer touchLockLayer = null!;
    SceneObject ftueLock = null!;
    GuideModel? guideData;
    StoryGuideView? storyView;

    /// <summary>The hand points at something.</summary>
    public static bool HasTouchRect => Exists && Instance.guideData?.GetTouchRect() != null;

    protected override void AfterAwake()
    {
        touchLockLayer = SceneObjectHelper.CreateUI<GuideTouchLockLayer>("UI/FTUE/GuideTouchLockLayer", Node)!;
        ftueLock = SceneObjectHelper.CreateUI("UI/FTUE/FTUELock", Node)!;
        touchLockLayer.SetTouchEnabled(false);
        ShowGuideLock(false);
    }

    /// <summary>Swallows every touch while a guide waits for its screen.</summary>
    public void ShowGuideLock(bool show) => ftueLock.SetActive(show);

    public void ShowGuide(GuideModel guide)
    {
        var layer = OpenTouchLayer();
        guideData = guide;
        guide.SetTouchNode(layer.Node);
        layer.SetTouchRect(guide.GetTouchRect());
        guide.SetIndicator();
        if (guide.Data.GuideType == GuideType.GuideStory) AddStoryView(layer, guide.Data, isStoryTouch: false);
    }

    public void ShowStory(GuideStepData story) => AddStoryView(OpenTouchLayer(), story, isStoryTouch: true);

    /// <summary>The target or the bubble was tapped.</summary>
    public void ClickTouchHandler()
    {
        RemoveStoryView();
        guideData = null;
        touchLayer?.SetTouchRect(null);
        FTUEManager.Instance.ShowNextGuide();
    }

    public void RemoveStoryView()
    {
        storyView?.Node.SetActive(false); // a second tap of the same frame must not find it
        storyView?.Node.Destroy();
        storyView = null;
    }

    public void RemoveGuide()
    {
        RemoveStoryView();
        removeTouch();
    }

    GuideTouchLayer OpenTouchLayer()
    {
        RemoveStoryView();
        touchLockLayer.SetTouchEnabled(true);
        touchLayer ??= new SceneObject("touchLayer", Node).Add<GuideTouchLayer>();
        touchLayer.Node.FillParent();
        return touchLayer;
    }

    void AddStoryView(GuideTouchLayer layer, GuideStepData story, bool isStoryTouch)
    {
        storyView = SceneObjectHelper.CreateUI<StoryGuideView>("UI/FTUE/StoryGuideView", layer.Node)!;
        storyView.Init(story, isStoryTouch, ClickTouchHandler);
    }

    void removeTouch()
    {
        touchLockLayer.SetTouchEnabled(false);
        touchLayer?.Node.Destroy();
        touchLayer = null;
        guideData = null;
    }
}

/// <summary>Holds the hand and the bubble for as long as a step's guides last.</summary>
public class GuideTouchLayer : SceneSingleton<GuideTouchLayer>
{
    /// <summary>None beside a bubble alone.</summary>
    public SceneObject? touchRect { get; private set; }

    public void SetTouchRect(SceneObject? rect) => touchRect = rect;
}

/// <summary>Swallows the touches that miss the guide's target.</summary>
public class GuideTouchLockLayer : SceneSingleton<GuideTouchLockLayer>, IHitFilter
{
    public void SetTouchEnabled(bool enabled) => Node.SetActive(enabled);

    public bool TakesHitAt(Vector2 point)
    {
        if (!GuideTouchLayer.Exists) return true;
        if (GuideTouchLayer.Instance.touchRect is { } target) return !target.Contains(point);
        return FTUEManager.GetStepData()?.FtueAction != FtueAction.DreamBattle;
    }
}
