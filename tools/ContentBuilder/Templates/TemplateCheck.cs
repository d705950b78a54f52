namespace Pembra.Content;

/// <summary>Reads every template with the engine's own reader, and looks up the texts and sounds that it names, and refuses small type.</summary>
public sealed class TemplateCheck : Baker
{
    public override Phase Phase => Phase.Checks;

    public override IEnumerable<Job> Jobs(Workshop shop)
    {
        // What a template may say depends on the classes of the game and on everything that was baked.
        string[] files = [shop.BuiltIn, shop.Source("texts"), typeof(Template).Assembly.Location, typeof(Json).Assembly.Location];
        yield return new Job("templates", _ => Check(shop)) { Files = files };
    }

    static void Check(Workshop shop)
    {
        Assets.Reload(shop.BuiltIn);
        var known = new Dictionary<string, HashSet<string>> { ["sound"] = SoundNames(), ["text"] = TextKeys(shop) };
        // The workbench's own templates use components that only it knows; its tests open them.
        foreach (string file in shop.Sources("templates", "*.xml").Except(shop.Sources("templates/Workbench", "*.xml")))
        {
            try
            {
                _ = Theme.Current;
                if (Assets.Optional<Template>(Workshop.Relative(shop.Source("templates"), file)[..^".xml".Length]) is not { } template)
                    continue;
                foreach (var (kind, value, place) in template.Names)
                    if (known.TryGetValue(kind, out var names) && !names.Contains(value))
                        shop.Problems.Add($"{place}: no {kind} \"{value}\"{Spelling.Hint(value, names)}");
                if (template.Path.StartsWith("UI/") && !template.Path.StartsWith("UI/Test/"))
                    CheckType(shop, file, template.Prototype, 1);
            }
            catch (TemplateException error)
            {
                foreach (string mistake in error.Mistakes) shop.Problems.Add(mistake);
            }
        }
    }

    /// <summary>An object of no size at all is one that swells into view.</summary>
    static void CheckType(Workshop shop, string file, SceneObject node, float scale)
    {
        if (node.LocalScale.Y != 0) scale *= MathF.Abs(node.LocalScale.Y);
        if (node.Get<Text>() is { } label && label.FontSize * scale < Text.SmallestLegible)
            shop.Problems.Add(new(file), $"{node.Name} is set in {label.FontSize * scale:0.#}; "
                + $"expected at least {Text.SmallestLegible}, which a laptop can still show");
        foreach (var child in node.Children) CheckType(shop, file, child, scale);
    }

    static HashSet<string> SoundNames() =>
    [
        .. Assets.BuiltIn.Files.Where(file => file.Path.StartsWith("Sounds/") && file.Extension is ".ogg" or AssetFile.OtherName)
            .SelectMany(file => new[] { file.Name, file.Path }),
    ];

    /// <summary>Each key after its package, and those of the dialog package alone too.</summary>
    static HashSet<string> TextKeys(Workshop shop)
    {
        var texts = TextBook.Read(shop);
        string PackageAsWritten(SourceText text) => Path.GetFileName(text.Place.File).Split('.')[0];
        return [.. texts.KeysOf("dialog"), .. texts.InEnglish.Select(text => $"{PackageAsWritten(text)}/{text.Key}")];
    }
}
