using Pembra.Rpc;
using static Pembra.Rpc.Methods.Routine;

namespace Pembra.Server;

/// <summary>The day on which the simulated players last ran.</summary>
[Document("endless rivals")]
public sealed record EndlessRivalsDay(long Day);

/// <summary>Waves until the team falls. They pay energy up to a daily limit, and each player's best run is ranked.</summary>
sealed class EndlessRuns(
    Store store, GameTables tables, ServerClock clock, Battles battles, Energies energies, Levels levels, Bags bags, Rankings rankings,
    Profiles profiles, People people, EndlessPrizes prizes)
{
    const int Cost = 5;
    const int ShortList = 10, FullList = 100;

    // Walking in and out again takes longer than this, without a single blow.
    const int ShortestWaveSeconds = 1;

    const int RivalZeal = 70;

    // As measured with real runs.
    const double WavesPerRootOfStrength = 0.3, RivalSecondsPerWave = 10;

    [Method(GetEndlessMainPage_MethodName)]
    public EndlessMainPage GetMainPage(Account player) => new()
    {
        Cost = Cost,
        WaveOfReward = EndlessPrizes.WaveOfReward,
        EnergyOfReward = EndlessPrizes.EnergyOfReward,
        HighestWave = store.Peek<EndlessRun>(player.Id)?.Waves ?? 0,
        DailyGainValue = prizes.Gained(player).Bought,
        DailyGainLimited = prizes.Gained(player).Bought >= tables.Const.EndlessGainMaxEnergy,
        EndlessRankInfo = Ranking(ShortList),
    };

    /// <summary>A player who is further down than the list reaches stands at its end.</summary>
    [Method(EndlessRankInfo_MethodName)]
    public List<EndlessRankInfoInList> RankInfo(Account player)
    {
        var rows = Ranking(FullList);
        if (rankings.Find(EndlessPrizes.Board, player.Id) is { Rank: >= FullList } own) rows.Add(Row(own));
        return rows;
    }

    [Method(EndlessStartBattle_MethodName)]
    public EndlessBattleStart StartBattle(Account player, int teamIndex, List<string>? abilityIds, string helperUId = "")
    {
        if (levels.Of(player) < tables.Const.EndlessOpenLevel) throw new GameError(GameErrorCodes.EventIsNotActive);
        if (energies.Current(player) >= energies.Max(player)) throw new GameError(GameErrorCodes.EnergyAlreadyFullBeforeEndless);

        var battle = battles.Open(player, new(BattleType.ENDLESS, "") { Team = teamIndex, HelperId = helperUId, Energy = Cost });
        var team = Battles.Team(player, BattleType.ENDLESS, teamIndex);
        var run = new EndlessRun { Team = team.ConvertAll(Avatar) };
        player.EndlessRun = run;
        if (helperUId != "") run.Team.Add(Helper(helperUId, player.OfferedHelpers[helperUId]));

        // Others read this list, so it holds only what these monsters can have.
        var backs = Standings.Cards(player, player.Backs, teamIndex).Select(card => card.DescId!);
        var possible = run.Team.Select(member => member.DescId!).Concat(backs).SelectMany(kind => bags.Kind(kind).AbilityIds.Split(';'));
        run.Abilities = [.. (abilityIds ?? []).Intersect(possible)];
        return new()
        {
            Key = battle.Key,
            Cost = Cost,
            WaveOfReward = EndlessPrizes.WaveOfReward,
            EnergyOfReward = EndlessPrizes.EnergyOfReward,
        };
    }

    /// <summary>Pays nothing by itself, but is what a run that breaks off is paid by. Reports may get lost.</summary>
    /// <param name="descId">The last wave that was cleared.</param>
    [Method(EndlessBattleProgress_MethodName, IsQuiet = true)]
    public void BattleProgress(Account player, int descId, string sk)
    {
        var battle = Battles.Running(player, BattleType.ENDLESS, sk);
        var run = player.EndlessRun!;
        if (descId <= run.Waves) throw new GameError(GameErrorCodes.BadRequest, "that wave was cleared before");
        int seconds = CheckedSeconds(battle, descId);
        run.Waves = descId;
        run.Seconds = seconds;
    }

    /// <param name="descId">The first wave that was not cleared.</param>
    [Method(EndlessFinishBattle_MethodName)]
    public EndlessBattleFinish FinishBattle(Account player, int descId, string sk, int duration)
    {
        int waves = descId - 1;
        var battle = battles.Close(player, new(BattleType.ENDLESS, Won: false) { Key = sk, WavesCleared = waves });
        int longest = CheckedSeconds(battle, waves);
        var run = player.EndlessRun!;
        run.Waves = waves;
        run.Seconds = Math.Clamp(duration, waves * ShortestWaveSeconds, longest);
        return new() { EnergyObtained = prizes.Pay(player) };
    }

    /// <summary>How long the run has lasted; too short a time for so many waves refuses the call.</summary>
    int CheckedSeconds(OpenBattle battle, int waves)
    {
        if (waves < 0 || waves > tables.EndlessBattleMap.Count) throw new GameError(GameErrorCodes.BadRequest, "no such wave");
        int seconds = (int)Math.Min(battles.Milliseconds(battle) / 1000, EndlessPrizes.SecondsRanked - 1);
        return seconds >= waves * ShortestWaveSeconds ? seconds : throw new GameError(GameErrorCodes.BattleTimeInvalid);
    }

    static MonsterAvatar Avatar(Monster card) => new() { DescId = card.DescId, ExceedTime = card.ExceedTime, Experience = card.Experience };

    MonsterAvatar Helper(string playerId, string kind)
    {
        var owner = store.Peek<Account>(playerId);
        return owner?.Cards.GetValueOrDefault(owner.AvatarCardId) is { } card && card.DescId == kind ? Avatar(card) : new() { DescId = kind };
    }

    List<EndlessRankInfoInList> Ranking(int count)
    {
        LetRivalsRun();
        return rankings.Page(EndlessPrizes.Board, 0, count).ConvertAll(Row);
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
        if (store.Peek<EndlessRivalsDay>(EndlessPrizes.Board)?.Day == day) return;
        store.Put(EndlessPrizes.Board, new EndlessRivalsDay(day));
        foreach (var person in people.All.Where(person => person.Zeal >= RivalZeal))
        {
            if (store.Peek<Account>(person.DescId) is not { } rival || levels.Of(rival) < tables.Const.EndlessOpenLevel) continue;
            var team = Standings.Cards(rival, rival.PvpParties, 0).ToList();
            double reach = Math.Sqrt(rival.Strength) * WavesPerRootOfStrength * (0.7 + 0.3 * person.Whim(day));
            int waves = Math.Min((int)reach, tables.EndlessBattleMap.Count);
            prizes.Record(rival.Id, new()
            {
                Waves = waves,
                Seconds = (int)(waves * RivalSecondsPerWave * (0.8 + 0.4 * person.Whim(-day))),
                Team = team.ConvertAll(Avatar),
                Abilities = [.. team.Select(card => bags.Kind(card.DescId!).AbilityIds.Split(';')[0]).Where(id => id != "")],
            });
        }
    }
}
