/*
 * Compiles a template into lists that Plan.Build can run down without looking anything up. Compile
 * has the tree drafted, then Place numbers every object and component, and only then does Fill
 * turn settings, data and names into steps that refer to those numbers. Mistakes are gathered in
 * one list, which the drafter is handed too, and thrown together at the end. The fields only grow,
 * so a planner is good for one template.
 */
using System.Reflection;

namespace Stage;

/// <summary>Turns a template into its <see cref="Plan"/>, and collects all its mistakes on the way.</summary>
sealed class Planner(AssetSource source)
{
    readonly Plan plan = new();
    readonly List<string> mistakes = [];
    /// <summary>
    /// A component's place in this list is its Index, and the same place in plan.Components; Place
    /// must add to both together.
    /// </summary>
    readonly List<ComponentDraft> components = [];
    readonly List<Step> links = [], values = [], listeners = [];

    public Plan Compile(Template template)
    {
        // Placing has to be finished before the first Fill, because a link may point to an object
        // or component that stands later in the tree.
        Place(new Drafter(source, mistakes).Write(template));
        components.ForEach(Fill);
        // Setters may use the links, and no listener should hear the first values.
        plan.Steps = [.. links, .. values, .. listeners];
        return mistakes.Count == 0 ? plan : throw new TemplateException([.. mistakes.Distinct()]);
    }

    /// <summary>
    /// Adds a parent before its children, depth first. Build depends on this: it makes the objects
    /// in list order and looks up each parent among those already made. The root gets -1, which
    /// Build does not use as an index.
    /// </summary>
    void Place(Draft draft)
    {
        var placement = new Placement();
        foreach (var setting in draft.Placement) Try(setting, () => placement.Read(setting));
        draft.Index = plan.Objects.Count;
        plan.Objects.Add((draft.Name, draft.Parent?.Index ?? -1, placement));
        foreach (var component in draft.Components)
        {
            component.Index = components.Count;
            components.Add(component);
            plan.Components.Add((component.Type, draft.Index));
        }
        if (draft.Components.FindAll(component => component.Type.IsAssignableTo(typeof(Graphic))) is [var first, var second, ..])
            mistakes.Add($"{second.Place}: {draft.Name} draws a {first.Type.Name} already; "
                + $"give this {second.Type.Name} a name, so that it is a child");
        draft.Children.ForEach(Place);
    }

    /// <summary>
    /// The order matters: written settings come first, links by name fill only members that are
    /// still open, and the check for required members comes last, when all the others had their
    /// chance.
    /// </summary>
    void Fill(ComponentDraft component)
    {
        var members = Members.Of(component.Type);
        var given = new HashSet<Member>();
        foreach (var setting in component.Settings)
        {
            // The settings must already be known to name members of this type; an unknown name is
            // not reported here.
            var member = members.Find(setting.Name)!;
            // The last setting of a member wins. Members are compared, not names, because "Text"
            // and "text" can find the same one; the cast compares by reference, as two equal
            // records would otherwise both pass.
            if (component.Settings.FindLast(other => members.Find(other.Name) == member) != (object)setting) continue;
            // Noted before the value is read, so that a bad value is not reported a second time as
            // a missing one, and "none" keeps a link from being found by name.
            given.Add(member);
            Try(setting, () =>
            {
                if (member.Info is EventInfo) Listen(component, member, setting.Value);
                else if (member.IsLink) LinkByPath(component, member, setting.Value);
                else SetValue(component, member, Read(member, setting));
            });
        }
        foreach (var (member, items) in ReadData(members, component.Data)) SetValue(component, member, items);
        foreach (var member in members.LinkFields)
            if (!given.Contains(member) && LinkByName(component, member)) given.Add(member);
        foreach (var member in members.Required)
            if (!given.Contains(member))
                mistakes.Add($"{component.Place}: {component.Type.Name}.{member.Info.Name} is not set; "
                    + $"expected a {member.HeldType.Name} of that name");
    }

    object? Read(Member member, Setting setting)
    {
        // Noted for Template.Names even where it stands inside a datum, since ReadDatum reads
        // through here too.
        if (member.Info.GetCustomAttribute<NamesAttribute>() is { } names && setting.Value != "")
            plan.Names.Add(new NameInTemplate(names.Kind, setting.Value, setting.Place));
        // Build collects a component's list again for each copy, so copies do not share it; a list
        // inside a datum is collected just here.
        return member.ItemType is { } item
            ? member.Collect(Array.ConvertAll(Values.Items(setting.Value), text => Values.Parse(item, text, source)))
            : Values.Parse(member.Type, setting.Value, source);
    }

    /// <summary>
    /// Groups by tag, so elements of one kind may stand apart and keep their order, and an unknown
    /// tag is reported once, at its first element. It runs only as the caller loops over it.
    /// </summary>
    IEnumerable<(Member, IList)> ReadData(Members members, List<Markup> elements)
    {
        foreach (var kind in elements.GroupBy(element => element.Tag))
        {
            if (members.DataCalled(kind.Key) is { } member)
                yield return (member, member.Collect(kind.Select(element => ReadDatum(member.ItemType!, element)).ToArray()));
            else
                mistakes.Add($"{kind.First().Place}: a {kind.Key} does not belong here");
        }
    }

