using System.Collections.Concurrent;
using System.Reflection;

namespace Stage;

/// <summary>A public field, settable property or event that a template can fill.</summary>
sealed class Member(MemberInfo info, Type type)
{
    public MemberInfo Info => info;
    public Type Type => type;

    /// <summary>The type of the entries when it is an array or a list.</summary>
    public Type? ItemType { get; } = ItemTypeOf(type);

    /// <summary>What it holds, be it one or many.</summary>
    public Type HeldType => ItemType ?? type;

    /// <summary>It holds objects or components of the same copy.</summary>
    public bool IsLink => HeldType == typeof(SceneObject) || HeldType.IsAssignableTo(typeof(Component));

    public void Set(object target, object? value)
    {
        if (info is FieldInfo field) field.SetValue(target, value);
        else if (info is PropertyInfo property) property.SetValue(target, value);
        else ((EventInfo)info).AddEventHandler(target, (Delegate?)value);
    }

    /// <summary>A new array or list of its kind.</summary>
    public IList Collect(IList items)
    {
        var array = Array.CreateInstance(ItemType!, items.Count);
        items.CopyTo(array, 0);
        return type.IsArray ? array : (IList)Activator.CreateInstance(type, array)!;
    }

    static Type? ItemTypeOf(Type type)
    {
        if (type.IsArray) return type.GetElementType();
        bool isList = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);
        return isList ? type.GenericTypeArguments[0] : null;
    }
}

/// <summary>What templates can fill in one class, by name and without regard to case.</summary>
sealed class Members
{
    const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly;
    static readonly ConcurrentDictionary<Type, Members> ByType = new();

    readonly List<Member> all = [];
    readonly Type type;
    List<Member>? required;

    Members(Type type)
    {
        this.type = type;
        foreach (var field in type.GetFields(Own))
            if (!field.IsInitOnly) all.Add(new Member(field, field.FieldType));
        foreach (var property in type.GetProperties(Own))
            if (property.SetMethod is { IsPublic: true }) all.Add(new Member(property, property.PropertyType));
        foreach (var signal in type.GetEvents(Own)) all.Add(new Member(signal, signal.EventHandlerType!));

        // Asked for inherited members, reflection would describe them anew for each of the thousand classes that share them.
        if (type.BaseType is { } parent) all.AddRange(Of(parent).all.ExceptBy([.. Names], member => member.Info.Name));
    }

    public IEnumerable<string> Names => all.Select(member => member.Info.Name);

    /// <summary>The fields that find their objects by their own name.</summary>
    public IEnumerable<Member> LinkFields => all.Where(member => member is { Info: FieldInfo, IsLink: true });

    /// <summary>The fields that are declared never to be null and that only a template can make so.</summary>
    public List<Member> Required => required ??= FindRequired();

    public static Members Of(Type type) => ByType.GetOrAdd(type, static type => new Members(type));

    public Member? Find(string name) =>
        all.Find(member => member.Info.Name == name)
        ?? all.Find(member => member.Info.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    public Member? DataCalled(string tag) =>
        all.Find(member => member.ItemType?.Name == tag && member.ItemType.IsDefined(typeof(TemplateDataAttribute)));

    List<Member> FindRequired()
    {
        var candidates =
            all.FindAll(member => member.Info is FieldInfo && (member.IsLink || Values.IsAsset(member.HeldType)));
        if (candidates.Count == 0) return candidates;
        object fresh = Activator.CreateInstance(type)!;
        var nullability = new NullabilityInfoContext();
        return candidates.FindAll(member =>
            member.Info is FieldInfo field && field.GetValue(fresh) is null
                && nullability.Create(field).ReadState == NullabilityState.NotNull);
    }
}

/// <summary>The components that a tag can name: those of the engine and of every assembly that stands on it.</summary>
static class ComponentTypes
{
    static readonly Dictionary<string, Type> ByName = [];
    static readonly HashSet<Assembly> Seen = [];
    static readonly Lock Gate = new();

    public static IEnumerable<string> Names => ByName.Keys;

    public static Type? Find(string name)
    {
        lock (Gate)
        {
            Scan(typeof(Component).Assembly);
            // Hosts name the game's assembly, but may not have loaded it yet.
            var open = new Queue<Assembly>(Assembly.GetEntryAssembly() is { } entry ? [entry] : []);
            while (!ByName.ContainsKey(name) && open.TryDequeue(out var assembly))
            {
                var references = assembly.GetReferencedAssemblies();
                if (!references.Any(reference => reference.Name == nameof(Stage))) continue;
                Scan(assembly);
                foreach (var reference in references)
                    if (reference.GetPublicKeyToken() is not { Length: > 0 }) open.Enqueue(Assembly.Load(reference));
            }
            return ByName.GetValueOrDefault(name);
        }
    }

    static void Scan(Assembly assembly)
    {
        if (!Seen.Add(assembly)) return;
        foreach (var type in assembly.GetExportedTypes())
            if (!type.IsAbstract && type.IsSubclassOf(typeof(Component))) ByName.TryAdd(type.Name, type);
    }
}
