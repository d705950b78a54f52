using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Pembra.Server;

/// <summary>
/// Makes a method answer the call of this name. A parameter of type <see cref="Account"/> or <see cref="Session"/> is the caller's
/// and makes a token necessary. Every other one is read from the call by its name;
/// it may be absent only if it is nullable or has a default.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class MethodAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>The client calls it in passing and doesn't ask again when the answer is lost, so side data waits for another call.</summary>
    public bool IsQuiet { get; init; }

    /// <summary>The client asks for it in one batch with others. It changes nothing that anybody owns.</summary>
    public bool MayBeBatched { get; init; }
}

/// <summary>The key under which a parameter travels, where that would make a poor name: <c>[Key("p6")] int stars</c>.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class KeyAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>A method that answers a call, and how to read its parameters.</summary>
public sealed class ServerMethod
{
    sealed record Parameter(ParameterInfo Info, string Key, NullabilityInfo Nullability);

    readonly MethodInfo method;
    readonly Parameter[] parameters;

    public static IReadOnlyDictionary<string, ServerMethod> All { get; } = typeof(ServerMethod).Assembly.GetTypes()
        .SelectMany(type => type.GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly))
        .SelectMany(method => method.GetCustomAttributes<MethodAttribute>(),
            (method, mark) => (mark.Name, Method: new ServerMethod(method, mark)))
        .ToDictionary(entry => entry.Name, entry => entry.Method);

    internal bool NeedsPlayer { get; }
    internal bool IsQuiet { get; }
    internal bool MayBeBatched { get; }
    internal Type Area => method.DeclaringType!;

    ServerMethod(MethodInfo method, MethodAttribute mark)
    {
        this.method = method;
        (IsQuiet, MayBeBatched) = (mark.IsQuiet, mark.MayBeBatched);
        var nullability = new NullabilityInfoContext();
        parameters = Array.ConvertAll(method.GetParameters(),
            info => new Parameter(info, info.GetCustomAttribute<KeyAttribute>()?.Name ?? info.Name!, nullability.Create(info)));
        NeedsPlayer = parameters.Any(parameter => parameter.Info.ParameterType == typeof(Account)
            || parameter.Info.ParameterType == typeof(Session));
    }

    /// <summary>What was given, under the names that it has here: those of a call often say nothing.</summary>
    internal JsonObject Named(Dictionary<string, JsonElement> given) => new(parameters
        .Where(parameter => given.ContainsKey(parameter.Key))
        .Select(parameter => KeyValuePair.Create(parameter.Info.Name!, Json.Convert<JsonNode>(given[parameter.Key]))));

    /// <summary>A method without a result answers true.</summary>
    internal object? Invoke(Services services, Account? player, Session? session, Dictionary<string, JsonElement> given)
    {
        object?[] arguments = Array.ConvertAll(parameters, Argument);
        object? result = method.Invoke(services.Get(Area), BindingFlags.DoNotWrapExceptions, null, arguments, null);
        return method.ReturnType == typeof(void) ? true : result;

        object? Argument(Parameter parameter)
        {
            if (parameter.Info.ParameterType == typeof(Account)) return player;
            if (parameter.Info.ParameterType == typeof(Session)) return session;
            return Read(parameter, given.GetValueOrDefault(parameter.Key));
        }
    }

    static object? Read(Parameter parameter, JsonElement value)
    {
        if (value.ValueKind is JsonValueKind.Undefined or JsonValueKind.Null)
        {
            if (parameter.Info.HasDefaultValue) return parameter.Info.DefaultValue;
            return parameter.Nullability.WriteState == NullabilityState.Nullable ? null : throw Malformed("is missing");
        }
        try
        {
            if (HoldsNull(value) && !AllowsNullInside(parameter.Nullability)) throw Malformed("holds a null");
            return value.Deserialize(parameter.Info.ParameterType, Json.Options);
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException or OverflowException)
        {
            throw Malformed("has the wrong type");
        }

        GameError Malformed(string why) => new(GameErrorCodes.BadRequest, $"\"{parameter.Key}\" {why}");
    }

    static bool HoldsNull(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Array => value.EnumerateArray().Any(HoldsNull),
        JsonValueKind.Object => value.EnumerateObject().Any(member => HoldsNull(member.Value)),
        var kind => kind == JsonValueKind.Null,
    };

    static bool AllowsNullInside(NullabilityInfo type) =>
        (type.ElementType is { } element ? [element] : type.GenericTypeArguments)
        .Any(inner => inner.WriteState == NullabilityState.Nullable || AllowsNullInside(inner));
}