    /// <summary>
    /// Makes the object now, not per copy, so its members are set directly and not through steps.
    /// Nested elements go back through ReadData. Unlike in Fill, a repeated setting is simply set
    /// again, and unknown names are reported here.
    /// </summary>
    object ReadDatum(Type type, Markup element)
    {
        object datum = Activator.CreateInstance(type)!;
        var members = Members.Of(type);
        foreach (var setting in element.Settings)
        {
            if (members.Find(setting.Name) is { } member) Try(setting, () => member.Set(datum, Read(member, setting)));
            else mistakes.Add($"{setting.Place}: {type.Name} has no \"{setting.Name}\"{Spelling.Hint(setting.Name, members.Names)}");
        }
        foreach (var (member, items) in ReadData(members, element.Children)) member.Set(datum, items);
        return datum;
    }

    void SetValue(ComponentDraft component, Member member, object? value)
    {
        // The size written in the template is already read by now, so it stays; of several
        // sprites, the first one sets the size.
        values.Add(new(component.Index, member, value));

        // An image without a size of its own takes its sprite's.
        if (value is Sprite sprite && member.Info.DeclaringType == typeof(Image))
            plan.Objects[component.Owner.Index].Placement.Size ??= sprite.Size;
    }

    /// <summary>A list takes the children of the object with its name.</summary>
    bool LinkByName(ComponentDraft component, Member member)
    {
        // For a list, only the first object found by that name counts, and those of its children
        // that hold nothing suitable are left out. Finding nothing is no mistake yet; Fill reports
        // it if the member is required.
        var named = component.Owner.Follow(member.Info.Name);
        var found = Holding(member, member.ItemType is null ? named : named.FirstOrDefault()?.Children ?? []);
        if (found.Count > 0) Link(component, member, found);
        return found.Count > 0;
    }

    /// <summary>Looks below the component's object first, then in the whole template.</summary>
    void LinkByPath(ComponentDraft component, Member member, string paths)
    {
        var all = new List<int>();
        foreach (string path in paths is "none" ? [] : Values.Items(paths))
        {
            var found = Holding(member, component.Owner.Follow(path));
            if (found.Count == 0) found = Holding(member, component.Owner.Root.Follow(path));
            if (found.Count == 0)
                throw new FormatException($"no {member.HeldType.Name} \"{path}\""
                    + Spelling.Hint(path, component.Owner.Root.Below().Select(draft => draft.Name)));
            // "path*" takes all that were found, a plain path only the first.
            all.AddRange(path.EndsWith('*') ? found : found[..1]);
        }
        // With "none", a list is set to an empty one, while a single member gets no step and keeps
        // what its constructor gave it.
        if (all.Count > 0 || member.ItemType != null) Link(component, member, all);
    }

    /// <summary>The numbers of these objects, or of their components of the member's type.</summary>
    static List<int> Holding(Member member, IEnumerable<Draft> drafts)
    {
        // The numbers count objects for a SceneObject member and components otherwise; Link must
        // choose its pool by the same test. An object gives at most one component, its first that
        // fits.
        var type = member.HeldType;
        return type == typeof(SceneObject)
            ? [.. drafts.Select(draft => draft.Index)]
            : [.. drafts.Select(draft => draft.Components.Find(other => other.Type.IsAssignableTo(type))?.Index).OfType<int>()];
    }

    /// <summary>
    /// Stores numbers, because the objects exist only once Build runs this function for a copy. A
    /// single member takes the first target, so the list must not be empty for it.
    /// </summary>
    void Link(ComponentDraft component, Member member, List<int> targets)
    {
        bool toObjects = member.HeldType == typeof(SceneObject);
        links.Add(new(component.Index, member, new ValueOfCopy((nodes, made) =>
        {
            object[] pool = toObjects ? nodes : made;
            return member.ItemType is null ? pool[targets[0]] : member.Collect(targets.ConvertAll(target => pool[target]));
        })));
    }

    /// <summary>The listener is the nearest component, from this object upwards, that has such a method.</summary>
    void Listen(ComponentDraft component, Member member, string methodName)
    {
        // Each class is searched by itself, from the derived one to its bases, since reflection
        // does not show a base's private methods through a derived type.
        const BindingFlags declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var parameters = Array.ConvertAll(member.Type.GetMethod("Invoke")!.GetParameters(), parameter => parameter.ParameterType);
        for (var draft = component.Owner; draft != null; draft = draft.Parent)
            foreach (var listener in draft.Components)
                for (var type = listener.Type; type != null; type = type.BaseType)
                {
                    // A method of that name with other parameters or a result is passed over, and
                    // the search goes on upwards.
                    if (type.GetMethod(methodName, declared, parameters) is not { } method || method.ReturnType != typeof(void)) continue;
                    int to = listener.Index;
                    listeners.Add(new(component.Index, member, new ValueOfCopy((_, made) => method.CreateDelegate(member.Type, made[to]))));
                    return;
                }
        throw new FormatException(
            $"no component here or above has a method {methodName}({string.Join(", ", parameters.Select(type => type.Name))})");
    }

    /// <summary>
    /// One bad setting does not stop the rest. Only a FormatException becomes a mistake with its
    /// place; any other exception ends the compilation.
    /// </summary>
    void Try(Setting setting, Action read)
    {
        try { read(); }
        catch (FormatException error) { mistakes.Add($"{setting.Place}: {setting.Name}: {error.Message}"); }
    }
}
