namespace Pembra;

public static class InputFieldExtension
{
    /// <summary>Whether the text is longer than the limit, by default the field's own; wide characters count twice.</summary>
    public static bool IsInputCharacterReachLimits(this InputField field, int limit = -1) =>
        TextRules.Width(field.text) > (limit < 0 ? field.CharacterLimit : limit);
}
