/*
 * Names the remote calls for timed events, ordinary and endless battles and the world boss, with
 * the keys of their parameters. Event, Routine and Wb match the prefixes "event", "routine" and
 * "wb". Fights mostly come in pairs, a start call that names the party and helper, and an end call
 * that reports the result. The two halves of a pair often use different keys for the same fact,
 * and some method names on the wire differ from the constant's own name, so use the constants and
 * don't derive the text.
 */
namespace Pembra.Rpc;

public static partial class Methods
{
    public static class Event
    {
        /// <summary>
        /// The raid and tower rank rewards are claimed by separate calls for the first half, the
        /// second half and the total. None takes an argument, so the choice of method is the only
        /// thing that says which reward is meant.
        /// </summary>
        public const string ClaimRaidFirstHalfRankReward_MethodName = "event.claimRaidFirstHalfRankReward";
        public const string ClaimRaidLevelReward_MethodName = "event.claimRaidLevelReward";
        public const string ClaimRaidSecondHalfRankReward_MethodName = "event.claimRaidSecondHalfRankReward";
        public const string ClaimRaidTotalRankReward_MethodName = "event.claimRaidTotalRankReward";
        public const string ClaimTowerFirstHalfRankReward_MethodName = "event.claimTowerFirstHalfRankReward";
        public const string ClaimTowerSecondHalfRankReward_MethodName = "event.claimTowerSecondHalfRankReward";
        public const string ClaimTowerTotalRankReward_MethodName = "event.claimTowerTotalRankReward";

        public const string EndTowerDrama_MethodName = "event.endTowerDrama";
        /// <summary>
        /// The keys are numbered rather than named, and the numbers belong to this call alone. Here
        /// "p1" is the star and "p2" the episode, but in SecureFinishBattle "p1" is the episode and
        /// "p3" the star.
        /// </summary>
        public const string EndTowerDrama_Param_star = "p1";
        public const string EndTowerDrama_Param_episodeDescId = "p2";

        public const string EndTowerEpisode_MethodName = "event.endTowerEpisode";
        /// <summary>
        /// Starts with the same "p1" and "p2" as EndTowerDrama and goes on to "p7". The helper's
        /// two ids aren't neighbours: the user id is "p4" and the avatar id "p6", with the
        /// achievements between them at "p5".
        /// </summary>
        public const string EndTowerEpisode_Param_star = "p1";
        public const string EndTowerEpisode_Param_episodeDescId = "p2";
        public const string EndTowerEpisode_Param_sKilledMonsters = "p3";
        public const string EndTowerEpisode_Param_helperUId = "p4";
        public const string EndTowerEpisode_Param_achievements = "p5";
        public const string EndTowerEpisode_Param_helperAvatarId = "p6";
        public const string EndTowerEpisode_Param_teamIndex = "p7";

        public const string EventTrade_MethodName = "event.eventTrade";
        public const string EventTrade_Param_tradeId = "tradeId";
        /// <summary>
        /// Goes with tradeId in the same call, so a single trade and a trade of ten share one
        /// method name and differ in this flag.
        /// </summary>
        public const string EventTrade_Param_isTen = "isTen";

        public const string FinalHit_MethodName = "event.finalHit";
        /// <summary>
        /// The plain list calls take no arguments, and their WithOffset twins add a startOffset to
        /// begin further down. Use the plain call for the opening stretch and the twin to fetch
        /// more.
        /// </summary>
        public const string GetFirstHalfRankingList_MethodName = "event.getFirstHalfRankingList";

        public const string GetFirstHalfRankingListWithOffset_MethodName = "event.getFirstHalfRankingListWithOffset";
        public const string GetFirstHalfRankingListWithOffset_Param_startOffset = "startOffset";

