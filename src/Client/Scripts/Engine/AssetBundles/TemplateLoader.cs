namespace Pembra;

public delegate void LoadTemplateDelegate(Template? template);

/// <summary>Fetches a template. It lives on an object of its own, for the caller to destroy.</summary>
public class TemplateLoader : AssetLoader<Template>
{
    LoadTemplateDelegate? mcallback;

    public static TemplateLoader Create(
        string name, string? assetName, LoadTemplateDelegate? callback, bool onlineLoad = false, bool async = false)
    {
        var loader = new SceneObject(name).Add(new TemplateLoader { hasDependency = true, mcallback = callback });
        loader.LoadTargetData(name, assetName, onlineLoad, async);
        return loader;
    }

    public void SetDelegate(LoadTemplateDelegate? callback) => mcallback = callback;

    protected override void LoadAssetComplete(Template? loadData) => mcallback?.Invoke(loadData);
}
