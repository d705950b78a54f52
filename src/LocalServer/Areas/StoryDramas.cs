/*
 * Settles the endings of story episodes that have no battle, in one call each. Both methods look
 * the episode up through StoryProgress, take the energy on the first ending only, record the
 * ending and let Pay grant the reward. A repeated ending gets an empty answer instead of an error.
 */
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Episodes that are only a drama: the first ending costs the energy, and the first reading to the end pays.</summary>
sealed class StoryDramas(StoryProgress progress, Energies energies, Rewards rewards, Levels levels, Deeds deeds)
{
    /// <summary>
    /// The comparisons below rely on Skipped being lower than Read.
    /// </summary>
    public const int Skipped = StoryDramaLogic.DramaWinStars, Read = StoryDramaLogic.DramaReadAllStars;

    [Method(Methods.Story.EndEpisode_MethodName)]
    public PveFinish EndEpisode(Account player, string eId, int star)
    {
        CheckEnding(star);
        var episode = progress.MainEpisode(player, eId, "drama");
        // Kept from before FinishMain. Skipping first and reading later costs energy at the skip
        // and pays at the reading, while reading at once does both together.
        int best = StoryProgress.Stars(player, episode);

        if (best < Skipped) energies.Spend(player, episode.Energy);
        progress.FinishMain(player, episode, star);
        return star == Read && best < Read ? Pay(player, episode, episode.RewardF) : new();
    }

    /// <summary>A side story knows no skipped episodes.</summary>
    [Method(Methods.Story.EndSubEpisode_MethodName)]
    public PveFinish EndSubEpisode(Account player, string eId)
    {
        var episode = progress.SubEpisode(player, eId, "drama");
        if (StoryProgress.IsSubDone(player, episode)) return new();

        energies.Spend(player, episode.Energy);
        return Pay(player, episode, progress.FinishSub(player, episode));
    }

    /// <summary>
    /// Also called for the tower's dramas, so both kinds accept the same two endings.
    /// </summary>
    public static void CheckEnding(int star)
    {
        if (star is not (Skipped or Read)) throw new GameError(GameErrorCodes.BadRequest, "a drama is either skipped or read");
    }

    PveFinish Pay(Account player, MainEpisodeConfig episode, string prize)
    {
        deeds.Tell(player, Deed.DramaRead);
        // The parts are joined into one reward string, so prize, coins and experience come out of
        // a single grant.
        var change = rewards.Grant(player, $"{prize};coin[{episode.Coin}];xp[{episode.Exp}]", ChangeReason.PveBattleReward);
        return new() { RewardsInfo = new() { RewardChange = change }, ExpChangeSummaryView = levels.Summary(player) };
    }
}
