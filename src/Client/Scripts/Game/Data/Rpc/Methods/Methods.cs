/*
 * Covers the account, user, version, runtime data, logging, metric and test calls, and carries the
 * summary for the whole Methods class. The class is partial, so its parts merge into one type as
 * long as they keep this namespace and the same modifiers that conflict with nothing. The nested
 * classes are not partial, which means an area has to stay within one declaration: a second class
 * Auth elsewhere in Methods would not compile. Callers read the constants directly; there is
 * nothing to create or initialise.
 */
namespace Pembra.Rpc;

/// <summary>How calls and their parameters are spelt on the wire, one nested class an area.</summary>
public static partial class Methods
{
    /// <summary>
    /// Keys for the same kind of value vary between these calls. A password is "passwd" in
    /// IssueToken and RegisterDevice but "password" in IssueTokenWithSN, and a token is "token" in
    /// IssueTokenWithSN but "sntk" in SnBind. Code that builds arguments for several of them can't
    /// share one key.
    /// </summary>
    public static class Auth
    {
        /// <summary>
        /// The capital A inside "disAssociateSnAccount" is part of the wire name; tidying it to
        /// "disassociate" would name another call.
        /// </summary>
        public const string DisAssociateSnAccount_MethodName = "auth.disAssociateSnAccount";
        public const string DisAssociateSnAccount_Param_sn = "sn";
        public const string DisAssociateSnAccount_Param_snuid = "snuid";

        public const string IssueAdminToken_MethodName = "auth.issueAdminToken";
        public const string IssueAdminToken_Param_playerId = "playerId";

        /// <summary>
        /// A call of its own, with the 2 in its wire name. It has "aid" in addition to the
        /// "playerId" of IssueAdminToken, so switching between them means changing the arguments as
        /// well as the name.
        /// </summary>
        public const string IssueAdminToken2_MethodName = "auth.issueAdminToken2";
        public const string IssueAdminToken2_Param_aid = "aid";
        public const string IssueAdminToken2_Param_playerId = "playerId";

        public const string IssueToken_MethodName = "auth.issueToken";
        public const string IssueToken_Param_userId = "userId";
        /// <summary>
        /// The identifier ends in password but the key is "passwd"; writing the key out by hand
        /// from the identifier gets it wrong.
        /// </summary>
        public const string IssueToken_Param_password = "passwd";

        public const string IssueTokenWithSN_MethodName = "auth.issueTokenWithSN";
        /// <summary>
        /// The pair "sn" and "snuid" recurs unchanged in SnBind, SnLookup and
        /// DisAssociateSnAccount, one of the few sets that reads the same across these calls.
        /// </summary>
        public const string IssueTokenWithSN_Param_sn = "sn";
        public const string IssueTokenWithSN_Param_snuid = "snuid";
        public const string IssueTokenWithSN_Param_snName = "snName";
        public const string IssueTokenWithSN_Param_token = "token";
        public const string IssueTokenWithSN_Param_userId = "userId";
        public const string IssueTokenWithSN_Param_password = "password";

        public const string ProveAccount_MethodName = "auth.proveAccount";
        public const string ProveAccount_Param_userId = "userId";
        public const string ProveAccount_Param_challenge = "challenge";

        public const string RegisterDevice_MethodName = "auth.registerDevice";
        public const string RegisterDevice_Param_password = "passwd";
        public const string RegisterDevice_Param_clientType = "clientType";
        public const string RegisterDevice_Param_deviceId = "deviceId";
        public const string RegisterDevice_Param_deviceModel = "deviceModel";
        public const string RegisterDevice_Param_os = "os";
        public const string RegisterDevice_Param_osVersion = "osVersion";

        public const string SendEmailCode_MethodName = "auth.sendEmailCode";
        public const string SendEmailCode_Param_email = "email";

