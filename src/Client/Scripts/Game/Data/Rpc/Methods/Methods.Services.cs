/*
 * Gives the wire spelling of the achievement, announcement and inbox calls as compile-time
 * strings, with no logic or state. A caller pairs a constant ending in _MethodName with the
 * _Param_ constants that share its prefix: the first names the call, the others name its
 * arguments. Because the values are const, the compiler copies them into the code that uses them,
 * so an assembly built against an old value keeps it until it is rebuilt.
 */
namespace Pembra.Rpc;

public static partial class Methods
{
    public static class Achieve
    {
        public const string Claim_MethodName = "achieve.claim";
        public const string Claim_Param_id = "id";
        public const string Claim_Param_claimAll = "claimAll";

        public const string Complete_MethodName = "achieve.complete";
        public const string Complete_Param_id = "id";

        public const string KickProgress_MethodName = "achieve.kickProgress";
        public const string KickProgress_Param_id = "id";
        public const string KickProgress_Param_delta = "delta";

        public const string LoadAchievement_MethodName = "achieve.loadAchievement";
        public const string LoadAchievement_Param_ids = "ids";

        public const string Reset_MethodName = "achieve.reset";
        public const string Reset_Param_id = "id";
    }

    public static class Announcement
    {
        public const string Load_MethodName = "announcement.load";
        /// <summary>
        /// Both keys of this call are single letters and can't be borrowed from a similar call:
        /// User.Load also spells platform "p", but its locale is "lang".
        /// </summary>
        public const string Load_Param_platform = "p";
        public const string Load_Param_locale = "l";
    }

    public static class Inbox
    {
        public const string AddHelperRewards_MethodName = "inbox.addHelperRewards";
        public const string AddHelperRewards_Param_nums = "nums";

        public const string AddRewards_MethodName = "inbox.addRewards";
        public const string AddRewards_Param_rewards = "rewards";

        public const string Claim_MethodName = "inbox.claim";
        /// <summary>
        /// Plural key, where Achieve.Claim uses a single "id"; the two calls share the name Claim,
        /// and only the enclosing class tells their constants apart.
        /// </summary>
        public const string Claim_Param_msgIds = "msgIds";
        public const string Claim_Param_isMonster = "isMonster";

        public const string GetMessages_MethodName = "inbox.getMessages";
        public const string GetMessages_Param_minId = "minId";

        public const string GrantAnnouncementReward_MethodName = "inbox.grantAnnouncementReward";
        public const string GrantAnnouncementReward_Param_id = "id";

        public const string SendText_MethodName = "inbox.sendText";
        public const string SendText_Param_targetUserId = "targetUserId";
        public const string SendText_Param_text = "text";
    }
}
