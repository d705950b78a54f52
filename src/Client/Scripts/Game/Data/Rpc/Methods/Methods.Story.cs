/*
 * Names the calls for starting and ending story episodes and for the steps of Ftue2, with the keys
 * of their arguments. Episodes and sub-episodes have parallel sets of constants, and ending either
 * one has two forms: a plain form with readable keys and a Secure form with mostly numbered keys
 * under another method name. The sets are separate strings with no link between them, so an
 * argument added to one form does not appear in the others.
 */
namespace Pembra.Rpc;

public static partial class Methods
{
    public static class Story
    {
        public const string EndEpisode_MethodName = "story.endEpisode";
        /// <summary>
        /// The episode's id is "eId" in the plain start and end calls. The sub-episode calls use
        /// the same "eId" for a sub-episode's id, so the method name alone tells which kind of id
        /// is sent.
        /// </summary>
        public const string EndEpisode_Param_episodeDescId = "eId";
        /// <summary>
        /// The wire key drops the last word: sKilledMonsters is sent as "sKilled".
        /// </summary>
        public const string EndEpisode_Param_sKilledMonsters = "sKilled";
        public const string EndEpisode_Param_helperUId = "helperUId";
        public const string EndEpisode_Param_achievements = "achievements";
        public const string EndEpisode_Param_helperAvatarId = "helperAvatarId";
        public const string EndEpisode_Param_teamIndex = "teamIndex";
        public const string EndEpisode_Param_star = "star";

        public const string EndSubEpisode_MethodName = "story.endSubEpisode";
        public const string EndSubEpisode_Param_subEpisodeDescId = "eId";
        public const string EndSubEpisode_Param_sKilledMonsters = "sKilled";
        public const string EndSubEpisode_Param_helperUId = "helperUId";
        public const string EndSubEpisode_Param_achievements = "achievements";
        public const string EndSubEpisode_Param_helperAvatarId = "helperAvatarId";
        public const string EndSubEpisode_Param_teamIndex = "teamIndex";
        /// <summary>
        /// Ability is what the sub-episode calls have beyond the episode ones, in the start, end
        /// and Secure end forms alike.
        /// </summary>
        public const string EndSubEpisode_Param_ability = "ability";
        public const string EndSubEpisode_Param_star = "star";

        public const string EnterMainHard_MethodName = "story.enterMainHard";
        public const string EnterMainHard_Param_id = "id";

        public const string GetStory_MethodName = "story.getStory";
        public const string GetSubStory_MethodName = "story.getSubStory";

        /// <summary>
        /// The string does not match the identifier: SecureEndEpisode goes out as
        /// "story.loadEpisode". A search for the identifier's text in traffic or logs finds
        /// nothing, so search for the string.
        /// </summary>
        public const string SecureEndEpisode_MethodName = "story.loadEpisode";
        public const string SecureEndEpisode_Param_episodeDescId = "p1";
        public const string SecureEndEpisode_Param_sKilledMonsters = "p2";
        public const string SecureEndEpisode_Param_helperUId = "p3";
        public const string SecureEndEpisode_Param_achievements = "achievements";
        /// <summary>
        /// Two achievement keys exist side by side in the Secure form: "achievements" keeps its
        /// plain name, and newAchievements is "p4". The plain EndEpisode has only the first.
        /// </summary>
        public const string SecureEndEpisode_Param_newAchievements = "p4";
        public const string SecureEndEpisode_Param_helperAvatarId = "p5";
        /// <summary>
        /// The numbers don't follow the order of declaration: teamIndex is "p7" and star, declared
        /// after it, is "p6". Numbering the keys by position would swap these two values.
        /// </summary>
        public const string SecureEndEpisode_Param_teamIndex = "p7";
        public const string SecureEndEpisode_Param_star = "p6";

