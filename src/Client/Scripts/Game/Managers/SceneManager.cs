namespace Pembra;

/// <summary>The layers of the main canvas, and the camera that draws the 3D scene below or above them.</summary>
public class SceneManager : SceneSingleton<SceneManager>
{
    public SceneObject sceneLayer = null!;
    public SceneObject menuLayer = null!;
    public SceneObject popupLayer = null!;
    public CanvasGroup menuCanvas = null!;
    public CanvasGroup sceneCanvas = null!;
    public SceneObject ftueLayer = null!;
    public SceneObject tipsLayer = null!;
    public Canvas mainCanvas = null!;
    public Camera MainCamera = null!;
    public SceneObject Environment = null!;
    public SceneObject? MainBGGo;
    public SceneObject FPSLayer = null!;

    public int sceneLayerOrder { get; private set; }

    /// <summary>How many screens hide the main background just now. When one follows another, it doesn't show in between.</summary>
    public int BackgroundCovers
    {
        get;
        set
        {
            field = value;
            MainBGGo?.GetInChildren<Graphic>()?.IsEnabled = value == 0;
        }
    }

    protected override void AfterAwake()
    {
        sceneLayerOrder = sceneLayer.Get<Canvas>()!.Order;
        NotificationCenter.MainBGShow += handleMainBG;
    }

    protected override void BeforeDestroy() => NotificationCenter.MainBGShow -= handleMainBG;

    public void ShowBattleEnvironment() => MainCamera.AboveCanvas = false;

    public void ShowModelEnvironment() => MainCamera.AboveCanvas = true;

    public void HideEnvironment() => MainCamera.AboveCanvas = false;

    void handleMainBG(bool show) => MainBGGo?.SetActive(show);
}
