namespace Pembra;

/// <summary>Stand-in until the tutorial is built: the base of views and dialogs, on which a guide will mark what to touch.</summary>
public class BaseGuide : Component
{
    public bool IsModuleReady { get; set; }

    public void SetGuideModuleKey(string moduleKey) { }
    public void AddGuide(string touchKey, SceneObject target) { }
    public void AddGuide(string touchKey, Button target) { }
}
