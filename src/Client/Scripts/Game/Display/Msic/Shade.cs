namespace Pembra;

/// <summary>What dims the screen behind a dialog or a skill: the art knows no black.</summary>
public static class Shade
{
    public static Color Ink => Theme.Current.Colors["shade"];
}
