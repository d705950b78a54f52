/*
 * Adds to a button an optional text label, without which the label methods do nothing, and method
 * forms of subscribing to its clicks.
 */
namespace Pembra;

/// <summary>A button with a localised label.</summary>
public class MButton : Button
{
    public LocText? Label;

    public void SetLabel(string package, string key, params object?[]? replacements)
    {
        Label?.LocPackage = package;
        Label?.SetLocale(key, replacements);
    }

    public void AddEventListener(Action listener) => Click += listener;

    /// <summary>
    /// Needs the same delegate that was added; a newly written lambda would not match.
    /// </summary>
    public void RemoveEventListener(Action listener) => Click -= listener;

    public void ResetHackJPFont()
    {
        if (LocManager.UseHackJPFont) Label?.Node.OffsetMin = default;
    }
}