        public const string GetFriendsEventRankInfo_MethodName = "event.getFriendsEventRankInfo";
        public const string GetGuildMemberRankingInGuildRaid_MethodName = "event.getGuildMemberRankingInGuildRaid";
        public const string GetGuildRaidTeam_MethodName = "event.getGuildRaidTeam";
        public const string GetGuildTotalRankingList_MethodName = "event.getGuildTotalRankingList";
        /// <summary>
        /// The Surround calls take no argument either, so the player whose neighbours are wanted
        /// has to be known from the session and not from the request.
        /// </summary>
        public const string GetMyFirstHalfRankingSurround_MethodName = "event.getMyFirstHalfRankingSurround";
        public const string GetMySecondHalfRankingSurround_MethodName = "event.getMySecondHalfRankingSurround";
        public const string GetMyTotalRankingSurround_MethodName = "event.getMyTotalRankingSurround";
        public const string GetSecondHalfRankingList_MethodName = "event.getSecondHalfRankingList";

        public const string GetSecondHalfRankingListWithOffset_MethodName = "event.getSecondHalfRankingListWithOffset";
        public const string GetSecondHalfRankingListWithOffset_Param_startOffset = "startOffset";

        public const string GetTotalRankingList_MethodName = "event.getTotalRankingList";

        public const string GetTotalRankingListWithOffset_MethodName = "event.getTotalRankingListWithOffset";
        public const string GetTotalRankingListWithOffset_Param_startOffset = "startOffset";

        /// <summary>
        /// Answered by GuildRaidInfo, as is LookForGuildRaidBoss below, so one handler can take in
        /// both answers.
        /// </summary>
        public const string GuildRaidInfo_MethodName = "event.guildRaidInfo";
        public const string HasActiveGuildRaid_MethodName = "event.hasActiveGuildRaid";
        public const string HasActiveRaid_MethodName = "event.hasActiveRaid";
        public const string HasActiveTower_MethodName = "event.hasActiveTower";
        public const string LoadAllEvents_MethodName = "event.loadAllEvents";
        public const string LookForGuildRaidBoss_MethodName = "event.lookForGuildRaidBoss";

        /// <summary>
        /// Needs an isExact argument, whereas LookForGuildRaidBoss takes none.
        /// </summary>
        public const string LookForRaidBoss_MethodName = "event.lookForRaidBoss";
        public const string LookForRaidBoss_Param_isExact = "isExact";

        /// <summary>
        /// The name on the wire ends in "V2", which the constant's name leaves out.
        /// StartTapRaidBoss below takes the same five keys under its own method name, so a wrong
        /// choice between them wouldn't show in the arguments.
        /// </summary>
        public const string RaidBossBattleBegin_MethodName = "event.raidBossBattleBeginV2";
        /// <summary>
        /// The boss id goes as "bid" when a fight begins but as "p1" when it ends, so the arguments
        /// of the begin call can't be reused for the end call.
        /// </summary>
        public const string RaidBossBattleBegin_Param_bossId = "bid";
        public const string RaidBossBattleBegin_Param_partyIndex = "pi";
        public const string RaidBossBattleBegin_Param_helperUId = "helperUId";
        public const string RaidBossBattleBegin_Param_helperAvatarId = "helperAvatarId";
        public const string RaidBossBattleBegin_Param_in3Atk = "in3Atk";

        public const string RaidInfo_MethodName = "event.raidInfo";

        /// <summary>
        /// Takes the same numbered keys as SecureEndTapSharedRaidBoss, "p0" for the oid and then
        /// "p1" to "p5", under a different method name.
        /// </summary>
        public const string RecommencerMienPatronCompliq_MethodName = "event.recommencerMienPatronCompliq";
        public const string RecommencerMienPatronCompliq_Param_oid = "p0";
        public const string RecommencerMienPatronCompliq_Param_bossId = "p1";
        public const string RecommencerMienPatronCompliq_Param_hurtPoint = "p2";
        public const string RecommencerMienPatronCompliq_Param_restPoint = "p3";
        public const string RecommencerMienPatronCompliq_Param_secretKey = "p4";
        public const string RecommencerMienPatronCompliq_Param_helperUId = "p5";

