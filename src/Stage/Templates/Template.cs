namespace Stage;

/// <summary>
/// A tree of objects written as XML; content/templates/README.md tells the format. It is read once, when first needed,
/// into a plan that makes copies quickly.
/// </summary>
public sealed class Template : IAsset<Template>
{
    readonly AssetFile file;
    Markup? markup;
    Plan? plan;
    SceneObject? prototype;

    Template(AssetFile file) => this.file = file;

    public string Path => file.Path;
    public string Name => file.Name;

    /// <summary>A copy outside the world for reading fields; no hook ever runs on it.</summary>
    public SceneObject Prototype => prototype ??= Plan.Build(null, inert: true);

    /// <summary>The sounds, texts and other things that it names and that only the game can look up.</summary>
    public IReadOnlyList<NameInTemplate> Names => Plan.Names;

    internal Markup Markup => markup ??= Markup.Read(file);

    Plan Plan => plan ??= Compile();

    public static Template? Read(AssetFile file) => file.Extension == ".xml" && file.Path != Theme.Path ? new Template(file) : null;

    /// <summary>A built-in template that must exist.</summary>
    public static Template Load(string path) => Assets.Load<Template>(path) ?? throw new TemplateException([$"no template \"{path}\""]);

    public static Template FromText(string xml, string path = "Inline") =>
        AssetSource.FromMemory([new(path + ".xml", System.Text.Encoding.UTF8.GetBytes(xml))]).Load<Template>(path)!;

    /// <summary>
    /// Makes a copy as the last child of <paramref name="parent"/>. The creation hooks run before this returns, parents
    /// first, when every field is set; <paramref name="prepare"/> runs just before them.
    /// </summary>
    public SceneObject Instantiate(SceneObject? parent = null, Action<SceneObject>? prepare = null)
    {
        var root = Plan.Build(parent, inert: false);
        root.Template = this;
        prepare?.Invoke(root);
        root.Join(parent);
        return root;
    }

    public T Instantiate<T>(SceneObject? parent = null) where T : class =>
        Instantiate(parent).Get<T>() ?? throw new TemplateException([$"{Markup.Place}: expected a {typeof(T).Name} on the root"]);

    /// <summary>Reads it now, which is slow the first time; throws a <see cref="TemplateException"/> with all its mistakes.</summary>
    public void Prepare() => _ = Plan;

    public override string ToString() => Path;

    // Its text is needed again only where it is a part of others.
    Plan Compile()
    {
        var compiled = new Planner(file.Source).Compile(this);
        markup = null;
        return compiled;
    }
}

/// <summary>The mistakes of a template, each as "file(line): what was expected".</summary>
public sealed class TemplateException(IReadOnlyList<string> mistakes) : Exception(string.Join('\n', mistakes))
{
    public IReadOnlyList<string> Mistakes => mistakes;
}

/// <summary>Marks a text member whose value names a "sound", a "text" key or the like, so that the content check looks it up.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NamesAttribute(string kind) : Attribute
{
    public string Kind => kind;
}

public sealed record NameInTemplate(string Kind, string Value, string Place);

/// <summary>
/// Marks a plain class that templates write as child elements of a component: the elements with its name fill the
/// component's array of it. They are read once and shared by all copies, and may nest.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TemplateDataAttribute : Attribute;