        /// <summary>
        /// Follows SecureEndEpisode number for number, from "p1" to "p7", under the name
        /// "story.loadSubEpisode". The added ability argument has no number and keeps its full
        /// name, so the two sets have to be changed together by hand.
        /// </summary>
        public const string SecureEndSubEpisode_MethodName = "story.loadSubEpisode";
        public const string SecureEndSubEpisode_Param_subEpisodeDescId = "p1";
        public const string SecureEndSubEpisode_Param_sKilledMonsters = "p2";
        public const string SecureEndSubEpisode_Param_helperUId = "p3";
        public const string SecureEndSubEpisode_Param_achievements = "achievements";
        public const string SecureEndSubEpisode_Param_newAchievements = "p4";
        public const string SecureEndSubEpisode_Param_helperAvatarId = "p5";
        public const string SecureEndSubEpisode_Param_teamIndex = "p7";
        public const string SecureEndSubEpisode_Param_ability = "ability";
        public const string SecureEndSubEpisode_Param_star = "p6";

        public const string StartEpisode_MethodName = "story.startEpisode";
        public const string StartEpisode_Param_episodeDescId = "eId";
        public const string StartEpisode_Param_helperUId = "helperUId";
        public const string StartEpisode_Param_helperAvatarId = "helperAvatarId";
        public const string StartEpisode_Param_teamIndex = "teamIndex";
        /// <summary>
        /// Sent as "above" in both story start calls, while Ftue2.StartBattle spells the same
        /// identifier "isAbove".
        /// </summary>
        public const string StartEpisode_Param_isAbove = "above";

        public const string StartSubEpisode_MethodName = "story.startSubEpisode";
        public const string StartSubEpisode_Param_subEpisodeDescId = "eId";
        public const string StartSubEpisode_Param_ability = "ability";
        public const string StartSubEpisode_Param_helperUId = "helperUId";
        public const string StartSubEpisode_Param_helperAvatarId = "helperAvatarId";
        public const string StartSubEpisode_Param_teamIndex = "teamIndex";
        public const string StartSubEpisode_Param_isAbove = "above";

        /// <summary>
        /// Has no method name beside it in this class. Ftue2.StartBattle is a separate call with
        /// its own keys, and "in3x" is not among them.
        /// </summary>
        public const string StartBattle_Param_in3x = "in3x";
    }

    public static class Ftue2
    {
        public const string EndBattle_MethodName = "ftue2.endBattle";
        public const string EndBattle_Param_action = "action";

        public const string FirstCard_MethodName = "ftue2.firstCard";
        /// <summary>
        /// "id" means a monster description id here but the base monster's id in FirstEnhance, so
        /// the two constants are equal in text and not in meaning.
        /// </summary>
        public const string FirstCard_Param_monsterDescId = "id";

        public const string FirstEnhance_MethodName = "ftue2.firstEnhance";
        public const string FirstEnhance_Param_baseMonsterId = "id";
        /// <summary>
        /// Shortened on the wire from sacMagas to "magas".
        /// </summary>
        public const string FirstEnhance_Param_sacMagas = "magas";

        public const string FirstFreeGacha_MethodName = "ftue2.firstFreeGacha";
        public const string FirstLoginBonus_MethodName = "ftue2.firstLoginBonus";

        public const string FirstName_MethodName = "ftue2.firstName";
        public const string FirstName_Param_name = "name";

        public const string FirstRareGacha_MethodName = "ftue2.firstRareGacha";
        public const string GetTeamMember_MethodName = "ftue2.getTeamMember";
        public const string HelperForward_MethodName = "ftue2.helperForward";
        public const string RaceForward_MethodName = "ftue2.raceForward";

        public const string StartBattle_MethodName = "ftue2.startBattle";
        public const string StartBattle_Param_action = "action";
        public const string StartBattle_Param_isAbove = "isAbove";

        public const string UpdateFirstParty_MethodName = "ftue2.updateFirstParty";
        public const string UpdateFirstParty_Param_party = "party";

        public const string UserForward_MethodName = "ftue2.userForward";
    }
}
