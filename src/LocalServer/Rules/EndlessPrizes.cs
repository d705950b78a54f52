namespace Pembra.Server;

/// <summary>A player's best endless run, as the ranking shows it.</summary>
[Document("endless run")]
public sealed class EndlessRun
{
    public int Waves { get; set; }
    public int Seconds { get; set; }
    public List<Rpc.MonsterAvatar> Team { get; set; } = [];
    public List<string> Abilities { get; set; } = [];
}

public sealed partial class Account
{
    /// <summary>The run under way, as far as it has been reported.</summary>
    public EndlessRun? EndlessRun { get; set; }

    public Ration EndlessEnergy { get; set; } = new(0, default);
}

/// <summary>What an endless run brings when it is over: a place in the ranking, and energy up to a daily limit.</summary>
public sealed class EndlessPrizes(Store store, GameTables tables, ServerClock clock, Energies energies, Rankings rankings, Deeds deeds)
{
    public const string Board = "endless";
    public const int WaveOfReward = 5, EnergyOfReward = 3;

    // The ranking goes by waves, and among equals by speed.
    public const int SecondsRanked = 1_000_000;

    public Ration Gained(Account player) => player.EndlessEnergy.On(clock.DayOf(player));

    /// <summary>Ends the run under way as it stands, and answers the energy that it has earned.</summary>
    public int Pay(Account player)
    {
        var run = player.EndlessRun!;
        player.EndlessRun = null;
        Record(player.Id, run);
        deeds.Tell(player, Deed.EndlessWaveReached, run.Waves);

        var gained = Gained(player);
        int earned = run.Waves / WaveOfReward * EnergyOfReward;
        int energy = Math.Min(earned, Math.Max(0, tables.Const.EndlessGainMaxEnergy - gained.Bought));
        player.EndlessEnergy = gained with { Bought = gained.Bought + energy };
        energies.Add(player, energy);
        return energy;
    }

    public void Record(string playerId, EndlessRun run)
    {
        long points = (run.Waves + 1L) * SecondsRanked - 1 - run.Seconds;
        if (run.Waves == 0 || points <= rankings.ScoreOf(Board, playerId).Points) return;
        store.Put(playerId, run);
        rankings.Set(Board, playerId, points);
    }
}
