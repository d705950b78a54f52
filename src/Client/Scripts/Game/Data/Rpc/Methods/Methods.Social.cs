/*
 * Spells out the friend, guild and player-versus-player calls and their argument keys, one nested
 * class for each group. Nothing here runs or keeps state; a caller takes a method name and fills
 * in arguments under the keys with the same prefix. A method name without such keys has no
 * arguments listed. Ids are the main trap, since one kind of id can have several spellings, even
 * between calls of the same class.
 */
namespace Pembra.Rpc;

public static partial class Methods
{
    /// <summary>
    /// A friend's id has three spellings in this class: "id" in GetFriendDetail, "fUId" when
    /// making, removing or requesting a friend, and "fid" for private messages. Take the key from
    /// the call being made, because one copied from a neighbour may name an argument that call
    /// doesn't list.
    /// </summary>
    public static class Friend
    {
        public const string AcceptAllRequests_MethodName = "friend.acceptAllRequests";

        public const string AcceptFriendRequest_MethodName = "friend.acceptFriendRequest";
        /// <summary>
        /// Here "id" is the id of the request, not of the user who sent it; IgnoreFriendRequest
        /// follows the same rule.
        /// </summary>
        public const string AcceptFriendRequest_Param_requestId = "id";

        public const string ForceMakeFriends_MethodName = "friend.forceMakeFriends";
        public const string ForceMakeFriends_Param_friendUId = "fUId";

        public const string GetBattleHelperList_MethodName = "friend.getBattleHelperList";
        public const string GetFriendCandidateList_MethodName = "friend.getFriendCandidateList";

        public const string GetFriendDetail_MethodName = "friend.getFriendDetail";
        /// <summary>
        /// Same identifier ending as ForceMakeFriends_Param_friendUId, but a different key: "id"
        /// here, "fUId" there.
        /// </summary>
        public const string GetFriendDetail_Param_friendUId = "id";

        public const string GetFriendRequests_MethodName = "friend.getFriendRequests";
        public const string GetFriends_MethodName = "friend.getFriends";

        public const string GetPrivateMessageOfPlayer_MethodName = "friend.getPrivateMessageOfPlayer";
        /// <summary>
        /// Lower-case "fid", shared with SendMessageTo. Keys that differ only in letters or case,
        /// such as "fUId", are different strings.
        /// </summary>
        public const string GetPrivateMessageOfPlayer_Param_fid = "fid";

        public const string GetPrivateMessages_MethodName = "friend.getPrivateMessages";
        public const string IgnoreAllRequests_MethodName = "friend.ignoreAllRequests";

        public const string IgnoreFriendRequest_MethodName = "friend.ignoreFriendRequest";
        public const string IgnoreFriendRequest_Param_requestId = "id";

        public const string MarkAllPrivateMessageAsRead_MethodName = "friend.markAllPrivateMessageAsRead";
        /// <summary>
        /// Despite the All in the call's name, it has a key for a list of friend ids, the plural of
        /// the "fid" used by the other message calls.
        /// </summary>
        public const string MarkAllPrivateMessageAsRead_Param_fids = "fids";

        public const string RemoveFriend_MethodName = "friend.removeFriend";
        public const string RemoveFriend_Param_fUId = "fUId";

        public const string SearchUser_MethodName = "friend.searchUser";
        public const string SearchUser_Param_key = "key";

        public const string SendFriendRequest_MethodName = "friend.sendFriendRequest";
        public const string SendFriendRequest_Param_fUId = "fUId";

        public const string SendMessageTo_MethodName = "friend.sendMessageTo";
        public const string SendMessageTo_Param_fid = "fid";
        public const string SendMessageTo_Param_text = "text";
    }

    /// <summary>
    /// AcceptAllRequests and IgnoreAllRequests also exist in Friend, so the prefix in the string is
    /// what separates them: "guild.acceptAllRequests" against "friend.acceptAllRequests". Using the
    /// constant of the wrong class compiles without complaint, since both are plain strings.
    /// </summary>
    public static class Guild
    {
        public const string Abdicate_MethodName = "guild.abdicate";
        /// <summary>
        /// The one guild call that spells its target "targetUId"; approving, ignoring, kicking,
        /// promoting and demoting use "targetId".
        /// </summary>
        public const string Abdicate_Param_targetUId = "targetUId";