        /// <summary>
        /// Has no oid, and its keys begin at "p1" rather than "p0". The gap keeps "p1" to "p5"
        /// meaning the same as in RecommencerMienPatronCompliq, so don't renumber them.
        /// </summary>
        public const string RecommencerPartagePatronCompliq_MethodName = "event.recommencerPartagePatronCompliq";
        public const string RecommencerPartagePatronCompliq_Param_bossId = "p1";
        public const string RecommencerPartagePatronCompliq_Param_hurtPoint = "p2";
        public const string RecommencerPartagePatronCompliq_Param_restPoint = "p3";
        public const string RecommencerPartagePatronCompliq_Param_secretKey = "p4";
        public const string RecommencerPartagePatronCompliq_Param_helperUId = "p5";

        public const string RecordWatchedDrama_MethodName = "event.recordWatchedDrama";
        public const string RecordWatchedDrama_Param_dramaId = "dramaId";

        /// <summary>
        /// Takes a bossHashId, a key of its own that none of the begin or end calls use.
        /// </summary>
        public const string RetryTap_MethodName = "event.retryTap";
        public const string RetryTap_Param_bossHashId = "bossHashId";

        /// <summary>
        /// Sent as "event.raidBossBattleEndV2", so searching a traffic log for the constant's name
        /// finds nothing. It pairs by its wire name with RaidBossBattleBegin,
        /// "event.raidBossBattleBeginV2".
        /// </summary>
        public const string SecureEndTapRaidBoss_MethodName = "event.raidBossBattleEndV2";
        public const string SecureEndTapRaidBoss_Param_bossId = "p1";
        /// <summary>
        /// The damage and what the boss has left go side by side as "p2" and "p3". Both are bare
        /// numbered keys, so swapping them would send a report that looks well formed but is wrong.
        /// </summary>
        public const string SecureEndTapRaidBoss_Param_hurtPoint = "p2";
        public const string SecureEndTapRaidBoss_Param_restPoint = "p3";
        public const string SecureEndTapRaidBoss_Param_secretKey = "p4";
        public const string SecureEndTapRaidBoss_Param_helperUId = "p5";

        /// <summary>
        /// The form for a shared boss: the same "p1" to "p5" as SecureEndTapRaidBoss, with the oid
        /// added as "p0". Code that fills the common five can serve both if it adds "p0" for this
        /// one only.
        /// </summary>
        public const string SecureEndTapSharedRaidBoss_MethodName = "event.sharedRaidBossBattleEndV2";
        public const string SecureEndTapSharedRaidBoss_Param_oid = "p0";
        public const string SecureEndTapSharedRaidBoss_Param_bossId = "p1";
        public const string SecureEndTapSharedRaidBoss_Param_hurtPoint = "p2";
        public const string SecureEndTapSharedRaidBoss_Param_restPoint = "p3";
        public const string SecureEndTapSharedRaidBoss_Param_secretKey = "p4";
        public const string SecureEndTapSharedRaidBoss_Param_helperUId = "p5";

        public const string ShareRaidBoss2Guild_MethodName = "event.shareRaidBoss2Guild";

        /// <summary>
        /// Differs from RaidBossBattleBegin by the added oid, which is spelled "oid" here but "p0"
        /// in the matching end call.
        /// </summary>
        public const string SharedRaidBossBattleBegin_MethodName = "event.sharedRaidBossBattleBeginV2";
        public const string SharedRaidBossBattleBegin_Param_oid = "oid";
        public const string SharedRaidBossBattleBegin_Param_bossId = "bid";
        public const string SharedRaidBossBattleBegin_Param_partyIndex = "pi";
        public const string SharedRaidBossBattleBegin_Param_helperUId = "helperUId";
        public const string SharedRaidBossBattleBegin_Param_helperAvatarId = "helperAvatarId";
        public const string SharedRaidBossBattleBegin_Param_in3Atk = "in3Atk";

