using System.Security.Cryptography;
using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>What a start call asks for, once its mode has checked that the player may enter.</summary>
/// <param name="Stage">What is fought: an episode, a boss, an opponent.</param>
public sealed record BattleEntry(BattleType Type, string Stage)
{
    /// <summary>The team's number; none when the tutorial lends its own cast.</summary>
    public int? Team { get; init; }
    public string HelperId { get; init; } = "";

    /// <summary>The helper's monster, where the call names it.</summary>
    public string? HelperKind { get; init; }

    /// <summary>For one run; a triple battle pays it three times.</summary>
    public int Energy { get; init; }
    public bool IsTriple { get; init; }

    /// <summary>Cards can be won, so the bag must have room.</summary>
    public bool NeedsRoom { get; init; }
    public int Waves { get; init; } = 1;

    /// <summary>The time limit, before abilities lengthen it; 0 for none.</summary>
    public int Seconds { get; init; }
}

/// <summary>What a result call says. Whatever it names must be as it was at the start; leave out what the mode doesn't send.</summary>
public sealed record BattleReport(BattleType Type, bool Won)
{
    public string? Stage { get; init; }
    public string? Key { get; init; }
    public int? Team { get; init; }
    public string? HelperId { get; init; }

    /// <summary>Where a battle isn't simply won whole or lost.</summary>
    public int? WavesCleared { get; init; }

    /// <summary>The achievements that the client saw completed; not every mode tells.</summary>
    public List<string>? Feats { get; init; }
}

