namespace Pembra;

/// <summary>The base of the features' screens.</summary>
public class SceneScreen : UIScreen;
