using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Battles of the story and the side stories: the start takes the energy and draws the drops, the result pays once.</summary>
sealed class StoryBattles(
    GameTables tables, ServerClock clock, Chance chance, StoryProgress progress, Drops drops, Energies energies, Rewards rewards,
    Levels levels, Bags bags, Perks perks)
{
    const int Lost = -1, AllStars = 3, StarsAfterRevive = 1, Triple = 3;
    const int BonusPercent = 50;

    // At the highest speed the enemies of a wave take longer than this just to walk in.
    const int ShortestWaveMilliseconds = 250;

    [Method("story.startEpisode")]
    public PveStart StartEpisode(
        Account player, string eId, int teamIndex, bool above = false, bool in3x = false, string helperUId = "", string helperAvatarId = "")
    {
        var episode = progress.MainEpisode(player, eId, "battle");
        if (in3x && StoryProgress.Stars(player, episode) < AllStars) throw OutOfOrder("a triple battle needs three stars");

        var battle = new OpenBattle { Type = BattleType.PVE, Team = teamIndex, HelperId = helperUId, Times = in3x ? Triple : 1 };
        return Start(player, battle, episode, above, helperAvatarId);
    }

    [Method("story.startSubEpisode")]
    public PveStart StartSubEpisode(
        Account player, string eId, int teamIndex, bool above = false, string helperUId = "", string helperAvatarId = "")
    {
        var battle = new OpenBattle { Type = BattleType.SUB, Team = teamIndex, HelperId = helperUId };
        return Start(player, battle, progress.SubEpisode(player, eId, "battle"), above, helperAvatarId);
    }

    [Method("story.loadEpisode")]
    public PveFinish LoadEpisode(
        Account player, [Key("p1")] string episodeId, [Key("p6")] int stars, [Key("p2")] Dictionary<string, List<string>> skillKills,
        [Key("p3")] string helperId, [Key("p7")] int team)
    {
        var battle = Close(player, BattleType.PVE, episodeId, stars, helperId, team);
        if (stars == Lost) return new();

        var episode = tables.MainEpisodeMap.findById(episodeId)!;
        int best = StoryProgress.Stars(player, episode);
        if (best < AllStars) CheckRating(battle, stars); // a perfect episode counts as perfect ever after
        StoryProgress.FinishMain(player, episode, stars);
        return Pay(player, battle, episode, stars, skillKills, firstTime: best < 0 ? episode.RewardF : "");
    }

    [Method("story.loadSubEpisode")]
    public PveFinish LoadSubEpisode(
        Account player, [Key("p1")] string episodeId, [Key("p6")] int stars, [Key("p2")] Dictionary<string, List<string>> skillKills,
        [Key("p3")] string helperId, [Key("p7")] int team)
    {
        var battle = Close(player, BattleType.SUB, episodeId, stars, helperId, team);
        if (stars == Lost) return new();

        CheckRating(battle, stars);
        var episode = tables.SubEpisodeMap.findById(episodeId)!;
        return Pay(player, battle, episode, stars, skillKills, firstTime: progress.FinishSub(player, episode));
    }

    static GameError OutOfOrder(string why) => new(GameErrorCodes.PleaseReturnToMainPage, why);

    static void CheckRating(OpenBattle battle, int stars)
    {
        if (battle.Revives > 0 && stars > StarsAfterRevive)
            throw new GameError(GameErrorCodes.BadRequest, "a revived team earns one star at most");
    }

    PveStart Start(Account player, OpenBattle battle, MainEpisodeConfig episode, bool above, string helperKind)
    {
        var team = player.Parties.GetValueOrDefault(battle.Team)?.Select(player.Cards.GetValueOrDefault).OfType<Monster>().ToList();
        if (team is not { Count: > 0 }) throw OutOfOrder("the team is empty");
        if (battle.HelperId != "" && player.OfferedHelpers.GetValueOrDefault(battle.HelperId) != helperKind)
            throw OutOfOrder("no such helper");
        if (Bags.Used(player) >= player.BagCapacity) throw new GameError(GameErrorCodes.NoEnoughCardBagCapacity);
        energies.Spend(player, episode.Energy * battle.Times);

        var waves = Waves(battle.Type, episode);
        battle.Stage = episode.DescId;
        battle.StartedAtMilliseconds = clock.Milliseconds;
        if (above && Outmatches(team, episode.MonsterBossID) && chance.Percent(BonusPercent))
            battle.BonusId = chance.Pick([.. tables.RandomRaceOverBonusMap.allValue], bonus => bonus.Weight).DescId;
        battle.Perks = perks.Of(player, battle.Team);
        battle.Booty = drops.Draw(waves, Factor(battle, RaceOverBonusType.RandomBonusItemDrop, DelayEffectType.ITEM), battle.Times);
        int seconds = waves.Sum(wave => wave.TimeLimit) + (int)battle.Perks.GetValueOrDefault(DelayEffectType.TIME);
        player.Battle = battle;
        return new()
        {
            BattleControlView = new() { BattleDurationInSecond = seconds },
            RaceOverBonusId = battle.BonusId,
            CalculatedWavesRewards = battle.Booty.Carried,
            Key = $"{battle.StartedAtMilliseconds}",
        };
    }

    OpenBattle Close(Account player, BattleType type, string episodeId, int stars, string helperId, int team)
    {
        if (player.Battle is not { } battle || (battle.Type, battle.Stage) != (type, episodeId))
            throw new GameError(GameErrorCodes.PreconditionFail, "no such battle is open");
        if ((battle.HelperId, battle.Team) != (helperId, team))
            throw new GameError(GameErrorCodes.BadRequest, "another team started the battle");
        if (stars is < Lost or > AllStars) throw new GameError(GameErrorCodes.BadRequest, "no battle gives these stars");

        var episode = (type == BattleType.SUB ? tables.SubEpisodeMap : tables.MainEpisodeMap).findById(episodeId)!;
        if (stars != Lost && clock.Milliseconds - battle.StartedAtMilliseconds < Waves(type, episode).Count * ShortestWaveMilliseconds)
            throw new GameError(GameErrorCodes.BattleTimeInvalid);
        player.Battle = null;
        return battle;
    }

    PveFinish Pay(
        Account player, OpenBattle battle, MainEpisodeConfig episode, int stars, Dictionary<string, List<string>> skillKills,
        string firstTime)
    {
        int Earned(int amount, double factor) => (int)(amount * (AllStars + stars) / AllStars * factor) * battle.Times;

        int coins = Earned(episode.Coin, Factor(battle, RaceOverBonusType.RandomBonusCoins, DelayEffectType.COIN));
        int xp = Earned(episode.Exp, Factor(battle, RaceOverBonusType.RandomBonusExp, DelayEffectType.EXP));
        bool doubled = battle.Perks.TryGetValue(DelayEffectType.ITEM_DOUBLE, out float percent) && chance.Percent(percent);
        var won = new Rpc.BattleReward
        {
            RewardChange = rewards.Grant(player, $"coin[{coins}];xp[{xp}];{firstTime}", ChangeReason.PveBattleReward),
            DropChange =
                rewards.Grant(player, battle.Booty.Collect(skillKills), ChangeReason.PveBattleReward, battle.Times * (doubled ? 2 : 1)),
        };
        return new() { RewardsInfo = won, ExpChangeSummaryView = levels.Summary(player) };
    }

    List<MainBattlesConfig> Waves(BattleType type, MainEpisodeConfig episode) =>
        type == BattleType.SUB ? tables.GetSubBattleConfigs(episode.BattleId) : tables.GetBattleConfigs(episode.BattleId);

    double Factor(OpenBattle battle, RaceOverBonusType type, DelayEffectType perk) => 1 + battle.Perks.GetValueOrDefault(perk) / 100.0
        + (tables.RandomRaceOverBonusMap.findById(battle.BonusId) is { } bonus && bonus.Type == type ? bonus.Value : 0);

    // Each of the three attributes beats the next, and the last the first.
    bool Outmatches(List<Monster> team, string bossId) =>
        tables.MonsterMap.findById(bossId) is { } boss && team.All(card => bags.Kind(card.DescId!).Attr % 3 + 1 == boss.Attr);
}