        public const string AcceptAllRequests_MethodName = "guild.acceptAllRequests";

        public const string AcceptGuildMerge_MethodName = "guild.acceptGuildMerge";
        /// <summary>
        /// Guild ids are keyed "gId" throughout this class, with a capital I.
        /// </summary>
        public const string AcceptGuildMerge_Param_gId = "gId";

        public const string ApproveJoinGuild_MethodName = "guild.approveJoinGuild";
        public const string ApproveJoinGuild_Param_targetId = "targetId";

        public const string CreateGuild_MethodName = "guild.createGuild";
        public const string CreateGuild_Param_name = "name";
        /// <summary>
        /// Shortened to "isP" on the wire. ModifyGuild repeats this key and the name, lang and
        /// manifesto keys, so a change to one set usually has to be weighed against the other.
        /// </summary>
        public const string CreateGuild_Param_isPub = "isP";
        public const string CreateGuild_Param_lang = "lang";
        public const string CreateGuild_Param_manifesto = "manifesto";

        public const string DemoteElder_MethodName = "guild.demoteElder";
        public const string DemoteElder_Param_targetId = "targetId";

        public const string Donate_MethodName = "guild.donate";
        public const string Donate_Param_isTen = "isTen";

        public const string GetAllTypeRequestsInGuild_MethodName = "guild.getAllTypeRequestsInGuild";

        public const string GetGuild_MethodName = "guild.getGuild";
        public const string GetGuild_Param_gId = "gId";

        public const string GetGuildCandidateList_MethodName = "guild.getGuildCandidateList";

        public const string GetGuildRequests_MethodName = "guild.getGuildRequests";
        public const string GetGuildRequests_Param_gId = "gId";

        public const string GetGuildSharedEventData_MethodName = "guild.getGuildSharedEventData";

        public const string GetGuildSharedRaidBossFighters_MethodName = "guild.getGuildSharedRaidBossFighters";
        /// <summary>
        /// Both keys are abbreviated: the owner's user id is "oid" and the boss id "bid". Neither
        /// follows the "gId" or "targetId" pattern of the other guild calls.
        /// </summary>
        public const string GetGuildSharedRaidBossFighters_Param_ownerUserId = "oid";
        public const string GetGuildSharedRaidBossFighters_Param_bossId = "bid";

        public const string GetMember_MethodName = "guild.getMember";
        /// <summary>
        /// Takes a guild id, not a member id, even though the call's name is singular.
        /// </summary>
        public const string GetMember_Param_gId = "gId";

        public const string GetMsgFromGuildBbs_MethodName = "guild.getMsgFromGuildBbs";

        public const string GetOlderMsgFromGuildBbs_MethodName = "guild.getOlderMsgFromGuildBbs";
        /// <summary>
        /// A board message's id is "mId" here but "id" in RemoveMsgInGuildBbs. GetMsgFromGuildBbs
        /// lists no key, so only this call for older messages names a message to work from.
        /// </summary>
        public const string GetOlderMsgFromGuildBbs_Param_messageId = "mId";

        public const string IgnoreAllRequests_MethodName = "guild.ignoreAllRequests";

        public const string IgnoreGuildMerge_MethodName = "guild.ignoreGuildMerge";
        public const string IgnoreGuildMerge_Param_gId = "gId";

        public const string IgnoreRequest_MethodName = "guild.ignoreRequest";
        public const string IgnoreRequest_Param_targetId = "targetId";

        public const string InsertMsgToGuildBbs_MethodName = "guild.insertMsgToGuildBbs";
        public const string InsertMsgToGuildBbs_Param_msg = "msg";

        public const string IsGuildNameUnique_MethodName = "guild.isGuildNameUnique";
        public const string IsGuildNameUnique_Param_name = "name";

