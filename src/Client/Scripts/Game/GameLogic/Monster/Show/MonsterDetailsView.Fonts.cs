/*
 * Maps a monster's exceed count to the path of its digit font: 0 or less gives NumNormal, 1 gives
 * NumExceed1, 2 gives NumExceed2, 3 gives the unnumbered NumExceed, and 4 or more share
 * NumExceed4.
 */
namespace Pembra;

public partial class MonsterDetailsView
{
    const string NumFontPathFormat = "Textures/Fonts/";
    const string NormalNumFont = "NumNormal", ExceedNumFont = "NumExceed1", Exceed2NumFont = "NumExceed2";
    const string Exceed3NumFont = "NumExceed", ExceedFullNumFont = "NumExceed4";

    /// <summary>Where <see cref="NumberFont"/> finds the digits of an exceed count.</summary>
    public static string GetNumFontPath(SafeInt exceed) => (int)exceed switch
    {
        <= 0 => NumFontPathFormat + NormalNumFont,
        1 => NumFontPathFormat + ExceedNumFont,
        2 => NumFontPathFormat + Exceed2NumFont,
        3 => NumFontPathFormat + Exceed3NumFont,
        _ => NumFontPathFormat + ExceedFullNumFont,
    };
}
