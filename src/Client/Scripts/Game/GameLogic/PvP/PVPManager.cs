namespace Pembra;

/// <summary>Stand-in until duels are built: nobody is challenged.</summary>
public class PVPManager : SceneSingleton<PVPManager>
{
    public const string ChallengedAlertKey = "ChallengedIndicator";
    public const int UnlockChapter = 3;

    public static bool EnablePVP() => Runtime.getOrDefaultBool("client.enable.pvp", true);
    public static void CheckUnlockPvP(Action? callback) => callback?.Invoke();
    public static void AddMonsterDeadLog(float time, MonsterComponent unit) { }
    public static void CreatePVPCastSkillLog(MonsterComponent caster, int index, float time) { }
    public static void SetSkillDamageTime(MonsterComponent caster, int index, bool isCritical) { }
}
