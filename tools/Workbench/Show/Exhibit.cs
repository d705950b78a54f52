using System.Reflection;
using System.Runtime.Serialization;

namespace Pembra.Bench;

/// <summary>One template in one state, alone in the world.</summary>
public sealed class Exhibit(string path, string? state = null) : IDisposable
{
    const float FrameTime = 1 / 60f;

    Play? play;

    public static string Sources => Path.Join(Folders.Content, "templates");

    /// <summary>A cell is blank without the list that fills it, so it is shown on a screen that has one.</summary>
    public static Exhibit Of(string path, string? state)
    {
        if (StateAttribute.Of(path).Count > 0 || ListWith(path) is not { } list) return new(path, state);
        Console.Error.WriteLine($"{path} is a cell, so here is {list}, which lists it.");
        return Of(list, state);
    }

    /// <summary>Lets game time pass without a window.</summary>
    public void Run(float seconds)
    {
        if (play != null) play.Wait(seconds);
        else for (int frame = 0; frame < MathF.Round(seconds / FrameTime); frame++) World.Step(FrameTime);
    }

    /// <summary>Replaces whatever the world holds.</summary>
    public void Open()
    {
        Dispose();
        var states = StateAttribute.Of(path);
        if (!states.TryGetValue(state ?? StateAttribute.Default, out var method) && state != null)
            throw new TemplateException(
                [$"{path} has no state \"{state}\"; it has: {string.Join(", ", states.Keys.DefaultIfEmpty("none"))}"]);

        if (method is null)
        {
            var template = Find();
            bool asksManagers = template.Prototype.Components.Any(component => component is BaseView or BaseDialog);
            if (asksManagers) OpenInGame(template);
            else OpenAlone(template);
            return;
        }
        object[] arguments = method.GetParameters() switch
        {
            [] => [],
            [var wanted] when wanted.ParameterType == typeof(Play) => [play = Play.Start()],
            _ => [OpenAlone(Find())],
        };
        method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }

    public void Dispose()
    {
        var ending = play;
        play = null;
        ending?.Dispose();
        World.Clear();
    }

    Template Find()
    {
        var known = Assets.BuiltIn.Files.Where(file => file.Extension == ".xml").Select(file => file.Path);
        return Assets.Optional<Template>(path) ?? Downloaded()
            ?? throw new TemplateException([$"no template \"{path}\"{Spelling.Hint(path, known)}"]);
    }

    /// <summary>A template whose list is made of these cells; rather one that has a state with data.</summary>
    static string? ListWith(string cell) => Directory.EnumerateFiles(Sources, "*.xml", SearchOption.AllDirectories)
        .Where(file => File.ReadAllText(file).Contains($" ItemRenderPrefab=\"{cell}\"", StringComparison.OrdinalIgnoreCase))
        .Select(file => Path.ChangeExtension(Path.GetRelativePath(Sources, file), null).Replace('\\', '/'))
        .Order().MaxBy(list => StateAttribute.Of(list).Count > 0);

    /// <summary>A screen opens as the game itself would open it, anything else on an empty page.</summary>
    void OpenInGame(Template template)
    {
        play = Play.Start();
        var scene = UIScreen.InitUIScene();
        string screen = path["UI/".Length..];
        if (ScreensWith(screen) is { } screens)
        {
            scene.SetSceneType(screens);
            scene.PushScreen(scene.KeyOf(screen));
        }
        else template.Instantiate(scene.Node);
    }

    /// <summary>The enumeration that lists a screen.</summary>
    static Type? ScreensWith(string screen) => typeof(UIScreen).Assembly.GetTypes().FirstOrDefault(type =>
        type.IsEnum && type.GetFields().Any(member => member.GetCustomAttribute<EnumMemberAttribute>()?.Value == screen));

    /// <summary>A picture goes on a canvas, a monster or an effect in the middle of the battlefield, a whole scene nowhere.</summary>
    SceneObject OpenAlone(Template template)
    {
        var prototype = template.Prototype;
        if (prototype.Get<Canvas>() != null || prototype.GetInChildren<Camera>() != null) return template.Instantiate();

        var stand = Template.Load("Workbench/Stand").Instantiate();
        if (MonsterDetails3DModel.CreateModel(template, stand.Child("Field")) is { } model) // a whole unit would need a battle
        {
            model.Scale = 1.6f;
            model.LocalAngles = new(0, 160, 0);
            return model;
        }

        bool isFlat = prototype.GetInChildren<Graphic>() != null || path.StartsWith("UI/", StringComparison.OrdinalIgnoreCase);
        return template.Instantiate(stand.Child(isFlat ? "Canvas" : "Field"));
    }

    /// <summary>What lies in a bundle is fetched as a player's game would fetch it.</summary>
    Template? Downloaded()
    {
        if (!Directory.Exists(Path.Join(Folders.Baked, Content.Output.InBundle(path)))) return null;
        using var play = Play.Start();
        bool ended = false;
        var missing = AssetBundleHelper.GetAssetBundleByName(path);
        Report(0);
        AssetBundleDownloadManager.Create(missing, _ => ended = true, Report);
        play.Until(() => ended);
        return MonsterModelLoader.Load(path);

        void Report(float percent) =>
            Console.WriteLine($"Downloading {path}, {AssetBundleDownloadManager.GetTotoalBytes(missing):0} KB: {percent:0} %");
    }
}
