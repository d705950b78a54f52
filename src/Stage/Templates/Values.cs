/*
 * Turns attribute text into typed values for components, data and placements. Parse chooses a
 * reader by the type, and the readers for floats and vectors all go through Numbers, which checks
 * how many there are. The planner catches a FormatException and adds the file and line to it, so a
 * new reader has to report bad text with that type as well.
 */
using System.Globalization;
using System.Reflection;

namespace Stage;

/// <summary>Reads the text of an attribute as a value of its member's type; a mistake is a <see cref="FormatException"/>.</summary>
public static class Values
{
    /// <summary>
    /// Empty entries vanish before anything is counted, so "1, , 2" holds two numbers.
    /// </summary>
    const StringSplitOptions Tidy = StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries;

    /// <summary>Besides the usual types: assets by their path, and any type with a static <c>Parse(string)</c>.</summary>
    public static object? Parse(Type type, string text, AssetSource? source = null)
    {
        // Comes before the test for "none", so that a text member can hold that word or be empty.
        // A backslash followed by n becomes a line break.
        if (type == typeof(string)) return text.Replace("\\n", "\n");
        // Only types that can be null stop here: "none" is null for an int?, but for an enum it
        // goes on and is read as a member's name.
        if (text is "" or "none" && (!type.IsValueType || Nullable.GetUnderlyingType(type) != null)) return null;
        type = Nullable.GetUnderlyingType(type) ?? type;

        if (type == typeof(float)) return Number(text);
        if (type == typeof(bool)) return bool.TryParse(text, out bool flag) ? flag : throw Expected("true or false", text);
        if (type == typeof(Color)) return Color.Parse(text);
        if (type == typeof(Vector2)) return Pair(text);
        if (type == typeof(Vector3)) return Triple(text);
        if (type == typeof(Vector4)) return Quadruple(text);
        // The given source comes first; what it lacks is looked up by FindSprite, which throws if
        // there is none.
        if (type == typeof(Sprite)) return source?.Load<Sprite>(text) ?? FindSprite(text);
        // Hyphens are dropped and case is ignored, so "top-left" finds TopLeft.
        if (type.IsEnum)
            return Enum.TryParse(type, text.Replace("-", ""), ignoreCase: true, out object? member) ? member
                : throw Expected("one of " + string.Join(", ", Enum.GetNames(type)), text);
        if (IsAsset(type)) return LoadAsset(type, text, source);
        // Float and bool are dealt with above, so this is left with the other primitives, such as
        // int.
        if (type.IsPrimitive) return Primitive(type, text);
        // Without DoNotWrapExceptions, a FormatException from Parse would arrive inside a
        // TargetInvocationException, and the planner would not catch it as a mistake.
        return type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]) is { } parse
            ? parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [text], null)
            : throw new FormatException($"a {type.Name} cannot be written in a template");
    }

    /// <summary>Entries are parted by "|", or by commas when there is none.</summary>
    public static string[] Items(string text) => text.Split(text.Contains('|') ? '|' : ',', Tidy);

    /// <summary>Numbers parted by commas; as many as one of <paramref name="counts"/> says.</summary>
    public static float[] Numbers(string text, params ReadOnlySpan<int> counts)
    {
        string[] words = text.Split(',', Tidy);
        float[] numbers = new float[words.Length];
        bool fits = counts.Contains(words.Length);
        // The invariant culture keeps "1.5" the same number on every machine. One bad word spoils
        // the whole text, and a wrong count does so even if each word is a number.
        for (int i = 0; i < words.Length; i++)
            fits &= float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]);
        return fits ? numbers : throw Expected(counts is [1] ? "a number" : string.Join(" or ", counts.ToArray()) + " numbers", text);
    }

    public static float Number(string text) => Numbers(text, 1)[0];

    /// <summary>One number stands for both.</summary>
    public static Vector2 Pair(string text)
    {
        float[] numbers = Numbers(text, 1, 2);
        return new Vector2(numbers[0], numbers[^1]);
    }

    /// <summary>One number stands for all three; after two, z is <paramref name="z"/>.</summary>
    public static Vector3 Triple(string text, float z = 0) => Numbers(text, 1, 2, 3) switch
    {
        [var all] => new Vector3(all),
        [var x, var y] => new Vector3(x, y, z),
        var numbers => new Vector3(numbers),
    };

    /// <summary>One number stands for all four.</summary>
    static Vector4 Quadruple(string text) => Numbers(text, 1, 4) switch
    {
        [var all] => new Vector4(all),
        var numbers => new Vector4(numbers),
    };

    /// <summary>
    /// Members uses this as well, to decide which fields a template may be required to fill.
    /// </summary>
    internal static bool IsAsset(Type type) =>
        Array.Exists(type.GetInterfaces(), kind => kind.IsGenericType && kind.GetGenericTypeDefinition() == typeof(IAsset<>));

    /// <summary>
    /// Overflow is reported like bad text: "300" for a byte gives "expected a number that fits
    /// Byte".
    /// </summary>
    static object Primitive(Type type, string text)
    {
        try
        {
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            throw Expected("a number that fits " + type.Name, text);
        }
    }

    /// <summary>
    /// The slash only decides the message: a name with one is taken for a picture's path, any other
    /// for a sprite in an atlas.
    /// </summary>
    static Sprite FindSprite(string name) => Sprite.Find(name) ?? throw new FormatException(name.Contains('/')
        ? $"no picture \"{name}\"{Assets.BuiltIn.Hint(name)}"
        : $"no atlas holds the sprite \"{name}\"{Spelling.Hint(name, Atlas.AllSprites.Keys)}");

    static object LoadAsset(Type type, string path, AssetSource? source)
    {
        // Load is generic and the type is known only at run time, so the method is made by
        // reflection.
        var load = typeof(AssetSource).GetMethod(nameof(AssetSource.Load))!.MakeGenericMethod(type);
        // The given source is asked before the built-in assets, so its asset wins where both have
        // the path.
        return load.Invoke(source ?? Assets.BuiltIn, [path]) ?? load.Invoke(Assets.BuiltIn, [path])
            ?? throw new FormatException($"no {type.Name} \"{path}\"{Assets.BuiltIn.Hint(path)}");
    }

    static FormatException Expected(string what, string found) => new($"expected {what}, found \"{found}\"");
}
