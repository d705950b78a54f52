/*
 * Collects the colours and styles of the built-in theme, on top of a few colours that exist
 * without it. Current reads the theme when first asked and keeps it until Forget, after which the
 * next use reads it again.
 */
namespace Stage;

/// <summary>
/// The named colours and styles that templates share: <c>&lt;Color name value/&gt;</c> and <c>&lt;Style name like …&gt;</c>.
/// </summary>
public sealed class Theme
{
    /// <summary>
    /// Template.Read compares with this path too, so that the theme is not taken for a template.
    /// </summary>
    public const string Path = "Theme";
    static Theme? current;

    public static Theme Current => current ?? Read();

    public Dictionary<string, Color> Colors { get; } = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White,
        ["black"] = Color.Black,
        ["grey"] = Color.Grey,
        ["clear"] = Color.Clear,
        ["red"] = new(1, 0, 0),
        ["green"] = new(0, 1, 0),
        ["yellow"] = new(1, 0.92f, 0.02f),
    };

    internal Dictionary<string, Markup> Styles { get; } = [];

    internal static void Forget() => current = null;

    static Theme Read()
    {
        var theme = current = new Theme(); // set first: a colour may name an earlier one
        var mistakes = new List<string>();
        // Without a theme file, only the colours above remain.
        foreach (var entry in Assets.BuiltIn.Find(Path, ".xml") is { } file ? Markup.Read(file).Children : [])
        {
            // A Color with an unreadable value falls through to the next message. A repeated
            // colour replaces the earlier one, even a preset such as "red", while a repeated style
            // is a mistake.
            if (entry["name"] is not { } name) mistakes.Add($"{entry.Place}: expected a name");
            else if (entry.Tag == "Color" && Color.TryParse(entry["value"], out var color)) theme.Colors[name] = color;
            else if (entry.Tag != "Style") mistakes.Add($"{entry.Place}: expected a Style, or a Color with a value like #RRGGBB");
            else if (!theme.Styles.TryAdd(name, entry)) mistakes.Add($"{entry.Place}: the style \"{name}\" exists already");
        }
        return mistakes.Count == 0 ? theme : throw new TemplateException(mistakes);
    }
}
