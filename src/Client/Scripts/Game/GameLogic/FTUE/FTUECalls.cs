using Pembra.Rpc;
using static Pembra.Rpc.Methods.Ftue2;

namespace Pembra;

/// <summary>The tutorial's calls. A newcomer has nowhere else to go, so one that is refused is sent again once they have been told.</summary>
public static class FTUECalls
{
    static TeamData Teams => Player.Instance.Team;

    public static void Call(string method, Dictionary<string, object?>? parameters, Action<RawResponse> done) =>
        JRPC.Call(method, parameters, (success, answer) =>
        {
            if (success) done(answer);
            else AfterTelling(answer, () => Call(method, parameters, done));
        });

    /// <summary>Goes on when the player has closed the refusal's window, or a notice in its place.</summary>
    public static void AfterTelling(RawResponse refusal, Action next) =>
        refusal.ErrorWindowCloseCallback = refusal.HasErrorWindow ? next : () => Apologize(next);

    public static void Apologize(Action next) =>
        ErrorHandlers.OpenOnTop("title_notice", ErrorHandlers.Explain("ftue_try_again_label"), null, "btn_ok").CloseDelegate = next;

    public static void ChooseStarter(string kind, Action done) => Call(FirstCard_MethodName, new() { [FirstCard_Param_monsterDescId] = kind }, answer =>
    {
        var team = Adopt(answer);
        Player.Instance.CaptainMonsterId = team[0];
        Teams.UpdateTeamByNo(0, team, TeamType.pve);
        NotificationCenter.RaiseUpdatePlayerCaptin();
        done();
    });

    /// <param name="unfit">The server doesn't take this name.</param>
    public static void GiveName(string name, Action done, Action unfit) =>
        JRPC.Call(FirstName_MethodName, new() { [FirstName_Param_name] = name }, (success, answer) =>
        {
            if (!success)
            {
                AfterTelling(answer, answer.errCode == (int)GameErrorCodes.BadUsername ? unfit : () => GiveName(name, done, unfit));
                return;
            }
            Player.Instance.Name = name.Trim(); // as the server keeps it
            NotificationCenter.RaiseUpdatePlayer(PlayerUpdateType.UPDATE_NAME);
            done();
        });

    public static void GetTeamMembers(Action done) => Call(GetTeamMember_MethodName, null, answer =>
    {
        Teams.UpdateTeamByNo(0, [.. Teams.GetTeamIDs(0, TeamType.pve), .. Adopt(answer)], TeamType.pve);
        done();
    });

    /// <param name="party">None for an empty place.</param>
    public static void SaveTeam(List<string?> party, Action done) =>
        Call(UpdateFirstParty_MethodName, new() { [UpdateFirstParty_Param_party] = party }, _ =>
        {
            Teams.UpdateTeamByNo(0, [.. party.OfType<string>()], TeamType.pve);
            done();
        });

    static List<string> Adopt(RawResponse answer) =>
        [.. answer.DataAsObject<List<Monster>>().Select(card => MonsterCache.AddMonsterFromRPC(card, isNew: false)?.Id).OfType<string>()];
}
