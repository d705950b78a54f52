namespace Pembra;

/// <summary>Stand-in until dramas are played: none is showing.</summary>
public class DramaScreen : IHardwareBackButtonHandler
{
    public static DramaScreen? IsShowingInstance => null;

    public static string GetDramaBackgroundPath(string bg) => $"Textures/Drama/BG/{bg}";

    public void OnHardwareBackButtonPressed() { }
}
