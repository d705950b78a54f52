namespace Pembra;

/// <summary>A text that shows what its key says in the player's language. Without a key it is a plain text.</summary>
public class LocText : Text
{
    public string LocPackage = "Dialog";
    public string LocKey = "";
    public float EnSizeOffset;
    object?[]? replacements;

    /// <summary>Package and key as templates write them: "package/key", or a key of the dialog package alone.</summary>
    [Names("text")]
    public string Key
    {
        get => $"{LocPackage}/{LocKey}";
        set => (LocPackage, LocKey) = Split(value);
    }

    protected override void Created()
    {
        base.Created();
        if (!LocManager.Exists) return;

        Localize(replacements);
        if (LocManager.IsEnUsLocalCode) FontSize += (int)EnSizeOffset;
        else if (LocManager.UseHackJPFont) Tighten(0.95f);
        else if (LocManager.IsEsEsLocalCode) Tighten(0.9f);
    }

    /// <summary>The text of a key in the form of <see cref="Key"/>.</summary>
    public static string Translate(string key)
    {
        var (package, name) = Split(key);
        return WithLineBreaks(VLoc.T(package, name));
    }

    public static string WithLineBreaks(string words) => words.Replace("<br/>", "\n");

    public virtual string GetLocKey() => LocKey;

    /// <summary>Replacements are names and values in turn, or one map of them.</summary>
    public void Localize(params object?[]? replacements)
    {
        this.replacements = replacements;
        if (GetLocKey() is not { Length: > 0 } key) return;

        text = WithLineBreaks(replacements is [Dictionary<string, object?> map]
            ? VLoc.T(LocPackage, key, map)
            : VLoc.T2(LocPackage, key, replacements));
    }

    public void SetLocale(string locKey, params object?[]? replacements)
    {
        LocKey = locKey;
        Localize(replacements);
    }

    static (string Package, string Key) Split(string key) =>
        key.Split('/', 2) is [var package, var name] ? (package, name) : ("Dialog", key);

    void Tighten(float spacing)
    {
        LineSpacing *= spacing;
        if (FontSize > SmallestLegible) FontSize = Math.Max(FontSize - 2, SmallestLegible);
    }
}
