using Pembra.Rpc;
using static Pembra.Rpc.Methods.Auth;

namespace Pembra;

/// <summary>Asks the server about outside accounts. A call that fails answers with nothing.</summary>
public class SnAccountManager
{
    /// <summary>The players that the account leads to, by id. The token goes along: the server tells only the account's owner.</summary>
    public void ListLinkedAccounts(SnAccountSession session, Action<Dictionary<string, UserProgress>?> callback, bool blocking) =>
        Call(SnLookup_MethodName, Proof(session),
            (success, answer) => callback(success ? answer.DataAsObject<Dictionary<string, UserProgress>>() : null), blocking);

    /// <summary>Binds the account to a player, and answers with the id of the one it now leads to.</summary>
    public void SelectProgress(SnAccountSession session, string playerId, Action<string?> callback)
    {
        var parameters = Proof(session);
        parameters[SnBind_Param_snName] = session.UserName;
        parameters[SnBind_Param_newPlayerId] = playerId;
        Call(SnBind_MethodName, parameters,
            (success, answer) => callback(success && answer.DataAsObject<string>() is { Length: > 0 } boundId ? boundId : null));
    }

    /// <summary>Has a code sent to the address. A server that posts nothing answers with the folder in which the letter lies.</summary>
    public static void SendEmailCode(string address, Action<string?> sent) =>
        Call(SendEmailCode_MethodName, new() { [SendEmailCode_Param_email] = address }, (success, answer) =>
        {
            if (success) sent(answer.d is { ValueKind: System.Text.Json.JsonValueKind.String } folder ? folder.GetString() : null);
        });

    // The usual error window is only for codes from 1000 on, and a wrong e-mail code is below that.
    static void Call(string method, Dictionary<string, object?> parameters, RPCResponse callback, bool lockScreen = true) =>
        JRPC.Call(method, parameters, (success, answer) =>
        {
            string refusal = $"RPCError_{answer.errCode}";
            if (!success && !answer.isGameLogicError && VLoc.Exists("dialog", refusal)) Notices.Closable("error_label", refusal, "btn_ok");
            callback(success, answer);
        }, lockScreen);

    static Dictionary<string, object?> Proof(SnAccountSession session) => new()
    {
        [SnBind_Param_sn] = (int)session.account.Sn,
        [SnBind_Param_snuid] = session.account.Snuid,
        [SnBind_Param_token] = session.token,
    };
}
