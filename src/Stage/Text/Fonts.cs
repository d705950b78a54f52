namespace Stage;

/// <summary>The game's faces, and which of them draws a character.</summary>
public static class Fonts
{
    static readonly Face rounded = new("Rounded"), traditional = new("Traditional") { OutlineShare = 0.8f };
    static readonly Face korean = new("Korean") { ExtraWeight = 0.009f, BoldWeight = 0.018f };
    static readonly Face simplified = new("Simplified") { OutlineShare = 0.8f };
    static readonly Face[] western = [rounded, traditional, simplified, korean];
    static Face[] eastern = western;

    /// <summary>The locale in use, such as "zh_TW". It decides whose forms the shared ideographs take.</summary>
    public static string Language
    {
        get;
        set
        {
            field = value;
            eastern = value switch
            {
                "zh_CN" => [simplified, traditional, rounded, korean],
                "zh_TW" => [traditional, rounded, simplified, korean],
                "ko_KR" => [korean, rounded, traditional, simplified],
                _ => western,
            };
        }
    } = "en_US";

    /// <summary>A face to try before all others; none for the usual one, and for a name that the game has no face of.</summary>
    public static Face? Preferred(string? name) => name switch
    {
        "Korean" => korean,
        "Simplified" => simplified,
        "Traditional" => traditional,
        _ => null,
    };

    static bool IsEastern(int character) => character >= 0x2E80;

    /// <summary>The first face that has every eastern letter of a text, so that neighbours match in weight.</summary>
    public static Face? EasternFaceFor(ReadOnlySpan<char> text)
    {
        if (!text.ContainsAnyInRange('\u2E80', '\uFFFF')) return null;
        foreach (var face in eastern)
            if (Covers(face, text)) return face;
        return null;
    }

    /// <summary>Whether a text sets its ellipsis at half height, as Chinese and Japanese do.</summary>
    public static bool HasHighDots(Face? easternFace) => easternFace != null && easternFace != korean;

    /// <summary>The character from the first face that has it; the sign for a missing one when none has.</summary>
    public static Letter Find(int character, Face? easternFace = null)
    {
        if (easternFace != null && IsEastern(character)) return easternFace.Find(character);
        foreach (var face in IsEastern(character) ? eastern : western)
            if (face.Find(character) is { IsMissing: false } letter) return letter;
        return rounded.Find('\u25A1');
    }

    static bool Covers(Face face, ReadOnlySpan<char> text)
    {
        foreach (var rune in text.EnumerateRunes())
            if (IsEastern(rune.Value) && face.Find(rune.Value).IsMissing) return false;
        return true;
    }
}