        public const string SnBind_MethodName = "auth.snBind";
        public const string SnBind_Param_sn = "sn";
        public const string SnBind_Param_snuid = "snuid";
        public const string SnBind_Param_token = "sntk";
        /// <summary>
        /// Abbreviated to "newPid", although other calls in this class write a player id out as
        /// "playerId".
        /// </summary>
        public const string SnBind_Param_newPlayerId = "newPid";
        public const string SnBind_Param_snName = "snName";

        public const string SnLookup_MethodName = "auth.snLookup";
        public const string SnLookup_Param_sn = "sn";
        public const string SnLookup_Param_snuid = "snuid";
    }

    public static class User
    {
        public const string AddCurrency_MethodName = "user.addCurrency";
        /// <summary>
        /// The key is the bare "type"; the word currency survives only in the identifier and the
        /// method name.
        /// </summary>
        public const string AddCurrency_Param_currencyType = "type";
        public const string AddCurrency_Param_amount = "amount";

        public const string AutoLoad_MethodName = "user.autoLoad";

        public const string CalculateBanners_MethodName = "user.calculateBanners";
        /// <summary>
        /// Platform and locale are written in full here, whereas Load below sends them as "p" and
        /// "lang". Arguments prepared for one call can't be passed to the other unchanged, though
        /// "clientVer" is the same in both.
        /// </summary>
        public const string CalculateBanners_Param_platform = "platform";
        public const string CalculateBanners_Param_locale = "locale";
        public const string CalculateBanners_Param_clientVer = "clientVer";

        public const string ChangePnSetting_MethodName = "user.changePnSetting";
        public const string ChangePnSetting_Param_pnSetting = "pnSetting";

        public const string EnablePvp_MethodName = "user.enablePvp";
        public const string EnablePvp_Param_enable = "enable";

        public const string ForgeLogin_MethodName = "user.forgeLogin";
        public const string ForgeLogin_Param_days = "days";

        public const string IncreaseExp_MethodName = "user.increaseExp";
        public const string IncreaseExp_Param_delta = "delta";

        public const string InitRoleInfoInFtue_MethodName = "user.initRoleInfoInFtue";
        public const string InitRoleInfoInFtue_Param_name = "name";
        public const string InitRoleInfoInFtue_Param_birthday = "birthday";
        public const string InitRoleInfoInFtue_Param_gender = "gender";

        public const string InviteCodeInfo_MethodName = "user.inviteCodeInfo";

        public const string Load_MethodName = "user.load";
        /// <summary>
        /// UpdateUtcOffset uses this same key, "utcOffset", so the offset has one spelling whether
        /// it is sent at load or by itself.
        /// </summary>
        public const string Load_Param_utcOffset = "utcOffset";
        /// <summary>
        /// Locale has four spellings among these constants: "lang" here, "locale" in
        /// CalculateBanners, "localeCode" in Meta.CurrentVersion and "l" in Announcement.Load.
        /// </summary>
        public const string Load_Param_locale = "lang";
        public const string Load_Param_platform = "p";
        public const string Load_Param_clientVer = "clientVer";
        public const string Load_Param_deviceId = "deviceId";
        public const string Load_Param_skipFtue = "skipFtue";
        public const string Load_Param_info = "info";

        public const string RedeemGiftCode_MethodName = "user.redeemGiftCode";
        public const string RedeemGiftCode_Param_code = "code";

        public const string Refresh_MethodName = "user.refresh";

        public const string Rename_MethodName = "user.rename";
        public const string Rename_Param_name = "name";

        public const string DeleteAccount_MethodName = "user.deleteAccount";

        public const string ResetExpByLevel_MethodName = "user.resetExpByLevel";
        public const string ResetExpByLevel_Param_level = "level";

        public const string UpdateAvatar_MethodName = "user.updateAvatar";
        public const string UpdateAvatar_Param_avatarMonsterId = "avatarMonsterId";

