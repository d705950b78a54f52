using System.Text.RegularExpressions;
using Parameters = System.Collections.Generic.Dictionary<string, string>;

namespace Stage;

/// <summary>
/// Writes a template's markup out into drafts. An element with a name is an object that carries the component of its
/// tag; one without is a further component of the object around it.
/// </summary>
sealed partial class Drafter(AssetSource source, List<string> mistakes)
{
    const int DeepestNesting = 40, LargestDraft = 100_000; // twenty times the menu bar's
    int nesting, size;
    Draft? slot; // where the children go that the user of the part being written gives it

    public Draft Write(Template template)
    {
        var root = new Draft(template.Name, null);
        WriteRoot(template.Markup, root, []);
        root.Name = template.Markup["name"] ?? template.Name;
        return root;
    }

    /// <summary>Returns the settings that were not parameters of this file.</summary>
    List<Setting> WriteRoot(Markup markup, Draft draft, List<Setting> given)
    {
        var parameters = new Parameters();
        Declare(markup, parameters);
        var rest = Consume(given, parameters);
        WriteElement(markup, draft, parameters, isObject: true, isRoot: true);
        return rest;
    }

    void WriteElement(Markup markup, Draft draft, Parameters parameters, bool isObject, bool isRoot = false)
    {
        if (++nesting > DeepestNesting) throw new TemplateException([$"{markup.Place}: this part or style holds itself"]);
        Grow(1 + markup.Settings.Count, markup.Place);
        var settings = Substitute(markup.Settings, parameters);
        string? Take(string name) => settings.FindLast(setting => setting.Name == name)?.Value;
        var styleNames = Take("style");
        var partPath = Take("template");
        var isSlot = Take("slot") == "true";
        settings.RemoveAll(setting => setting.Name is "name" or "style" or "if" or "slot"
            || (setting.Name, markup.Tag) is ("template", "Use") or ("path", "Set"));

        var styles = new List<Markup>();
        foreach (string name in styleNames?.Split(' ', StringSplitOptions.RemoveEmptyEntries) ?? []) Gather(name, markup.Place, styles);
        var styleParameters = new Parameters();
        styles.ForEach(style => Declare(style, styleParameters));
        var inherited =
            Consume(styles.SelectMany(style => style.Settings).Where(setting => setting.Name is not ("name" or "like")), styleParameters);
        settings = Consume(settings, styleParameters);
        settings.InsertRange(0, Substitute(inherited, styleParameters));

        ComponentDraft? component = null;
        var inside = draft;
        if (markup.Tag == "Use")
        {
            var outerSlot = slot;
            slot = null;
            if ((source.Load<Template>(partPath) ?? Assets.Optional<Template>(partPath)) is { } part)
                settings = WriteRoot(part.Markup, draft, settings);
            else mistakes.Add($"{markup.Place}: no template \"{partPath}\"{Assets.BuiltIn.Hint(partPath ?? "")}");
            inside = slot ?? draft;
            if (!isRoot) slot = outerSlot; // a part that only varies another keeps that one's slot
        }
        else if (markup.Tag is not ("Object" or "Set"))
        {
            component = AddComponent(markup, draft);
            if (component is null) settings.Clear();
        }
        if (isSlot) slot = inside;

        foreach (var style in styles) WriteChildren(style, draft, draft, component, styleParameters);
        foreach (var setting in settings) Assign(setting, draft, component, isObject);
        WriteChildren(markup, draft, inside, component, parameters);
        nesting--;
    }

    void WriteChildren(Markup markup, Draft draft, Draft inside, ComponentDraft? component, Parameters parameters)
    {
        foreach (var child in markup.Children)
        {
            if (child.Tag == "Params" || !IsWanted(child, parameters)) continue;
            if (component != null && Members.Of(component.Type).DataCalled(child.Tag) != null)
                component.Data.Add(Substitute(child, parameters));
            else if (child.Tag == "Set")
                WriteOverride(child, draft, parameters);
            else if (child["name"] is { } name)
            {
                var node = new Draft(Substitute(name, parameters, child.Place), inside);
                inside.Children.Add(node);
                WriteElement(child, node, parameters, isObject: true);
            }
            else if (child.Tag == "Object")
                mistakes.Add($"{child.Place}: expected a name on this object");
            else
                WriteElement(child, draft, parameters, isObject: false);
        }
    }

    void WriteOverride(Markup markup, Draft draft, Parameters parameters)
    {
        string path = markup["path"] ?? ".";
        if (draft.Follow(path).FirstOrDefault() is { } target) WriteElement(markup, target, parameters, isObject: true);
        else mistakes.Add(
            $"{markup.Place}: no object \"{path}\" in {draft.Name}{Spelling.Hint(path, draft.Below().Select(below => below.Name))}");
    }

