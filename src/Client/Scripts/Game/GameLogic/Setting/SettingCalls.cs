using Pembra.Rpc;
using static Pembra.Rpc.Methods.User;

namespace Pembra;

/// <summary>The calls of the settings. Their callbacks run only after a success, unless they are told the outcome.</summary>
public static class SettingCalls
{
    static Player Me => Player.Instance;

    public static void Rename(string name, Action renamed) => JRPC.Request(Rename_MethodName, new() { [Rename_Param_name] = name }, _ =>
    {
        Me.Name = name;
        NotificationCenter.RaiseUpdatePlayer(PlayerUpdateType.UPDATE_NAME);
        renamed();
    });

    /// <summary>The caller shows the present, and applies it then.</summary>
    public static void RedeemGiftCode(string code, Action<UserPropertiesChange> redeemed) =>
        JRPC.Request(RedeemGiftCode_MethodName, new() { [RedeemGiftCode_Param_code] = code }, redeemed);

    public static void UseInviteCode(string code, Action used) =>
        JRPC.Request(UseInviteCode_MethodName, new() { [UseInviteCode_Param_code] = code }, _ =>
        {
            Me.InviteCodeUsed = true;
            used();
        });

    public static void LoadInviteCode(Action<InviteCode> loaded) =>
        JRPC.Request(InviteCodeInfo_MethodName, null, loaded);

    public static void EnablePvp(bool enable, Action<bool> answered) =>
        JRPC.Call(EnablePvp_MethodName, new() { [EnablePvp_Param_enable] = enable }, (success, _) =>
        {
            if (success) Me.PvpSwitchLastChangeTime = Me.timeZoneInfo.now().toUnixTime();
            answered(success);
        });

    /// <summary>The device then starts as if for the first time.</summary>
    public static void DeleteAccount() => JRPC.Request(DeleteAccount_MethodName, [], _ => Game.CreateNewAccount());
}
