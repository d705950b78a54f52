/*
 * Runs the tower's episodes: Start opens a battle and shows which enemy carries how many event
 * points, End closes it and pays, and EndDrama settles an episode without a fight. Each first
 * finds the event's turn, then the player's climb in it, then the episode within that climb. Start
 * and EndDrama ask for a running event, while End takes the current one so that late battles can
 * finish. End works out its points from the stars, apart from the shares that Start displays.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Event;

namespace Pembra.Server;

/// <summary>The battles and dramas of the tower. Enemies carry the points, and each star adds a third to them.</summary>
sealed class TowerEpisodes(
    GameTables tables, Events events, Towers towers, Battles battles, Spoils spoils, Energies energies, Rewards rewards, Levels levels,
    StarPrizes prizes, Deeds deeds)
{
    [Method(StartTowerEpisode_MethodName)]
    public TowerBattleStart Start(
        Account player, string eId, int teamIndex, bool above = false, bool in3x = false, string helperUId = "", string helperAvatarId = "")
    {
        var turn = events.Running(player, EventType.Tower);
        var climb = Towers.ClimbOf(player, turn);
        var episode = towers.Episode(climb, eId, "battle");
        if (in3x && towers.Stars(climb, episode) < Battles.AllStars) throw Battles.OutOfOrder("a triple battle needs three stars");

        // The waves are needed twice: for the battle's length here and for sharing out the points
        // in the answer.
        var waves = tables.GetTowerBattleConfigs(episode.BattleId);
        var battle = battles.Open(player, new(BattleType.TOWER, eId)
        {
            Team = teamIndex,
            HelperId = helperUId,
            HelperKind = helperAvatarId,
            Energy = episode.Energy,
            IsTriple = in3x,
            NeedsRoom = true,
            Waves = waves.Count,
            Seconds = waves.Sum(wave => wave.TimeLimit),
        });
        // No waves are passed, because what the enemies carry here are event points, which
        // ShareOut hands out without a draw.
        spoils.Draw(player, battle, waves: [], above, episode.MonsterBossID);
        return new()
        {
            BattleControlView = battle.Control(),
            RaceOverBonusId = battle.BonusId,
            CalculatedWavesRewards = ShareOut(episode.EventPts, waves, battle.Times),
            ClientAbilityData = Events.AlbumFavourites(player, turn),
            Key = battle.Key,
        };
    }

    /// <summary>A battle begun before the end may be finished after it; it pays, but the ranks stand.</summary>
    [Method(EndTowerEpisode_MethodName)]
    public TowerBattleFinish End(
        Account player, [Key("p1")] int stars, [Key("p2")] string episodeId, [Key("p4")] string helperId, [Key("p7")] int team,
        [Key("p5")] List<string>? feats = null)
    {
        Battles.CheckStars(stars);
        var turn = events.Current(player, EventType.Tower);
        var climb = Towers.Enter(player, turn);
        var episode = towers.Episode(climb, episodeId, "battle");
        var battle = battles.Close(player,
            new(BattleType.TOWER, Won: stars != Battles.Lost) { Stage = episodeId, Team = team, HelperId = helperId, Feats = feats });
        // The battle is already closed at this point, so a loss is settled but earns no points,
        // stars or prizes.
        if (stars == Battles.Lost) return new();
        // The start is kept in milliseconds and the turn's in seconds, hence the division. A
        // battle from before this turn must not score in it.
        if (battle.StartedAtMilliseconds / 1000 < turn.Start) throw new GameError(GameErrorCodes.EventHasBeenOver, "that was an earlier tower");

        // Read before Pass records the result, since a best below 0 is what marks the first
        // clearing for the deed and for RewardF.
        int best = towers.Stars(climb, episode);
        if (best == Battles.AllStars) stars = best; // a perfect episode counts as perfect ever after
        else Battles.CheckRating(battle, stars);
        towers.Pass(climb, episode, stars);
        prizes.Send(player);
        if (best < 0) deeds.Tell(player, Deed.TowerFloorCleared);

        // Multiplying before dividing keeps the fraction until the end. With 100 points, one star
        // out of three and Times 3, it is 100 * 4 / 3 = 133, then 133 * 3 = 399.
        int points = episode.EventPts * (Battles.AllStars + stars) / Battles.AllStars * battle.Times;
        // Comes after Pass, so that the highest episode sent with the score includes this one.
        events.Score(player, turn, points, towers.Highest(climb));
        string extra = $"eventSummonPt[{points}];{(best < 0 ? episode.RewardF : "")}";
        var paid = spoils.Pay(player, battle, episode.Coin, episode.Exp, stars, skillKills: [], extra, ChangeReason.TowerBattleReward);
        return new()
        {
            RewardsInfo = paid.RewardsInfo,
            ExpChangeSummaryView = paid.ExpChangeSummaryView,
            EventPoint = points,
            FirstHalf = events.IsFirstHalf(turn),
            TowerRank = towers.Rank(player, turn),
        };
    }

    /// <summary>The first ending costs the energy, and the first reading to the end pays.</summary>
    [Method(EndTowerDrama_MethodName)]
    public TowerBattleFinish EndDrama(Account player, [Key("p1")] int star, [Key("p2")] string episodeId)
    {
        StoryDramas.CheckEnding(star);
        var turn = events.Running(player, EventType.Tower);
        var climb = Towers.Enter(player, turn);
        var episode = towers.Episode(climb, episodeId, "drama");
        // Skipping first and reading later costs energy once, at the skip, and pays once, at the
        // reading, because each test looks at the ending recorded before this call.
        int best = towers.Stars(climb, episode);

        if (best < StoryDramas.Skipped)
        {
            energies.Spend(player, episode.Energy);
            deeds.Tell(player, Deed.TowerFloorCleared);
        }
        towers.Pass(climb, episode, star);
        // Nothing is paid for a skip or for a drama that was read before, though the ending has
        // been recorded by then.
        if (star == StoryDramas.Skipped || best == StoryDramas.Read) return new();

        var change = rewards.Grant(player, $"{episode.RewardF};xp[{episode.Exp}]", ChangeReason.TowerEvent);
        return new() { RewardsInfo = new() { RewardChange = change }, ExpChangeSummaryView = levels.Summary(player) };
    }

    // Every enemy carries alike, and the boss what is left over.
    static Dictionary<string, Dictionary<string, DropRewards>> ShareOut(int points, List<TowerBattlesConfig> waves, int times)
    {
        var enemies = waves.ToDictionary(wave => wave.DescId, WaveData.EnemiesOf);
        int count = enemies.Values.Sum(wave => wave.Count);
        // The boss counts twice in the division. With 103 points and 4 enemies the share is 103 /
        // 5 = 20; three enemies carry 20 each and the boss 103 - 60 = 43, so the sum is exact.
        int share = points / (count + 1);
        var carried = enemies.ToDictionary(wave => wave.Key,
            wave => Enumerable.Range(1, wave.Value.Count).ToDictionary(place => $"{place}", _ => Drop(share)));
        string last = waves[^1].DescId;
        // The boss is looked for in the last wave only. If none is marked there, FindIndex gives
        // -1 and the first enemy of that wave takes its part.
        int boss = Math.Max(0, enemies[last].FindIndex(enemy => enemy.IsBoss));
        // Places are counted from 1 in the keys but from 0 in the list. This replaces the plain
        // share set above.
        carried[last][$"{boss + 1}"] = Drop(points - share * (count - 1));
        return carried;

        // The part is that of a single battle, and a triple one is expressed through Multiple.
        DropRewards Drop(int part) => new() { Normal = $"eventSummonPt[{part}]", Multiple = times };
    }
}
