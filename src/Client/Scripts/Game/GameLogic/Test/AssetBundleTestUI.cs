/*
 * Runs one loading test per button and writes the time of its steps into the text fields. Wire
 * clears the fields and restarts both watches on a click; the tests that show a model then pass
 * through Place, most of them by way of Open, with Lap closing one step and starting the next. The
 * plain download only unpacks the bundle to TestFile, which the load button reads afterwards.
 */
using System.Diagnostics;

namespace Pembra;

/// <summary>Times the ways of getting a model: from a file, from the server, through the cache, and built in.</summary>
public class AssetBundleTestUI : Component
{
    const float UnitsPerMetre = 50;

    /// <summary>Where the test bundle lies; empty for the game's own content server.</summary>
    public string downloadURL = "";
    public string bundleKey = "monsters/m100059", builtInModel = "Monsters/Models/M100013";
    public Button loadBtn = null!, downloadBtn = null!, cacheLoadBtn = null!, cacheDownloadBtn = null!, builtInBtn = null!;
    public Text createField = null!, loadField = null!, instanceField = null!, decodeField = null!;
    public SceneObject Stand = null!;

    readonly Stopwatch step = new(), total = new();

    static string cachePath => AssetsManifestManager.TempPath;

    AssetBundleData? Entry => AssetsManifestManager.Find(bundleKey);
    /// <summary>
    /// Only the last part of the key names the file: "monsters/m100059" becomes "m100059" in the
    /// temp folder.
    /// </summary>
    string TestFile => SafeFiles.Resolve(cachePath, Path.GetFileName(bundleKey));

    protected override void Created()
    {
        Stand.Scale = UnitsPerMetre;
        Wire(loadBtn, () => Open(File.Exists(TestFile) ? AssetBundle.Open(File.ReadAllBytes(TestFile)) : null));
        Wire(downloadBtn, DownloadAndDecompress);
        Wire(cacheLoadBtn, OpenCached);
        Wire(cacheDownloadBtn, () => AssetBundleDownloadManager.Create(AssetBundleHelper.GetAssetBundleByName(bundleKey), _ =>
        {
            // The answer can come after the screen is gone, when its fields must not be touched.
            if (!this.IsAlive()) return;
            // Lap runs before OpenCached does, so the download time is fixed and the watch
            // restarted before opening is timed.
            OpenCached(Lap("DownCache: "));
        }, null, true));
        Wire(builtInBtn, () =>
        {
            // There is no bundle to open here, so a fixed text stands in the field and the load
            // time counts from the click.
            createField.text = "Create: 0000";
            Place(AssetManager.Load<Template>(builtInModel));
        });
    }

    void Wire(Button button, Action test) => button.Click += () =>
    {
        createField.text = loadField.text = instanceField.text = decodeField.text = "";
        step.Restart();
        total.Restart();
        test();
    };

    /// <summary>
    /// Restarts only the step watch; the total runs on from the click.
    /// </summary>
    string Lap(string label)
    {
        string text = $"{label}{step.Elapsed.TotalSeconds:0.0000}";
        step.Restart();
        return text;
    }

    void DownloadAndDecompress()
    {
        if (Entry is not { } entry) return;
        string target = TestFile;
        Http.Send(new WebRequest((downloadURL == "" ? AssetsManifestManager.DownloadPath : downloadURL) + entry.asset), request =>
        {
            if (!this.IsAlive() || !request.IsSuccess) return;
            createField.text = Lap("DownLoad: ");
            IOUtils.mkdirsIfNotExits(target);
            // The step watch was restarted when the download was shown, so this lap covers making
            // the folder and unpacking.
            MainThread.Offload(() => Lzma.UnpackTo(target, request.Data, null), _ => decodeField.text = Lap("Decode :"));
        });
    }

    void OpenCached() => Open(Entry is { IsFileExits: true } entry ? entry.LoadAssetBundle() : null);

    void OpenCached(string download)
    {
        OpenCached();
        // Written last because Open puts its own time in the same field.
        createField.text = download;
    }

    /// <summary>
    /// A null bundle goes on as a null template: the create and load times still appear, but no
    /// model does.
    /// </summary>
    void Open(AssetBundle? bundle)
    {
        createField.text = Lap("Create: ");
        Place(bundle?.LoadAsset<Template>($"Monsters/Models/{Path.GetFileName(bundleKey)}"));
    }

    void Place(Template? template)
    {
        loadField.text = Lap("Load: ");
        SceneObjectHelper.ClearImmediateUI(Stand);
        // Without a model the instance time and the total stay blank.
        if (SceneObjectHelper.AddChild(Stand, template) is not { } model) return;
        foreach (var part in model.Children) part.Layer = Node.Layer;
        model.LocalAngles = new(0, 180, 0);
        model.Add<Test3DInUI>();
        model.Add<TestAnimation>();
        instanceField.text = Lap("Instance: ");
        // Uses the decode field for the total, since no unpacking is timed on this path.
        decodeField.text = $"Total: {total.Elapsed.TotalSeconds:0.0000}";
    }
}
