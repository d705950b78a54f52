namespace Pembra.Server;

/// <summary>Stand-in until achievements are built: there are none to earn.</summary>
sealed class Achievements
{
    [Method("achieve.loadAchievement")]
    public Dictionary<string, Rpc.AchievementState> LoadAchievement(Account player) => [];
}
