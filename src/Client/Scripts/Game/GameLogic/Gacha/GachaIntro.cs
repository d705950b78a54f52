namespace Pembra;

public enum RareGachaCostType { free, gold, ticket }

/// <summary>Stand-in until summons are built: no introduction is due.</summary>
public class GachaIntro
{
    public static GachaIntro Instance { get; } = new();

    public void ShowIntroDramas(Action<bool> callback) => callback(false);
}
