using Pembra.Rpc;
using static Pembra.Rpc.Methods.Pvp;

namespace Pembra;

/// <summary>The calls about past duels. Nothing is kept, and a refused one doesn't call back.</summary>
public static class PvpRecordCalls
{
    public static void GetRecords(Action<List<PvpBattleRecordModel>> done) =>
        JRPC.Call(GetBattleRecords_MethodName, null, (success, answer) =>
        {
            if (success && answer.DataAsObject<BattleRecordList?>() is { } list)
                done((list.Records ?? []).ConvertAll(record => PvpBattleRecordModel.Create(record, list)));
        });

    /// <param name="done">Gets null when the log can't be read. Monsters that this game doesn't know are left out of it.</param>
    public static void GetLog(string battleId, Action<PVPStatsData?> done) =>
        JRPC.Request(GetBattleDetail_MethodName, new() { [GetBattleDetail_Param_battleId] = battleId }, answer =>
        {
            var log = answer.TryDataAsObject(out string? text) ? PVPStatsData.Read(text) : null;
            log?.BattleLog.RemoveAll(entry => !GameConfig.HasMonsterID(LoggedUnit.Parse(entry.MonsterData)!.Kind));
            log?.attackMonster.RemoveAll(IsUnknown);
            log?.defenseMonster.RemoveAll(IsUnknown);
            done(log);
        });

    public static void ReportDeclaration(string battleId, Action done) =>
        JRPC.Request(BadDeclaration_MethodName, new() { [BadDeclaration_Param_battleId] = battleId }, _ => done());

    static bool IsUnknown(string member) => !GameConfig.HasMonsterID(LoggedMember.Parse(member)!.Kind);
}
