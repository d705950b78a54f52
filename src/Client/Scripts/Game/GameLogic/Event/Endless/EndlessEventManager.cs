/*
 * Holds the player's endless page and answers questions about cost, record and daily gain from it.
 * LoadEndlessData has to come first, since until then these answers are defaults. The static part
 * keeps the settings saved on the device, reports a run's progress and works out the abilities of
 * a team.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra;

public record EndlessData(EndlessMainPage data)
{
    /// <summary>
    /// Taken when the page arrives, to tell later whether its daily values still count.
    /// </summary>
    readonly ZonedDateTime loadedAt = GameTimeZoneInfo.Current.now();

    /// <summary>
    /// A page loaded at 23:50 with 30 gained gives 0 at 00:05, without a new request.
    /// </summary>
    public int GainedToday => IsOfToday ? data.DailyGainValue : 0;
    public bool IsGainLimited => IsOfToday && data.DailyGainLimited;

    bool IsOfToday => GameTimeZoneInfo.Current.now().isTheSameDay(loadedAt);
}

/// <summary>The endless run: its page, its ranking and the way into it.</summary>
public class EndlessEventManager : SceneSingleton<EndlessEventManager>
{
    const int LargeBatch = 8, SmallBatch = 4;

    EndlessData? mainData;

    /// <summary>Enemies stay loaded for the whole run; otherwise each kind is let go after its last wave of a batch.</summary>
    public static bool IsEndlessWaveResourceAllLoad { get; private set; } = true;

    public static int LastSelectedTeam
    {
        get => LocalData.Get<int>(LocalDataType.Endless_Last_Team_Id);
        set => LocalData.SaveData(LocalDataType.Endless_Last_Team_Id, value);
    }

    public static bool IsEndlessWaveAllLoad() => LocalData.Get<int>(LocalDataType.Endless_Wave_Load) == 0;

    public static void SetEndlessWaveAllLoad(bool all)
    {
        // Saved before SetEndlessSetting, which reads the value back.
        LocalData.SaveData(LocalDataType.Endless_Wave_Load, all ? 0 : 1);
        SetEndlessSetting();
    }

    public static void SetEndlessSetting()
    {
        // The batch size follows the loading mode: 8 waves when everything stays loaded, otherwise
        // 4.
        IsEndlessWaveResourceAllLoad = IsEndlessWaveAllLoad();
        EndlessBattleData.WAVE_NUM = IsEndlessWaveResourceAllLoad ? LargeBatch : SmallBatch;
    }

    public static void LoadRanking(Action<List<EndlessRankInfoInList>> callback) => JRPC.Request(EndlessRankInfo_MethodName, [], callback);

    /// <summary>The run goes on whatever becomes of it.</summary>
    public static void ReportProgress(int wave, string? key) => JRPC.CallUnReliable<RawResponse>(EndlessBattleProgress_MethodName,
        new() { [EndlessBattleProgress_Param_descId] = wave, [EndlessBattleProgress_Param_secretKey] = key }).Subscribe(_ => { }, _ => { });

    /// <summary>
    /// Relies on the helper standing last in the list; an empty list gives null.
    /// </summary>
    public static MonsterModel? GetHelperMonster(List<MonsterModel> attackMonsters) => attackMonsters.LastOrDefault();

    /// <summary>What the ranking shows beside the team.</summary>
    public static List<string> GetOpenBattleAbilityList(int teamNo, MonsterModel? helperMonster)
    {
        var team = Members(TeamType.pve);
        var subTeam = Members(TeamType.pveSub);
        // The helper counts as one of the main team, not of the sub team.
        if (helperMonster != null) team.Add(helperMonster);
        return AbilityActionHelper.GetTeamAllOpenAbilityBySub(team, subTeam).ConvertAll(open => open.Mem2.AbilityID!);

        List<MonsterModel> Members(TeamType type)
        {
            var members = Player.Instance.Team.GetTeam(teamNo, type, isClone: true);
            foreach (var member in members) member.CloneBattleSlotFromCache();
            return members;
        }
    }

    public void LoadEndlessData(Action<EndlessData> callback) => JRPC.Request(GetEndlessMainPage_MethodName, [], answer =>
        callback(mainData = new(answer.DataAsObject<EndlessMainPage>())));

    /// <summary>
    /// 1 stands in until a page has been loaded.
    /// </summary>
    public int GetCost() => mainData?.data.Cost ?? 1;

    /// <summary>
    /// The page may be older than the run just played: a record of 20 and a current wave of 23 give
    /// 23.
    /// </summary>
    public int GetHighestWave(int currentWave) => Math.Max(mainData?.data.HighestWave ?? 0, currentWave);

    public bool IsGrainEnergyLimit() => mainData?.IsGainLimited ?? false;

    public void DoEndlessBattle() => TeamsViewType.Endless.Enter(EndlessBattleData.Create());
}
