namespace Pembra;

/// <summary>Stand-in until achievements are built: it asks for their state and keeps nothing.</summary>
public class AchievementManager : SceneSingleton<AchievementManager>
{
    public int ClaimableCount => 0;

    public void InitStateInfo(Action callback) =>
        JRPC.AddBatchCall(Rpc.Methods.Achieve.LoadAchievement_MethodName, null, (_, _) => callback());

    public static AchievementBattle? GetAchievement(AchievementClient id) => null;

    public static void ResetClientAchievements() { }

    public static List<string> GetClientClaimableIdsOfWin() => [];

    public static List<string> GetClientClaimableIdsOfLose() => [];
}
