namespace Pembra;

/// <summary>The base of views and dialogs: it offers the tutorial what may be pointed at. Outside a guide it does nothing.</summary>
public class BaseGuide : Component
{
    Dictionary<string, GuideModel>? m_guides;

    /// <summary>Its targets have been added.</summary>
    public bool IsModuleReady { get; set; }

    /// <summary>Registers under this key, and forgets the targets so far.</summary>
    public void SetGuideModuleKey(string moduleKey)
    {
        if (!FTUEManager.IsInGuide) return;

        m_guides = null;
        IsModuleReady = false;
        FTUEManager.AddGuideModule(moduleKey, this);
    }

    /// <summary>The first target under a key stays.</summary>
    public void AddGuide(string touchKey, SceneObject target) => Add(touchKey, new(target, null));

    public void AddGuide(string touchKey, Button target) => Add(touchKey, new(target.Node, target));

    public GuideModel? GetGuide(string touchKey) => FTUEManager.IsInGuide && GetTouchNode(touchKey).IsAlive() ? m_guides![touchKey] : null;

    public SceneObject? GetTouchNode(string touchKey) => m_guides?.GetValueOrDefault(touchKey)?.Target;

    void Add(string touchKey, GuideModel guide)
    {
        if (FTUEManager.IsInGuide) (m_guides ??= []).TryAdd(touchKey, guide);
    }
}

/// <summary>Something to touch, and the record that asks for it.</summary>
public class GuideModel(SceneObject target, Button? button)
{
    GuideTouchNode? touchNode;

    public SceneObject Target => target;
    public GuideStepData Data { get; set; } = null!;

    /// <summary>Lays the node that waits for the touch over the target.</summary>
    public void SetTouchNode(SceneObject layer)
    {
        touchNode = SceneObjectHelper.CreateUI<GuideTouchNode>("UI/FTUE/TouchNode", layer)!;
        touchNode.Cover(target, button);
    }

    public void SetIndicator() => touchNode?.SetIndicator();

    public SceneObject? GetTouchRect() => touchNode.IsAlive() ? touchNode.Node : null;
}