    ComponentDraft? AddComponent(Markup markup, Draft draft)
    {
        if (ComponentTypes.Find(markup.Tag) is not { } type)
        {
            mistakes.Add($"{markup.Place}: no component \"{markup.Tag}\"{Spelling.Hint(markup.Tag, ComponentTypes.Names)}");
            return null;
        }
        // Over a part or a style, the same class or a subclass refines what is there; within one file it is a second component.
        string file = markup.Place[..markup.Place.LastIndexOf('(')];
        var component =
            draft.Components.Find(other => other.Type.IsAssignableFrom(type) && !other.Place.StartsWith(file, StringComparison.Ordinal));
        if (component is null) draft.Components.Add(component = new ComponentDraft(type, draft, markup.Place));
        component.Type = type;
        component.Place = markup.Place;
        return component;
    }

    void Assign(Setting setting, Draft draft, ComponentDraft? own, bool isObject)
    {
        bool Has(ComponentDraft? component) => component != null && Members.Of(component.Type).Find(setting.Name) != null;
        if (Placement.Words.Contains(setting.Name) && (isObject || !Has(own)))
            draft.Placement.Add(setting);
        else if ((Has(own) ? own : draft.Components.Find(Has)) is { } component)
            component.Settings.Add(setting);
        else
        {
            var known = draft.Components.SelectMany(other => Members.Of(other.Type).Names).Concat(Placement.Words);
            mistakes.Add($"{setting.Place}: {own?.Type.Name ?? draft.Name} has no \"{setting.Name}\"{Spelling.Hint(setting.Name, known)}");
        }
    }

    void Gather(string name, string place, List<Markup> styles)
    {
        if (!Theme.Current.Styles.TryGetValue(name, out var style))
            mistakes.Add($"{place}: no style \"{name}\"{Spelling.Hint(name, Theme.Current.Styles.Keys)}");
        else if (!styles.Contains(style))
        {
            styles.Add(style); // holds its place, so that two styles that are like each other end
            foreach (string like in style["like"]?.Split(' ') ?? []) Gather(like, style.Place, styles);
            styles.Remove(style);
            styles.Add(style);
        }
    }

    static void Declare(Markup markup, Parameters parameters)
    {
        foreach (var declaration in markup.Children)
            if (declaration.Tag == "Params")
                foreach (var setting in declaration.Settings) parameters[setting.Name] = setting.Value;
    }

    /// <summary>Takes the settings that name a parameter as its value and returns the others.</summary>
    static List<Setting> Consume(IEnumerable<Setting> settings, Parameters parameters)
    {
        var rest = new List<Setting>();
        foreach (var setting in settings)
        {
            if (parameters.ContainsKey(setting.Name) && setting.Value != "$" + setting.Name) parameters[setting.Name] = setting.Value;
            else rest.Add(setting);
        }
        return rest;
    }

    bool IsWanted(Markup markup, Parameters parameters)
    {
        if (markup["if"] is not { } condition) return true;
        bool isSet = Substitute(condition.TrimStart('!'), parameters, markup.Place) is not ("" or "false");
        return condition.StartsWith('!') ? !isSet : isSet;
    }

    // A setting that an empty parameter leaves empty counts as not written.
    List<Setting> Substitute(List<Setting> settings, Parameters parameters)
    {
        var result = new List<Setting>(settings.Count);
        foreach (var setting in settings)
        {
            string value = Substitute(setting.Value, parameters, setting.Place);
            bool wasEmptied = value == "" && setting.Value != "";
            if (!wasEmptied) result.Add(setting with { Value = value });
        }
        return result;
    }

    Markup Substitute(Markup markup, Parameters parameters)
    {
        Grow(1 + markup.Settings.Count, markup.Place);
        var copy = new Markup(markup.Tag, markup.Place);
        copy.Settings.AddRange(Substitute(markup.Settings, parameters).Where(setting => setting.Name != "if"));
        copy.Children.AddRange(markup.Children.Where(child => IsWanted(child, parameters)).Select(child => Substitute(child, parameters)));
        return copy;
    }

    string Substitute(string text, Parameters parameters, string place) => !text.Contains('$') ? text
        : Parameter().Replace(text, match =>
        {
            string value = parameters.GetValueOrDefault(match.Groups["name"].Value, match.Value);
            Grow(value.Length, place);
            return value;
        });

    // Elements, settings and the letters that parameters bring: a few parts that each hold the next twice would fill all memory.
    void Grow(int by, string place)
    {
        size += by;
        if (size > LargestDraft) throw new TemplateException([$"{place}: the template unfolds into too much"]);
    }

    [GeneratedRegex(@"\$(?<name>[A-Za-z][A-Za-z0-9]*)|\$\{(?<name>\w+)\}")]
    private static partial Regex Parameter();
}