        /// <summary>
        /// Takes the oid alone, under the same key as the shared begin calls, while RaidInfo takes
        /// nothing.
        /// </summary>
        public const string SharedRaidInfo_MethodName = "event.sharedRaidInfo";
        public const string SharedRaidInfo_Param_oid = "oid";

        /// <summary>
        /// Same arguments as RaidBossBattleBegin, key for key, so a change to one set of keys needs
        /// a look at the other.
        /// </summary>
        public const string StartTapRaidBoss_MethodName = "event.startTapRaidBoss";
        public const string StartTapRaidBoss_Param_bossId = "bid";
        public const string StartTapRaidBoss_Param_partyIndex = "pi";
        public const string StartTapRaidBoss_Param_helperUId = "helperUId";
        public const string StartTapRaidBoss_Param_helperAvatarId = "helperAvatarId";
        public const string StartTapRaidBoss_Param_in3Atk = "in3Atk";

        /// <summary>
        /// Same arguments as SharedRaidBossBattleBegin, including the oid that StartTapRaidBoss
        /// doesn't have.
        /// </summary>
        public const string StartTapSharedRaidBoss_MethodName = "event.startTapSharedRaidBoss";
        public const string StartTapSharedRaidBoss_Param_oid = "oid";
        public const string StartTapSharedRaidBoss_Param_bossId = "bid";
        public const string StartTapSharedRaidBoss_Param_partyIndex = "pi";
        public const string StartTapSharedRaidBoss_Param_helperUId = "helperUId";
        public const string StartTapSharedRaidBoss_Param_helperAvatarId = "helperAvatarId";
        public const string StartTapSharedRaidBoss_Param_in3Atk = "in3Atk";

        public const string StartTowerEpisode_MethodName = "event.startTowerEpisode";
        /// <summary>
        /// The episode is "eId" at the start and "p2" in EndTowerEpisode, and the team index goes
        /// from "teamIndex" to "p7". Hold these values in the caller for the whole fight and map
        /// them afresh for each call.
        /// </summary>
        public const string StartTowerEpisode_Param_episodeDescId = "eId";
        public const string StartTowerEpisode_Param_helperUId = "helperUId";
        public const string StartTowerEpisode_Param_helperAvatarId = "helperAvatarId";
        public const string StartTowerEpisode_Param_teamIndex = "teamIndex";
        public const string StartTowerEpisode_Param_isAbove = "above";
        public const string StartTowerEpisode_Param_in3x = "in3x";

        /// <summary>
        /// Needs only the boss level, because the answer, GuildRaidTapBoss, brings back the turns
        /// of the fight together with the damage, hit points and rewards.
        /// </summary>
        public const string TapGuildRaidBoss_MethodName = "event.tapGuildRaidBoss";
        public const string TapGuildRaidBoss_Param_bossLevel = "bossLevel";

        public const string TowerBaseInfo_MethodName = "event.towerBaseInfo";
        public const string TowerRankInfo_MethodName = "event.towerRankInfo";

        /// <summary>
        /// Answered by GuildRaidTeam, just like GetGuildRaidTeam, but it needs an itemId because it
        /// uses an energy item on the way. Call the plain one when the team is only to be shown.
        /// </summary>
        public const string UseEnergyItemAndGetGuildRaidTeam_MethodName = "event.useEnergyItemAndGetGuildRaidTeam";
        public const string UseEnergyItemAndGetGuildRaidTeam_Param_itemId = "itemId";
    }

    public static class Routine
    {
        /// <summary>
        /// Sent with the episode's descId and the secret key, the same "descId" and "sk" that
        /// EndlessFinishBattle takes; only the finishing call adds a duration.
        /// </summary>
        public const string EndlessBattleProgress_MethodName = "routine.endlessBattleProgress";
        public const string EndlessBattleProgress_Param_descId = "descId";
        public const string EndlessBattleProgress_Param_secretKey = "sk";

