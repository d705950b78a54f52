namespace Pembra;

/// <summary>Fetches a monster's battle model, stands it on the details view, and hands it to the player's fingers.</summary>
public class MonsterDetails3DModel : Component
{
    public SceneObject ClickArea = null!, BtnMask = null!;
    public CanvasGroup BaseInfoGroup = null!, BtnGroup = null!, TitleBar = null!;
    public Button ZoomInBtn = null!, ZoomOutBtn = null!;

    MonsterModel modelData = null!;
    SceneObject? monsterModel;
    Action? loadCompleteCallback;
    AssetBundleDownloadManager? downloadManager;

    /// <summary>None until a model stands there.</summary>
    public MonsterModelGesture? Gesture { get; private set; }

    /// <summary>The model of a unit's template alone, without its ways in battle.</summary>
    public static SceneObject? CreateModel(Template? unit, SceneObject? parent) =>
        unit?.Prototype.Get<MonsterComponent>()?.MonsterKey
            ?.Instantiate(parent, made => made.Get<MonsterModelComponent>()?.IsEnabled = false);

    /// <param name="callback">Runs when loading has ended, with or without a model.</param>
    public void SetData(MonsterModel model, Action? callback)
    {
        ZoomInBtn.Node.SetActive(false);
        ZoomOutBtn.Node.SetActive(false);
        modelData = model;
        monsterModel = null;
        loadCompleteCallback = callback;

        var missing = AssetBundleHelper.GetMonsterNeedDownloadList([model.DescId]);
        if (missing.Count == 0) Downloaded(success: true);
        else downloadManager = AssetBundleDownloadManager.Create(missing, Downloaded, null, needDownloadDependencies: false);
    }

    public void Unload()
    {
        if (downloadManager.IsAlive()) downloadManager.CancelDownadload();
        MonsterModelLoader.ClearMonsterModelCache();
        monsterModel?.Destroy();
    }

    void Downloaded(bool success)
    {
        downloadManager = null;
        if (success) MonsterModelLoader.Create(modelData.Prefab, Show).Node.SetParent(Node);
        loadCompleteCallback?.Invoke();
    }

    void Show(Template? unit)
    {
        monsterModel = CreateModel(unit, Node);
        if (monsterModel == null) return;

        monsterModel.Get<Model>()?.Outline = false;
        Gesture = ClickArea.Add<MonsterModelGesture>();
        Gesture.SetModel(monsterModel, modelData);
        Gesture.SetUI(TitleBar, BaseInfoGroup, BtnGroup, BtnMask, ClickArea, ZoomInBtn, ZoomOutBtn);
    }
}