        public const string UpdatePartyAll_MethodName = "user.updatePartyAll";
        /// <summary>
        /// The keys come in matching pairs, one plain and one for pvp: "parties" with "pvpParties",
        /// "backs" with "pvpBacks" and "str" with "pvpStr". UpdatePartyName differs, with a single
        /// "isPvp" key in place of a second set.
        /// </summary>
        public const string UpdatePartyAll_Param_parties = "parties";
        public const string UpdatePartyAll_Param_str = "str";
        public const string UpdatePartyAll_Param_backs = "backs";
        public const string UpdatePartyAll_Param_pvpParties = "pvpParties";
        public const string UpdatePartyAll_Param_pvpBacks = "pvpBacks";
        public const string UpdatePartyAll_Param_pvpStr = "pvpStr";
        public const string UpdatePartyAll_Param_canUpdateAvatar = "canUpdateAvatar";

        public const string UpdatePartyName_MethodName = "user.updatePartyName";
        public const string UpdatePartyName_Param_index = "index";
        public const string UpdatePartyName_Param_name = "name";
        public const string UpdatePartyName_Param_isPvp = "isPvp";

        public const string UpdatePnToken_MethodName = "user.updatePnToken";
        public const string UpdatePnToken_Param_token = "token";

        public const string UpdateStr_MethodName = "user.updateStr";
        /// <summary>
        /// Also a key of UpdatePartyAll, but the companions differ: "atkStr" and "defStr" here,
        /// "pvpStr" there.
        /// </summary>
        public const string UpdateStr_Param_str = "str";
        public const string UpdateStr_Param_atkStr = "atkStr";
        public const string UpdateStr_Param_defStr = "defStr";

        public const string UpdateUtcOffset_MethodName = "user.updateUtcOffset";
        public const string UpdateUtcOffset_Param_utcOffset = "utcOffset";

        public const string UploadConversionData_MethodName = "user.uploadConversionData";
        public const string UploadConversionData_Param_data = "data";
        /// <summary>
        /// Sent as the two letters "cc", next to a "data" key written in full.
        /// </summary>
        public const string UploadConversionData_Param_countryCode = "cc";

        public const string UseInviteCode_MethodName = "user.useInviteCode";
        public const string UseInviteCode_Param_code = "code";
    }

    /// <summary>
    /// The version call writes its keys in full, so platform is "platform" as in CalculateBanners
    /// and not the "p" of User.Load.
    /// </summary>
    public static class Meta
    {
        public const string CurrentVersion_MethodName = "meta.currentVersion";
        public const string CurrentVersion_Param_clientVer = "clientVer";
        public const string CurrentVersion_Param_platform = "platform";
        public const string CurrentVersion_Param_localeCode = "localeCode";
    }

    public static class Runtime
    {
        public const string GetClientData_MethodName = "runtime.getClientData";
        public const string GetData_MethodName = "runtime.getData";
    }

    public static class Log
    {
        public const string Debug_MethodName = "log.debug";
        public const string Debug_Param_logs = "logs";
    }

    public static class Metric
    {
        public const string Report_MethodName = "metric.report";
        /// <summary>
        /// Report's payload key is the single letter "d", while Log.Debug spells its own out as
        /// "logs".
        /// </summary>
        public const string Report_Param_data = "d";
    }

    public static class Test
    {
        public const string ClientEvent_MethodName = "test.clientEvent";

        /// <summary>
        /// Distinct from ClientEvent on the wire as well as in code: the Async is part of the
        /// string, not just a C# naming habit. This one has keys for an event and a value, and
        /// ClientEvent has none.
        /// </summary>
        public const string ClientEventAsync_MethodName = "test.clientEventAsync";
        public const string ClientEventAsync_Param_event = "event";
        public const string ClientEventAsync_Param_value = "value";

        public const string ErrorCode_MethodName = "test.errorCode";
        public const string ErrorCode_Param_error = "error";

        public const string LogLevel_MethodName = "test.logLevel";
        public const string LogLevel_Param_logger = "logger";
    }
}
