using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra.Server;

/// <summary>A player's best endless run, as the ranking shows it.</summary>
[Document("endless run")]
public sealed class EndlessRun
{
    public int Waves { get; set; }
    public int Seconds { get; set; }
    public List<MonsterAvatar> Team { get; set; } = [];
    public List<string> Abilities { get; set; } = [];
}

/// <summary>The day on which the simulated players last ran.</summary>
[Document("endless rivals")]
public sealed record EndlessRivalsDay(long Day);

public sealed partial class Account
{
    /// <summary>The team of the run under way.</summary>
    public EndlessRun? EndlessRun { get; set; }

    public Ration EndlessEnergy { get; set; } = new(0, default);
}

/// <summary>Waves until the team falls. They pay energy up to a daily limit, and each player's best run is ranked.</summary>
sealed class EndlessRuns(
    Store store, GameTables tables, ServerClock clock, Battles battles, Energies energies, Levels levels, Bags bags, Rankings rankings,
    Profiles profiles, People people, Deeds deeds)
{
    const string Board = "endless";
    const int Cost = 5, WaveOfReward = 5, EnergyOfReward = 3;
    const int ShortList = 10, FullList = 100;

    // Walking in and out again takes longer than this, without a single blow.
    const int ShortestWaveSeconds = 1;

    // The ranking goes by waves, and among equals by speed.
    const long SecondsRanked = 1_000_000;

    const int RivalZeal = 70;

    // As measured with real runs.
    const double WavesPerRootOfStrength = 0.3, RivalSecondsPerWave = 10;

    [Method(GetEndlessMainPage_MethodName)]
    public EndlessMainPage GetMainPage(Account player) => new()
    {
        Cost = Cost,
        WaveOfReward = WaveOfReward,
        EnergyOfReward = EnergyOfReward,
        HighestWave = store.Peek<EndlessRun>(player.Id)?.Waves ?? 0,
        DailyGainValue = Gained(player).Bought,
        DailyGainLimited = Gained(player).Bought >= tables.Const.EndlessGainMaxEnergy,
        EndlessRankInfo = Ranking(ShortList),
    };

    /// <summary>A player who is further down than the list reaches stands at its end.</summary>
    [Method(EndlessRankInfo_MethodName)]
    public List<EndlessRankInfoInList> RankInfo(Account player)
    {
        var rows = Ranking(FullList);
        if (rankings.Find(Board, player.Id) is { Rank: >= FullList } own) rows.Add(Row(own));
        return rows;
    }

    [Method(EndlessStartBattle_MethodName)]
    public EndlessBattleStart StartBattle(Account player, int teamIndex, List<string>? abilityIds, string helperUId = "")
    {
        if (levels.Of(player) < tables.Const.EndlessOpenLevel) throw new GameError(GameErrorCodes.EventIsNotActive);
        if (energies.Current(player) >= energies.Max(player)) throw new GameError(GameErrorCodes.EnergyAlreadyFullBeforeEndless);

        var battle = battles.Open(player, new(BattleType.ENDLESS, "") { Team = teamIndex, HelperId = helperUId, Energy = Cost });
        var team = Battles.Team(player, BattleType.ENDLESS, teamIndex);
        var run = player.EndlessRun = new() { Team = team.ConvertAll(Avatar) };
        if (helperUId != "") run.Team.Add(Helper(helperUId, player.OfferedHelpers[helperUId]));

        // Others read this list, so it holds only what these monsters can have.
        var backs = Standings.Cards(player, player.Backs, teamIndex).Select(card => card.DescId!);
        var possible = run.Team.Select(member => member.DescId!).Concat(backs).SelectMany(kind => bags.Kind(kind).AbilityIds.Split(';'));
        run.Abilities = [.. (abilityIds ?? []).Intersect(possible)];
        return new() { Key = battle.Key, Cost = Cost, WaveOfReward = WaveOfReward, EnergyOfReward = EnergyOfReward };
    }

    /// <summary>Only the end of a run pays.</summary>
    [Method(EndlessBattleProgress_MethodName, IsQuiet = true)]
    public void BattleProgress(Account player, int descId, string sk) { }

    /// <param name="descId">The first wave that was not cleared.</param>
    [Method(EndlessFinishBattle_MethodName)]
    public EndlessBattleFinish FinishBattle(Account player, int descId, string sk, int duration)
    {
        if (descId < 1 || descId > tables.EndlessBattleMap.Count + 1) throw new GameError(GameErrorCodes.BadRequest, "no such wave");
        int waves = descId - 1;
        var battle = battles.Close(player, new(BattleType.ENDLESS, Won: false) { Key = sk, WavesCleared = waves });
        int shortest = waves * ShortestWaveSeconds, longest = (int)Math.Min(battles.Milliseconds(battle) / 1000, SecondsRanked - 1);
        if (longest < shortest) throw new GameError(GameErrorCodes.BattleTimeInvalid);

        var run = player.EndlessRun!;
        run.Waves = waves;
        run.Seconds = Math.Clamp(duration, shortest, longest);
        player.EndlessRun = null;
        Record(player.Id, run);
        deeds.Tell(player, Deed.EndlessWaveReached, waves);

        var gained = Gained(player);
        int energy = Math.Min(waves / WaveOfReward * EnergyOfReward, Math.Max(0, tables.Const.EndlessGainMaxEnergy - gained.Bought));
        player.EndlessEnergy = gained with { Bought = gained.Bought + energy };
        energies.Add(player, energy);
        return new() { EnergyObtained = energy };
    }

    static MonsterAvatar Avatar(Monster card) => new() { DescId = card.DescId, ExceedTime = card.ExceedTime, Experience = card.Experience };

    MonsterAvatar Helper(string playerId, string kind)
    {
        var owner = store.Peek<Account>(playerId);
        return owner?.Cards.GetValueOrDefault(owner.AvatarCardId) is { } card && card.DescId == kind ? Avatar(card) : new() { DescId = kind };
    }

    Ration Gained(Account player) => player.EndlessEnergy.On(clock.DayOf(player));

    void Record(string playerId, EndlessRun run)
    {
        long points = (run.Waves + 1) * SecondsRanked - 1 - run.Seconds;
        if (run.Waves == 0 || points <= rankings.ScoreOf(Board, playerId).Points) return;
        store.Put(playerId, run);
        rankings.Set(Board, playerId, points);
    }

    List<EndlessRankInfoInList> Ranking(int count)
    {
        LetRivalsRun();
        return rankings.Page(Board, 0, count).ConvertAll(Row);
    }

    EndlessRankInfoInList Row(Standing standing)
    {
        var run = store.Peek<EndlessRun>(standing.Id) ?? new();
        return new()
        {
            Rank = standing.Rank,
            UserId = standing.Id,
            Name = profiles.Find(standing.Id)?.Name,
            Score = run.Waves,
            DurationInSecond = run.Seconds,
            Team = run.Team,
            TeamAbilities = run.Abilities,
        };
    }

    // The keen ones try once a day; it shows when somebody looks.
    void LetRivalsRun()
    {
        long day = clock.Seconds / TimeSpan.SecondsPerDay;
        if (store.Peek<EndlessRivalsDay>(Board)?.Day == day) return;
        store.Put(Board, new EndlessRivalsDay(day));
        foreach (var person in people.All.Where(person => person.Zeal >= RivalZeal))
        {
            if (store.Peek<Account>(person.DescId) is not { } rival || levels.Of(rival) < tables.Const.EndlessOpenLevel) continue;
            var team = Standings.Cards(rival, rival.PvpParties, 0).ToList();
            double reach = Math.Sqrt(rival.Strength) * WavesPerRootOfStrength * (0.7 + 0.3 * person.Whim(day));
            int waves = Math.Min((int)reach, tables.EndlessBattleMap.Count);
            Record(rival.Id, new()
            {
                Waves = waves,
                Seconds = (int)(waves * RivalSecondsPerWave * (0.8 + 0.4 * person.Whim(-day))),
                Team = team.ConvertAll(Avatar),
                Abilities = [.. team.Select(card => bags.Kind(card.DescId!).AbilityIds.Split(';')[0]).Where(id => id != "")],
            });
        }
    }
}
