using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>The calls of the settings. Their callbacks run only after a success, unless they are told the outcome.</summary>
public static class SettingCalls
{
    static Player Me => Player.Instance;

    public static void Rename(string name, Action renamed) => Call(Rename_MethodName, new() { [Rename_Param_name] = name }, _ =>
    {
        Me.Name = name;
        NotificationCenter.RaiseUpdatePlayer(PlayerUpdateType.UPDATE_NAME);
        renamed();
    });

    /// <summary>The caller shows the present, and applies it then.</summary>
    public static void RedeemGiftCode(string code, Action<UserPropertiesChange> redeemed) =>
        Call(RedeemGiftCode_MethodName, new() { [RedeemGiftCode_Param_code] = code }, answer => redeemed(answer.DataAsObject<UserPropertiesChange>()));

    public static void UseInviteCode(string code, Action used) => Call(UseInviteCode_MethodName, new() { [UseInviteCode_Param_code] = code }, _ =>
    {
        Me.InviteCodeUsed = true;
        used();
    });

    public static void LoadInviteCode(Action<InviteCode> loaded) =>
        Call(InviteCodeInfo_MethodName, null, answer => loaded(answer.DataAsObject<InviteCode>()));

    public static void EnablePvp(bool enable, Action<bool> answered) =>
        JRPC.Call(EnablePvp_MethodName, new() { [EnablePvp_Param_enable] = enable }, (success, _) =>
        {
            if (success) Me.PvpSwitchLastChangeTime = Me.timeZoneInfo.now().toUnixTime();
            answered(success);
        });

    /// <summary>The device then starts as if for the first time.</summary>
    public static void DeleteAccount() => Call(DeleteAccount_MethodName, [], _ => Game.CreateNewAccount());

    static void Call(string method, Dictionary<string, object?>? parameters, Action<RawResponse> succeeded) =>
        JRPC.Call(method, parameters, (success, answer) =>
        {
            if (success) succeeded(answer);
        });
}
