/*
 * Turns typed lines into calls of the console's public methods. The table of commands comes by
 * reflection from the methods that carry the attribute, so a new command needs no registering. Run
 * and TryRun hand a line to Obey, which looks up the name, parses the words to the types of the
 * parameters and invokes the method.
 */
using System.ComponentModel;
using System.Reflection;
using System.Text.Json;

namespace Pembra.Server;

/// <summary>Makes a method of the console a command that can be typed: <c>FailNextCall</c> becomes fail-next-call.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(string help) : Attribute
{
    public string Help => help;
}

public sealed partial class ServerConsole
{
    /// <summary>
    /// Built at first use and then kept. Two marked overloads of one name would make ToDictionary
    /// throw.
    /// </summary>
    static Dictionary<string, MethodInfo> Commands => field ??= typeof(ServerConsole).GetMethods()
        .Where(method => method.IsDefined(typeof(CommandAttribute)))
        .ToDictionary(method => JsonNamingPolicy.KebabCaseLower.ConvertName(method.Name));

    [Command("lists the commands")]
    public string Help() =>
        string.Join('\n',
            Commands.Select(command => $"{Usage(command.Key),-36} {command.Value.GetCustomAttribute<CommandAttribute>()!.Help}"));

    /// <summary>Runs one typed line and gives what to print. The last parameter takes the rest of the line.</summary>
    public string Run(string line)
    {
        TryRun(line, out string answer);
        return answer;
    }

    /// <summary>False when the line was refused; the answer then says why.</summary>
    public bool TryRun(string line, out string answer)
    {
        try
        {
            answer = Obey(line);
            return true;
        }
        catch (Exception error) when (error is ArgumentException or FormatException or OverflowException or JsonException or GameError)
        {
            answer = error.Message;
            return false;
        }
    }

    string Obey(string line)
    {
        const StringSplitOptions Words = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;
        if (line.Split(' ', 2, Words) is not [var name, .. var rest]) return "";
        if (!Commands.TryGetValue(name, out var method)) throw new FormatException($"There is no command {name}; try help");

        var parameters = method.GetParameters();
        // With two parameters, "a b c" is split into "a" and "b c", so the last one keeps its
        // spaces.
        string[] words = rest is [var text] ? text.Split(' ', Math.Max(1, parameters.Length), Words) : [];
        if (words.Length > parameters.Length || words.Length < parameters.Count(parameter => !parameter.HasDefaultValue))

            throw new FormatException(Usage(name));

        // Type.Missing lets Invoke fill in the default value of a parameter that wasn't typed.
        object?[] arguments =
            [.. parameters.Select((parameter, i) => i < words.Length ? Parse(words[i], parameter.ParameterType) : Type.Missing)];
        // Unwrapped, a command's own exception reaches the filter in TryRun; as a
        // TargetInvocationException it would slip past it.
        return method.Invoke(this, BindingFlags.DoNotWrapExceptions, null, arguments, null) as string ?? "ok";
    }

    static object? Parse(string word, Type type) => type == typeof(bool) && word is "on" or "off"
        ? word == "on"
        : TypeDescriptor.GetConverter(type).ConvertFromInvariantString(word);

    static string Usage(string name) =>
        string.Join(' ', [name, .. Commands[name].GetParameters()
            .Select(parameter => parameter.HasDefaultValue ? $"[{parameter.Name}]" : $"<{parameter.Name}>")]);
}
