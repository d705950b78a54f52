using Pembra.Rpc;

namespace Pembra.Bench;

/// <summary>How a battle went.</summary>
/// <param name="Score">The stars, the damage or the waves cleared, by its mode.</param>
public sealed record Outcome(bool Won, long Score)
{
    /// <summary>At normal speed, with cut-ins and the walks between waves.</summary>
    public double Seconds { get; init; }
}

/// <summary>The team that sets out.</summary>
public sealed record Party(List<MonsterModel> Team, string HelperId);

/// <summary>
/// Where a month's battles are paid for and fought. Fighting is dear, so an outcome that can't surprise is remembered:
/// a team only grows, and what it has won it wins again.
/// </summary>
sealed class Ring(Play play, Keeper keeper, Diary diary, int seed)
{
    const double Speed = 2;
    const int BannerSeconds = 10, DramaSeconds = 50; // before and after a battle; some ten lines

    readonly Dictionary<string, (Outcome Outcome, DateTimeOffset Until)> remembered = [];
    int nextSeed = seed * 10_000;
    bool wasBeaten;

    public Play Play => play;

    /// <summary>Drinks the smallest tonics until there is so much energy, if all of them together are enough.</summary>
    public bool Afford(int energy)
    {
        var tonics = GameConfig.Tables.ItemsMap.Where(item => item.Type == ItemType.GutsRecovery);
        if (keeper.Energy + tonics.Sum(tonic => Tonics.Energy(tonic, Stock(tonic), keeper.MostEnergy)) < energy) return false;

        while (keeper.Energy < energy && tonics.Find(tonic => Stock(tonic) > 0) is { } smallest)
            keeper.Call(Methods.Item.Use_MethodName, new() { ["id"] = smallest.DescId, ["count"] = 1 });
        return keeper.Energy >= energy;

        int Stock(ItemsConfig item) => keeper.Account.Items.GetValueOrDefault(item.DescId);
    }

    public Party Muster(string? bossId)
    {
        var members = keeper.Field(bossId);
        var helper = keeper.ChooseHelper();
        return new(Lineup.Of(play, keeper.Account, members, helper.Monster), helper.Id);
    }

    public void Read(string dramaId) => keeper.Pass(dramaId == "" ? 0 : DramaSeconds);

    /// <summary>Lets the battle's time pass, and writes it into the diary.</summary>
    /// <param name="fight">Gets a seed.</param>
    /// <param name="stage">Under this name a victory is remembered for good, and any other outcome for <paramref name="days"/>.</param>
    public Outcome Fight(Pastime pastime, Func<int, Outcome> fight, string? stage = null, int days = 0)
    {
        var (outcome, until) = remembered.GetValueOrDefault(stage ?? "");
        if (until <= keeper.Now)
        {
            var start = Clock.UtcNow;
            outcome = fight(nextSeed++) with { Seconds = (Clock.UtcNow - start).TotalSeconds };
            if (stage != null) remembered[stage] = (outcome, outcome.Won ? DateTimeOffset.MaxValue : keeper.Now.AddDays(days));
        }
        Spend(pastime, outcome.Seconds);
        return outcome;
    }

    /// <summary>For a battle that the server fights.</summary>
    public void Spend(Pastime pastime, double seconds)
    {
        keeper.Pass(BannerSeconds + seconds / Speed);
        diary.Today.Battles.Add(pastime);
    }

    public Outcome Waves(BattleData battle, Party party, int seed)
    {
        var trial = Trial.Fight(play, battle, party.Team, seed);
        if (trial.Won == true) return new(true, trial.Stars);

        wasBeaten = true;
        diary.Today.Defeats++;
        return new(false, Server.Battles.Lost);
    }

    /// <summary>Whether a battle of waves was lost since this was last asked.</summary>
    public bool TakeDefeat()
    {
        bool was = wasBeaten;
        wasBeaten = false;
        return was;
    }
}
