namespace Pembra;

/// <summary>The title of a chapter, section or episode in its two parts: "Chapter 1" and its name.</summary>
public readonly record struct StoryTitle(string Label, string Name)
{
    /// <summary>A title of one part is all name.</summary>
    public static StoryTitle Parse(string? text, string separator = "<br/>") =>
        text?.Split(separator, 2, StringSplitOptions.RemoveEmptyEntries) is [var label, var name] ? new(label, name) : new("", text ?? "");
}