/// <summary>Opens and closes the battles of every mode: one at a time, paid at the start, reported once.</summary>
public sealed class Battles(
    GameTables tables, ServerClock clock, Energies energies, Bags bags, Perks perks, Deeds deeds, Achievements achievements,
    EndlessPrizes endlessPrizes)
{
    public const int Lost = -1, AllStars = 3;
    const int StarsAfterRevive = 1;

    // At the highest speed the enemies of a wave take longer than this just to walk in.
    const int ShortestWaveMilliseconds = 250;
    const double HighestSpeed = 3.2;

    // Skills, critical hits, buffs and slots together stay below so many times the common attacks.
    const int MostOverCommonAttacks = 12;

    /// <summary>The members of a team, the leader first; a team without any refuses the call.</summary>
    public static List<Monster> Team(Account player, BattleType type, int number)
    {
        var ids = (IsDuel(type) ? player.PvpParties : player.Parties).GetValueOrDefault(number) ?? [];
        List<Monster> team = [.. ids.Select(player.Cards.GetValueOrDefault).OfType<Monster>()];
        return team.Count > 0 ? team : throw OutOfOrder("the team is empty");
    }

    /// <summary>No screen lets a player ask for this, so the client is out of step.</summary>
    public static GameError OutOfOrder(string why) => new(GameErrorCodes.PleaseReturnToMainPage, why);

    public static void CheckStars(int stars)
    {
        if (stars is < Lost or > AllStars) throw new GameError(GameErrorCodes.BadRequest, "no battle gives these stars");
    }

    public static void CheckRating(OpenBattle battle, int stars)
    {
        if (battle.Revives > 0 && stars > StarsAfterRevive)
            throw new GameError(GameErrorCodes.BadRequest, "a revived team earns one star at most");
    }

    /// <summary>Checks team, helper and room, and takes the energy.</summary>
    public OpenBattle Open(Account player, BattleEntry entry)
    {
        BreakOff(player);
        var team = entry.Team is { } number ? Team(player, entry.Type, number) : [];
        var helper = Helper(player, entry);
        if (entry.NeedsRoom && Bags.IsFull(player)) throw new GameError(GameErrorCodes.NoEnoughCardBagCapacity);
        int times = CardRules.Runs(entry.IsTriple);
        if (entry.Energy > 0) energies.Spend(player, entry.Energy * times);

        var gifts = team.Count > 0 && !IsDuel(entry.Type) ? perks.Of(player, entry.Team!.Value, entry.HelperId) : [];
        return player.Battle = new()
        {
            Type = entry.Type,
            Stage = entry.Stage,
            Key = RandomNumberGenerator.GetHexString(16),
            Team = entry.Team ?? 0,
            Members = team.Count,
            HelperId = entry.HelperId,
            StartedAtMilliseconds = clock.Milliseconds,
            Day = clock.DayOf(player),
            Energy = entry.Energy * times,
            Times = times,
            Waves = entry.Waves,
            Seconds = entry.Seconds == 0 ? 0 : entry.Seconds + (int)gifts.GetValueOrDefault(DelayEffectType.TIME),
            Perks = gifts,
            DamagePerSecond = team.Sum(card => DamagePerSecond(bags.Kind(card.DescId!), bags.Level(card)))
                + (helper is null ? 0 : DamagePerSecond(helper, helper.MaxLevel)),
        };
    }

    /// <summary>Gives the battle back to be paid, and never again.</summary>
    public OpenBattle Close(Account player, BattleReport report)
    {
        var battle = Running(player, report.Type, report.Key);
        if (Differs(report.Stage, battle.Stage)) throw NotOpen(report.Type);
        if (Differs(report.HelperId, battle.HelperId) || (report.Team ?? battle.Team) != battle.Team)
            throw new GameError(GameErrorCodes.BadRequest, "another team started the battle");
        long waves = report.WavesCleared ?? (report.Won ? battle.Waves : 0);
        if (waves > 0 && Milliseconds(battle) < waves * ShortestWaveMilliseconds) throw new GameError(GameErrorCodes.BattleTimeInvalid);

        player.Battle = null;
        if (report.Won) deeds.Tell(player, Deed.BattleWon, battle.Times);
        if (battle.HelperId != "") deeds.Tell(player, Deed.HelperTaken);
        achievements.Witness(player, battle, report.Won, report.Feats ?? []);
        return battle;
    }

    /// <summary>
    /// Ends a battle whose result never came, or came too late, and answers the energy that the player gets for it. An endless run pays
    /// what it had earned. Any other gives back its price: once a day, so that closing the game is no way out of a lost battle.
    /// </summary>
    public int BreakOff(Account player)
    {
        bool hasEarned = player.Battle?.Type == BattleType.ENDLESS && player.EndlessRun is { Waves: > 0 };
        int energy = player.Battle?.Energy ?? 0;
        player.Battle = null;
        if (hasEarned) return endlessPrizes.Pay(player);
        if (energy == 0 || player.EnergyReturnedOn == clock.DayOf(player)) return 0;

        player.EnergyReturnedOn = clock.DayOf(player);
        energies.Add(player, energy);
        return energy;
    }

    /// <summary>The open battle, for a call in the middle of it; any other type or key refuses the call.</summary>
    public static OpenBattle Running(Account player, BattleType type, string? key = null)
    {
        if (player.Battle is not { } battle || battle.Type != type) throw NotOpen(type);
        if (!Differs(key, battle.Key)) return battle;

        var code = IsDuel(type) ? GameErrorCodes.InvalidDirectBattleKeyNotMatch : GameErrorCodes.PreconditionFail;
        throw new GameError(code, "the key is not this battle's");
    }

    /// <summary>The reported damage, cut to what the team could have dealt in the time it had. Cut it to the boss's health too.</summary>
    /// <param name="boost">What the mode itself multiplies damage by at most: a triple attack, an event's favourites.</param>
    public long Damage(OpenBattle battle, long reported, double boost = 1)
    {
        double seconds = Milliseconds(battle) / 1000.0 * HighestSpeed;
        if (battle.Seconds > 0) seconds = Math.Min(seconds, battle.Seconds * (battle.Revives + 1));
        return Math.Clamp(reported, 0, (long)(battle.DamagePerSecond * seconds * MostOverCommonAttacks * boost));
    }

    /// <summary>How long it has lasted. When the clock has been set back meanwhile, nobody knows, and the doubt is the player's.</summary>
    public long Milliseconds(OpenBattle battle)
    {
        long passed = clock.Milliseconds - battle.StartedAtMilliseconds;
        return passed >= 0 ? passed : (long)TimeSpan.FromHours(1).TotalMilliseconds;
    }

    /// <summary>What a team costs where its members set the price, for one run.</summary>
    public int TeamEnergy(Account player, int number) => CardRules.TeamEnergyCost(
        Team(player, BattleType.PVE, number).Sum(card => tables.Const.CardEnergyCosts[bags.Kind(card.DescId!).Rarity - 1]),
        tables.Const.EventTeamMinEnergy, tables.Const.EventTeamMaxEnergy, triple: false);

    /// <summary>The true numbers of the battle's team by card id, with which the client fights a boss.</summary>
    public Dictionary<string, BattleTeamCheck> TeamCheck(Account player, OpenBattle battle) =>
        Team(player, battle.Type, battle.Team).ToDictionary(card => card.Id!, Check);

    // It is fought by teams of its own, and refused with codes of its own.
    static bool IsDuel(BattleType type) => type == BattleType.PVP;

    static bool Differs(string? reported, string known) => reported != null && reported != known;

    static GameError NotOpen(BattleType type) =>
        new(IsDuel(type) ? GameErrorCodes.InvalidDirectBattleState : GameErrorCodes.PreconditionFail, "no such battle is open");

    MonsterConfig? Helper(Account player, BattleEntry entry)
    {
        if (entry.HelperId == "") return null;
        if (!player.OfferedHelpers.TryGetValue(entry.HelperId, out string? kind) || Differs(entry.HelperKind, kind))
            throw OutOfOrder("no such helper");
        return bags.Kind(kind);
    }

    double DamagePerSecond(MonsterConfig kind, int level)
    {
        int shown = CardRules.AtLevel(kind.BaseAtk, kind.MaxAtk, level, kind.MaxLevel);
        int hit = CardRules.Attack(shown, tables.Const.AttackRateA, tables.Const.AttackRateB, tables.Const.AttackRateC);
        return Math.Max(1, hit) * 1000.0 / Math.Max(1, kind.Speed);
    }

    BattleTeamCheck Check(Monster card)
    {
        var kind = bags.Kind(card.DescId!);
        return new()
        {
            BaseHp = kind.BaseHp,
            MaxHp = kind.MaxHp,
            BaseAtk = kind.BaseAtk,
            MaxAtk = kind.MaxAtk,
            Chit = kind.Chit,
            Speed = kind.Speed,
            Level = bags.Level(card),
            ExceedTimes = card.ExceedTime,
        };
    }
}
