/*
 * Runs the battles of the main story and of the side stories as pairs of calls around one open
 * battle. A start method checks that the episode may be entered, then Start opens the battle,
 * draws its loot and hands the client its key. The matching end method has Close settle the
 * battle, then records the progress and pays through Pay. A loss leaves with an empty finish right
 * after the closing, so it brings neither progress nor reward.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Story;

namespace Pembra.Server;

/// <summary>
/// Battles of the story and the side stories: which may be entered, and what a victory opens. Those of the tutorial and the side stories are
/// won once, and no screen leads into them again.
/// </summary>
sealed class StoryBattles(GameTables tables, StoryProgress progress, Battles battles, Spoils spoils, RaidBosses raidBosses)
{
    [Method(StartEpisode_MethodName)]
    public PveStart StartEpisode(
        Account player, string eId, int teamIndex, bool above = false, bool in3x = false, string helperUId = "", string helperAvatarId = "")
    {
        var episode = progress.MainEpisode(player, eId, "battle");
        if (StoryProgress.IsOfTutorial(episode)) throw AlreadyWon();
        // The stars already recorded for the episode decide this, so a triple battle can't be the
        // one that first earns them.
        if (in3x && StoryProgress.Stars(player, episode) < Battles.AllStars) throw Battles.OutOfOrder("a triple battle needs three stars");

        BattleEntry entry = new(BattleType.PVE, eId)
        {
            Team = teamIndex,
            HelperId = helperUId,
            HelperKind = helperAvatarId,
            IsTriple = in3x,
        };
        return Start(player, entry, episode, tables.GetBattleConfigs(episode.BattleId), above);
    }

    [Method(StartSubEpisode_MethodName)]
    public PveStart StartSubEpisode(
        Account player, string eId, int teamIndex, bool above = false, string helperUId = "", string helperAvatarId = "")
    {
        var episode = progress.SubEpisode(player, eId, "battle");
        if (StoryProgress.IsSubDone(player, episode)) throw AlreadyWon();
        BattleEntry entry = new(BattleType.SUB, eId) { Team = teamIndex, HelperId = helperUId, HelperKind = helperAvatarId };
        return Start(player, entry, episode, tables.GetSubBattleConfigs(episode.BattleId), above);
    }

    [Method(SecureEndEpisode_MethodName)]
    public PveFinish LoadEpisode(
        Account player, [Key("p1")] string episodeId, [Key("p6")] int stars, [Key("p2")] Dictionary<string, List<string>> skillKills,
        [Key("p3")] string helperId, [Key("p7")] int team, List<string>? achievements)
    {
        // The closing comes before the test for a loss, so a lost battle is settled as well and
        // only the steps after it are left out.
        var battle = Close(player, BattleType.PVE, episodeId, stars, helperId, team, achievements);
        if (stars == Battles.Lost) return new();

        var episode = tables.MainEpisodeMap.findById(episodeId)!;
        // Must be read before FinishMain records the new result: a best below 0 marks the first
        // victory, and only that one adds RewardF.
        int best = StoryProgress.Stars(player, episode);
        if (best < Battles.AllStars) Battles.CheckRating(battle, stars); // a perfect episode counts as perfect ever after
        progress.FinishMain(player, episode, stars);
        return Pay(player, battle, episode, stars, skillKills, extra: best < 0 ? episode.RewardF : "");
    }

    [Method(SecureEndSubEpisode_MethodName)]
    public PveFinish LoadSubEpisode(
        Account player, [Key("p1")] string episodeId, [Key("p6")] int stars, [Key("p2")] Dictionary<string, List<string>> skillKills,
        [Key("p3")] string helperId, [Key("p7")] int team, List<string>? achievements)
    {
        var battle = Close(player, BattleType.SUB, episodeId, stars, helperId, team, achievements);
        if (stars == Battles.Lost) return new();

        Battles.CheckRating(battle, stars);
        var episode = tables.SubEpisodeMap.findById(episodeId)!;
        // The argument is evaluated before Pay runs, so the side story is recorded first, and what
        // FinishSub returns becomes the extra reward.
        return Pay(player, battle, episode, stars, skillKills, extra: progress.FinishSub(player, episode));
    }

    static GameError AlreadyWon() => Battles.OutOfOrder("the story only retells this battle");

    PveFinish Pay(Account player, OpenBattle battle, MainEpisodeConfig episode, int stars, Dictionary<string, List<string>> kills, string extra)
    {
        // Coin and experience come from the episode's row, while the extra string is the caller's:
        // RewardF for a first main victory, or the result of FinishSub.
        var finish = spoils.Pay(player, battle, episode.Coin, episode.Exp, stars, kills, extra);
        finish.RaidInfoView = raidBosses.Ambush(player);
        return finish;
    }

    PveStart Start(Account player, BattleEntry entry, MainEpisodeConfig episode, List<MainBattlesConfig> waves, bool above)
    {
        // The copy adds what the tables know to what the player chose. Three waves with limits of
        // 60, 60 and 90 give Waves 3 and Seconds 210.
        var battle = battles.Open(player,
            entry with { Energy = episode.Energy, NeedsRoom = true, Waves = waves.Count, Seconds = waves.Sum(wave => wave.TimeLimit) });
        // The draw has to come before the answer is built, which reads the loot from the battle's
        // Booty.
        spoils.Draw(player, battle, waves, above, episode.MonsterBossID);
        return new()
        {
            BattleControlView = battle.Control(),
            RaceOverBonusId = battle.BonusId,
            CalculatedWavesRewards = battle.Booty.Carried,
            Key = battle.Key,
        };
    }

    OpenBattle Close(Account player, BattleType type, string episodeId, int stars, string helperId, int team, List<string>? feats)
    {
        // A value that fails this check throws before the battle is closed. Lost has to pass it,
        // as both end methods send losses through here.
        Battles.CheckStars(stars);
        return battles.Close(player,
            new(type, Won: stars != Battles.Lost) { Stage = episodeId, Team = team, HelperId = helperId, Feats = feats });
    }
}