        public const string EndlessFinishBattle_MethodName = "routine.endlessFinishBattle";
        public const string EndlessFinishBattle_Param_descId = "descId";
        public const string EndlessFinishBattle_Param_duration = "duration";
        public const string EndlessFinishBattle_Param_secretKey = "sk";

        public const string EndlessRankInfo_MethodName = "routine.endlessRankInfo";

        /// <summary>
        /// Takes abilityIds and a helper's user id, but no helper avatar id and no descId, so it
        /// can't be filled from the arguments of StartBattle.
        /// </summary>
        public const string EndlessStartBattle_MethodName = "routine.endlessStartBattle";
        public const string EndlessStartBattle_Param_abilityIds = "abilityIds";
        public const string EndlessStartBattle_Param_teamIndex = "teamIndex";
        public const string EndlessStartBattle_Param_helperUId = "helperUId";

        public const string FinishBattle_MethodName = "routine.finishBattle";
        /// <summary>
        /// The episode is plain "id" here and in StartBattle, but "descId" in the endless calls and
        /// "p1" in SecureFinishBattle.
        /// </summary>
        public const string FinishBattle_Param_descId = "id";
        public const string FinishBattle_Param_secretKey = "sk";
        public const string FinishBattle_Param_star = "star";
        public const string FinishBattle_Param_helperUId = "helperUId";
        public const string FinishBattle_Param_helperAvatarId = "helperAvatarId";
        /// <summary>
        /// The key is shortened to "sKilled", unlike the constant's ending, while the secure form
        /// of this call sends the same argument as "p6".
        /// </summary>
        public const string FinishBattle_Param_sKilledMonsters = "sKilled";
        public const string FinishBattle_Param_achievements = "achievements";
        public const string FinishBattle_Param_teamIndex = "teamIndex";
        public const string FinishBattle_Param_ability = "ability";

        public const string GetEndlessMainPage_MethodName = "routine.getEndlessMainPage";
        public const string Load_MethodName = "routine.load";

        /// <summary>
        /// The name on the wire is "routine.battleHelpers", which says nothing of finishing a
        /// battle. Don't change it to match the constant, since the text is what picks the method.
        /// </summary>
        public const string SecureFinishBattle_MethodName = "routine.battleHelpers";
        /// <summary>
        /// Takes the same nine arguments as FinishBattle, but eight of them under "p1" to "p8". The
        /// order is this call's own: the helper's ids are "p4" and "p5" here, but "p4" and "p6" in
        /// EndTowerEpisode.
        /// </summary>
        public const string SecureFinishBattle_Param_descId = "p1";
        public const string SecureFinishBattle_Param_secretKey = "p2";
        public const string SecureFinishBattle_Param_star = "p3";
        public const string SecureFinishBattle_Param_helperUId = "p4";
        public const string SecureFinishBattle_Param_helperAvatarId = "p5";
        public const string SecureFinishBattle_Param_sKilledMonsters = "p6";
        public const string SecureFinishBattle_Param_achievements = "p7";
        public const string SecureFinishBattle_Param_teamIndex = "p8";
        /// <summary>
        /// Keeps its full name and isn't "p9", so a loop that numbers the arguments would miss it.
        /// </summary>
        public const string SecureFinishBattle_Param_ability = "ability";

        public const string StartBattle_MethodName = "routine.startBattle";
        public const string StartBattle_Param_descId = "id";
        /// <summary>
        /// Shortened to "above" here and in StartTowerEpisode. The two start calls share their keys
        /// except for the episode, which is "id" here and "eId" there.
        /// </summary>
        public const string StartBattle_Param_isAbove = "above";
        public const string StartBattle_Param_helperUId = "helperUId";
        public const string StartBattle_Param_helperAvatarId = "helperAvatarId";
        public const string StartBattle_Param_teamIndex = "teamIndex";
        public const string StartBattle_Param_in3x = "in3x";
    }

