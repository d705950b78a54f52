using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra;

/// <summary>The calls about guilds. Each answers its error code, 0 for success, and leaves the error window to its caller.</summary>
public class GuildManager : SceneSingleton<GuildManager>
{
    public const string guildChatChannel = "6", pvpChannel = "4", raidEventChannel = "8";

    public static void PromoToManager(string memberId, Action<int> callback) =>
        Call(PromoteMemberToElder_MethodName, new() { [PromoteMemberToElder_Param_targetId] = memberId }, callback);

    public static void DemoteToMember(string managerId, Action<int> callback) =>
        Call(DemoteElder_MethodName, new() { [DemoteElder_Param_targetId] = managerId }, callback);

    public static void KickMember(string memberId, Action<int> callback) =>
        Call(KickMember_MethodName, new() { [KickMember_Param_targetId] = memberId }, callback);

    public static void TransferLeader(string playerId, Action<int> callback) =>
        Call(Abdicate_MethodName, new() { [Abdicate_Param_targetUId] = playerId }, callback);

    public static void QuitGuild(Action<int> callback) => Call(QuitGuild_MethodName, null, callback);

    /// <summary>Stand-in until guild pages are built.</summary>
    public static void GetGuildDetails(string? guildId, Action<int, GuildDetailsModel?> callback) => ComingSoon.Say();

    static void Call(string method, Dictionary<string, object?>? parameters, Action<int> callback) =>
        JRPC.CallWithErrorCode(method, parameters, (_, code, answer) =>
        {
            answer.IgnoreErrorWindow = true;
            callback((int)code);
        });
}

/// <summary>Stand-in until guild pages are built: what a member's page changes in the list that it was opened from.</summary>
public class GuildDetailsModel
{
    public void SetRole(string memberId, GuildRole role) { }
    public void RemoveMember(string memberId) { }
}

/// <summary>Stand-in until guild pages are built.</summary>
public static class GuildScreen
{
    public const int ActivityTab = 2;

    /// <param name="guildId">Null for the player's own.</param>
    public static void Show(int tab, string? guildId = null) => ComingSoon.Say();
}
