/*
 * Plays one episode of the story, the side stories or the tower for each call, and returns false
 * when none is open, it was lost too often of late, or its energy can't be paid. The public
 * methods choose an episode and let Begin check it and pass the reading time. A drama is then
 * ended by a single call, while a battle goes through Fight, whose stars are reported to the
 * server. The lists of defeats and of known episodes live as long as the object, so a new instance
 * would forget both.
 */
using Pembra.Server;
using static Pembra.Rpc.Methods.Event;
using static Pembra.Rpc.Methods.Story;

namespace Pembra.Bench;

/// <summary>The story, the side stories and the tower, an episode at a time. Each answers whether there was one to play.</summary>
sealed class EpisodeOutings(Keeper keeper, Ring ring)
{
    const int Read = StoryDramaLogic.DramaReadAllStars;

    // Whoever has lost an episode twice leaves it until the next sitting.
    static readonly TimeSpan Sulk = TimeSpan.FromHours(1);
    const int Tries = 2;

    /// <summary>
    /// Entries stay for good; IsTooHard looks only at the recent ones.
    /// </summary>
    readonly List<(MainEpisodeConfig Episode, DateTimeOffset Time)> defeats = [];
    readonly HashSet<MainEpisodeConfig> known = [];

    public bool Story()
    {
        if (GameConfig.MainEpisodeMap.findById($"{keeper.Account.LastEpisode + 1}") is not { } episode || !Begin(episode)) return false;

        if (episode.Type == "drama") keeper.Call(EndEpisode_MethodName, new() { ["eId"] = episode.DescId, ["star"] = Read });
        else Report(SecureEndEpisode_MethodName, episode, Fight(Pastime.Story, StartEpisode_MethodName, episode));
        // A lost battle answers true as well, because it took up time.
        return true;
    }

    public bool SideStory()
    {
        // Only the first open side story in the table's order is considered; while that one is too
        // hard, the later ones wait.
        var episode = GameConfig.SubEpisodeMap.allValue
            .FirstOrDefault(side => keeper.MayEnter(side) && !StoryProgress.IsSubDone(keeper.Account, side));
        if (episode is null || !Begin(episode)) return false;

        if (episode.Type == "drama") keeper.Call(EndSubEpisode_MethodName, new() { ["eId"] = episode.DescId });
        else Report(SecureEndSubEpisode_MethodName, episode, Fight(Pastime.SideStory, StartSubEpisode_MethodName, episode));
        return true;
    }

    /// <summary>The next floor; when that is too hard or there is none, the highest again for its points.</summary>
    public bool Tower()
    {
        if (keeper.Event(EventType.Tower) is not { } turn) return false;

        // The floors climbed so far and the one after them: with 4 entries in Stars, the first
        // five floors. At the top, Take simply ends with the table.
        var floors = GameConfig.TowerEpisodeMap.allValue.Take(Towers.ClimbOf(keeper.Account, turn).Stars.Count + 1);
        // The highest floor that passes: if floor 5 was lost twice within the hour and floor 4 is
        // a drama already read, floor 3 is fought again.
        var episode = floors.LastOrDefault(floor => !IsTooHard(floor) && (floor.Type == "battle" || IsNew(floor, turn)));
        if (episode is null || !Begin(episode)) return false;

        if (episode.Type == "drama") keeper.Call(EndTowerDrama_MethodName, new() { ["p1"] = Read, ["p2"] = episode.DescId });
        else
        {
            var (stars, helperId) = Fight(Pastime.Tower, StartTowerEpisode_MethodName, episode);
            keeper.Call(EndTowerEpisode_MethodName, new() { ["p1"] = stars, ["p2"] = episode.DescId, ["p4"] = helperId, ["p7"] = 0 });
        }
        // The dearest come first, and the purse is looked at anew before each trade, since the one
        // before may have emptied it.
        foreach (var trade in GameConfig.Tables.TowerTradeMap.allValue.Where(IsWanted).OrderByDescending(trade => trade.Price))
            if (keeper.Has(Currency.EventSummonPoints) >= trade.Price) keeper.Try(EventTrade_MethodName, new() { ["tradeId"] = trade.DescId });
        return true;

        // Monsters that the album lacks; in the second half, whatever the points still buy.
        bool IsWanted(TowerTradeConfig trade) => keeper.Now.ToUnixTimeSeconds() >= turn.Half
            || Coach.Kind(trade.MonsterId).Album && !keeper.Account.Album.ContainsKey(trade.MonsterId);
    }

    bool IsNew(MainEpisodeConfig floor, Turn turn) =>
        GameConfig.TowerEpisodeMap.allValue.Skip(Towers.ClimbOf(keeper.Account, turn).Stars.Count).Contains(floor);

    /// <summary>
    /// After defeats at 12:05 and 12:10 the episode rests until 13:05, when the first is a full
    /// hour old and only one still counts.
    /// </summary>
    bool IsTooHard(MainEpisodeConfig episode) => defeats.Count(defeat => defeat.Episode == episode && keeper.Now - defeat.Time < Sulk) >= Tries;

    // Its dramas are read once, though the tower tells them again.
    bool Begin(MainEpisodeConfig episode)
    {
        // Afford may drink tonics, so it must come last: an episode that is too hard should cost
        // none.
        if (IsTooHard(episode) || !ring.Afford(episode.Energy)) return false;
        // Add answers false for an episode begun before, whose dramas then take no more time.
        if (!known.Add(episode)) return true;

        ring.Read(episode.DramaId);
        ring.Read(episode.WinDramaId);
        return true;
    }

    (long Stars, string HelperId) Fight(Pastime pastime, string start, MainEpisodeConfig episode)
    {
        BattleData battle = pastime switch
        {
            Pastime.Story => BattlePointData.Create(episode, -1),
            Pastime.SideStory => SubBattlePointData.Create(episode, -1),
            _ => TowerBattleData.Create(episode, -1),
        };
        var party = ring.Muster(episode.MonsterBossID);
        // The helper stands last in the team, hence the index from the end.
        keeper.Call(start,
            new() { ["eId"] = episode.DescId, ["teamIndex"] = 0, ["helperUId"] = party.HelperId, ["helperAvatarId"] = party.Team[^1].DescId });
        // The pastime is part of the name, so that equal ids in different modes don't share an
        // outcome. A victory is reused from then on; a defeat is kept for 0 days, so the next try
        // is a new fight with a new seed.
        var outcome = ring.Fight(pastime, seed => ring.Waves(battle, party, seed), stage: $"{pastime} {episode.DescId}");
        // Now is read after the battle's time has passed, so the rest counts from its end.
        if (!outcome.Won) defeats.Add((episode, keeper.Now));
        return (outcome.Score, party.HelperId);
    }

    /// <summary>
    /// Defeats are reported too, with the score that Ring.Waves gives to a lost battle.
    /// </summary>
    void Report(string end, MainEpisodeConfig episode, (long Stars, string HelperId) result) =>
        keeper.Call(end, new() { ["p1"] = episode.DescId, ["p6"] = result.Stars, ["p2"] = new { }, ["p3"] = result.HelperId, ["p7"] = 0 });
}
