namespace Pembra;

/// <summary>Stand-in until duels are built: nobody is challenged.</summary>
public class PVPManager : SceneSingleton<PVPManager>
{
    public const string ChallengedAlertKey = "ChallengedIndicator";
    public const int UnlockChapter = 3;

    public static bool EnablePVP() => Runtime.getOrDefaultBool("client.enable.pvp", true);
    public static void CheckUnlockPvP(Action? callback) => callback?.Invoke();
}
