namespace Pembra.Server;

/// <summary>A battle that was paid for and has not been reported yet.</summary>
public sealed class OpenBattle
{
    public BattleType Type { get; set; }
    public string Stage { get; set; } = "";

    /// <summary>Handed out at the start and good for one result.</summary>
    public string Key { get; set; } = "";

    public int Team { get; set; }
    public int Members { get; set; }
    public string HelperId { get; set; } = "";
    public long StartedAtMilliseconds { get; set; }

    /// <summary>The date on the player's calendar at the start, whatever time zone they claim later.</summary>
    public DateOnly Day { get; set; }

    /// <summary>All the energy that was paid for it.</summary>
    public int Energy { get; set; }

    /// <summary>How often it counts: 3 when it was paid three times.</summary>
    public int Times { get; set; } = 1;

    public int Waves { get; set; }

    /// <summary>The time limit; 0 for none.</summary>
    public int Seconds { get; set; }

    /// <summary>What the common attacks of team and helper come to.</summary>
    public double DamagePerSecond { get; set; }

    /// <summary>What a duel is worth, by the two teams as they met.</summary>
    public DuelPrize Prize { get; set; } = new(0, 0);

    public string BonusId { get; set; } = "";
    public int Revives { get; set; }
    public Booty Booty { get; set; } = new();

    /// <summary>The reward abilities of team and helper as they stood at the start.</summary>
    public Dictionary<DelayEffectType, float> Perks { get; set; } = [];

    /// <summary>The time limit, as every start call is answered with it.</summary>
    public Rpc.BattleControl Control() => new() { BattleDurationInSecond = Seconds };
}

public sealed partial class Account
{
    /// <summary>One at a time: a new start ends a battle that was left open.</summary>
    public OpenBattle? Battle { get; set; }

    /// <summary>The game day on which a battle without a result last gave its energy back.</summary>
    public DateOnly EnergyReturnedOn { get; set; }

    /// <summary>The monster kind of each helper in the list that the player saw last, by the helper's player id.</summary>
    public Dictionary<string, string> OfferedHelpers { get; set; } = [];

    /// <summary>The open abilities of each monster in that list which uses them: a stranger's doesn't.</summary>
    public Dictionary<string, List<string>> HelperAbilities { get; set; } = [];
}