        public const string JoinGuild_MethodName = "guild.joinGuild";
        public const string JoinGuild_Param_gId = "gId";

        public const string KickMember_MethodName = "guild.kickMember";
        public const string KickMember_Param_targetId = "targetId";

        public const string ModifyGuild_MethodName = "guild.modifyGuild";
        public const string ModifyGuild_Param_name = "name";
        public const string ModifyGuild_Param_isPub = "isP";
        public const string ModifyGuild_Param_lang = "lang";
        public const string ModifyGuild_Param_manifesto = "manifesto";
        /// <summary>
        /// The one key ModifyGuild has beyond those of CreateGuild.
        /// </summary>
        public const string ModifyGuild_Param_bulletin = "bulletin";

        public const string PromoteMemberToElder_MethodName = "guild.promoteMemberToElder";
        public const string PromoteMemberToElder_Param_targetId = "targetId";

        public const string QuitGuild_MethodName = "guild.quitGuild";

        public const string RemoveMsgInGuildBbs_MethodName = "guild.removeMsgInGuildBbs";
        public const string RemoveMsgInGuildBbs_Param_id = "id";

        public const string RequestGuildMerge_MethodName = "guild.requestGuildMerge";
        public const string RequestGuildMerge_Param_gId = "gId";

        public const string RequestJoinGuild_MethodName = "guild.requestJoinGuild";
        public const string RequestJoinGuild_Param_gId = "gId";

        public const string SearchGuild_MethodName = "guild.searchGuild";
        public const string SearchGuild_Param_key = "key";
    }

    /// <summary>
    /// The direct battle calls don't share one identifier. Prepare and Start are keyed by
    /// "opponentId" and "in3x", whereas Finish is keyed by "key" and has no opponent or battle id.
    /// </summary>
    public static class Pvp
    {
        public const string BadDeclaration_MethodName = "pvp.badDeclaration";
        public const string BadDeclaration_Param_battleId = "battleId";

        public const string FinishDirectBattle_MethodName = "pvp.finishDirectBattle";
        /// <summary>
        /// The text "key" is also used by Friend.SearchUser and Guild.SearchGuild, but those
        /// constants belong to other calls, and a change here should not touch them.
        /// </summary>
        public const string FinishDirectBattle_Param_key = "key";
        public const string FinishDirectBattle_Param_battleResult = "battleResult";
        public const string FinishDirectBattle_Param_declaration = "declaration";
        public const string FinishDirectBattle_Param_log = "log";

        public const string GetBattleDetail_MethodName = "pvp.getBattleDetail";
        public const string GetBattleDetail_Param_battleId = "battleId";

        public const string GetBattleRecords_MethodName = "pvp.getBattleRecords";
        public const string MakeMatch_MethodName = "pvp.makeMatch";

        public const string PeekBattleTeam_MethodName = "pvp.peekBattleTeam";
        public const string PeekBattleTeam_Param_opponentId = "opponentId";

        public const string PrepareDirectBattle_MethodName = "pvp.prepareDirectBattle";
        public const string PrepareDirectBattle_Param_opponentId = "opponentId";
        public const string PrepareDirectBattle_Param_in3x = "in3x";

        public const string SneakBattleDetail_MethodName = "pvp.sneakBattleDetail";
        /// <summary>
        /// Adds a user id to the "battleId" that GetBattleDetail takes alone. The record lists
        /// differ in the same way: SneakBattleRecords has "userId", GetBattleRecords no key.
        /// </summary>
        public const string SneakBattleDetail_Param_userId = "userId";
        public const string SneakBattleDetail_Param_battleId = "battleId";

        public const string SneakBattleRecords_MethodName = "pvp.sneakBattleRecords";
        public const string SneakBattleRecords_Param_userId = "userId";

        public const string StartDirectBattle_MethodName = "pvp.startDirectBattle";
        public const string StartDirectBattle_Param_opponentId = "opponentId";
        public const string StartDirectBattle_Param_in3x = "in3x";
    }
}