    /// <summary>
    /// Prefixed "wb" on the wire. Unlike the raid calls in Event, the end calls here spell their
    /// keys out, "hurtPoint" and "restPoint" instead of "p2" and "p3", so report code can't be
    /// shared without mapping the keys.
    /// </summary>
    public static class Wb
    {
        public const string EndTapWorldBoss_MethodName = "wb.endTapWorldBoss";
        public const string EndTapWorldBoss_Param_hurtPoint = "hurtPoint";
        public const string EndTapWorldBoss_Param_restPoint = "restPoint";
        public const string EndTapWorldBoss_Param_secretKey = "secretKey";
        public const string EndTapWorldBoss_Param_helperUId = "helperUId";
        /// <summary>
        /// Reported for the world boss and for endless battles, but not by the raid end calls, so
        /// those callers needn't time the fight for the request.
        /// </summary>
        public const string EndTapWorldBoss_Param_duration = "duration";

        public const string GetWbGuildRankingList_MethodName = "wb.getWbGuildRankingList";
        public const string GetWbPlayerRankingList_MethodName = "wb.getWbPlayerRankingList";
        public const string HasActiveWorldBoss_MethodName = "wb.hasActiveWorldBoss";

        /// <summary>
        /// Takes an eventId, while RecordWatchedDrama in Event takes a dramaId, so the two record
        /// by different ids.
        /// </summary>
        public const string RecordWatchedDramaWb_MethodName = "wb.recordWatchedDramaWb";
        public const string RecordWatchedDramaWb_Param_eventId = "eventId";

        /// <summary>
        /// Carries the same five keys as EndTapWorldBoss under the name "wb.worldBossBattleEndV2".
        /// Since the arguments match, one builder can serve both, with the method name chosen
        /// apart.
        /// </summary>
        public const string SecureEndTapWorldBoss_MethodName = "wb.worldBossBattleEndV2";
        public const string SecureEndTapWorldBoss_Param_hurtPoint = "hurtPoint";
        public const string SecureEndTapWorldBoss_Param_restPoint = "restPoint";
        public const string SecureEndTapWorldBoss_Param_secretKey = "secretKey";
        public const string SecureEndTapWorldBoss_Param_helperUId = "helperUId";
        public const string SecureEndTapWorldBoss_Param_duration = "duration";

        /// <summary>
        /// Shares its four keys with StartTapWorldBoss. The wire name says "BattleStartV2", where
        /// the raid calls say "BattleBeginV2", so the raid text can't be adapted by swapping the
        /// prefix.
        /// </summary>
        public const string SecureStartTapWorldBoss_MethodName = "wb.worldBossBattleStartV2";
        /// <summary>
        /// The boss level is a bare "l", whereas TapGuildRaidBoss spells it "bossLevel". No boss id
        /// is sent: the level, party and helper are the whole request.
        /// </summary>
        public const string SecureStartTapWorldBoss_Param_bossLevel = "l";
        public const string SecureStartTapWorldBoss_Param_partyIndex = "pi";
        public const string SecureStartTapWorldBoss_Param_helperUId = "helperUId";
        public const string SecureStartTapWorldBoss_Param_helperAvatarId = "helperAvatarId";

        public const string StartTapWorldBoss_MethodName = "wb.startTapWorldBoss";
        public const string StartTapWorldBoss_Param_bossLevel = "l";
        public const string StartTapWorldBoss_Param_partyIndex = "pi";
        public const string StartTapWorldBoss_Param_helperUId = "helperUId";
        public const string StartTapWorldBoss_Param_helperAvatarId = "helperAvatarId";

        public const string WbInfo_MethodName = "wb.wbInfo";
    }
}
