using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    public bool IsPvpOn { get; set; } = true;
    public long PvpSwitchedAt { get; set; }

    /// <summary>How many lost duels have cost them coins since their latest daily gift.</summary>
    public int CostlyDefeats { get; set; }
}

[Index(nameof(Defence))]
public sealed partial class Profile
{
    /// <summary>The strength of the defence team by the server's own count; 0 without one, or with PvP off.</summary>
    public int Defence { get; set; }
    public bool IsPvpOn { get; set; }
}

/// <summary>How a player has fared in duels, and when they may be challenged next.</summary>
[Document("duelStanding"), Index(nameof(BusyUntil)), Index(nameof(RestsUntil))]
public sealed class DuelStanding
{
    public int Attacks { get; set; }
    public int AttacksWon { get; set; }
    public int Defences { get; set; }
    public int DefencesWon { get; set; }
    /// <summary>By how many percent the rivals on offer are stronger than the attackers; it follows the last duels.</summary>
    public int Form { get; set; }
    public long BusyUntil { get; set; }
    public long RestsUntil { get; set; }
    public long RecordsSeenAt { get; set; }
    public bool HasNewRecord { get; set; }
}

/// <summary>Who may be challenged, and how hard they look.</summary>
public sealed class Standings(Store store, GameTables tables, ServerClock clock, Bags bags)
{
    public const int AttackTeam = 0, DefenceTeam = 1;

    /// <summary>What defenders may gain for fighting at home.</summary>
    public const int MostExtraLevels = 2;

    const int MostForm = 30;

    /// <summary>The attack team stands in for a defence team that was left empty.</summary>
    public static int Defenders(Account player) => player.PvpParties.GetValueOrDefault(DefenceTeam) is [_, ..] ? DefenceTeam : AttackTeam;

    public static List<Monster> Cards(Account player, Dictionary<int, List<string>> teams, int number) =>
        [.. (teams.GetValueOrDefault(number) ?? []).Select(player.Cards.GetValueOrDefault).OfType<Monster>()];

    public static RivalRankState Rank(int attack, int defence)
    {
        if (attack == 0 || defence == 0) return RivalRankState.Common;
        return (100L * defence / attack) switch
        {
            < 85 => RivalRankState.Weak,
            < 110 => RivalRankState.Common,
            < 130 => RivalRankState.Strong,
            < 170 => RivalRankState.Awful,
            _ => RivalRankState.Deadly,
        };
    }

    public DuelStanding Of(string playerId) => store.Find<DuelStanding>(playerId) ?? store.Add(playerId, new DuelStanding());

    /// <summary>Only to look at.</summary>
    public DuelStanding Peek(string playerId) => store.Peek<DuelStanding>(playerId) ?? new();

    /// <summary>Teams of equal strength can be unequal, so whoever loses is offered weaker rivals, until three duels in five are won.</summary>
    public void CountAttack(Account player, bool won)
    {
        var standing = Of(player.Id);
        standing.Attacks++;
        if (won) standing.AttacksWon++;
        standing.Form = Math.Clamp(standing.Form + (won ? 4 : -6), -MostForm, MostForm);
    }

    public int Attack(Account player) => Strength(player, AttackTeam);

    public int Defence(Account player) => player.IsPvpOn ? Strength(player, Defenders(player)) : 0;

    public ChallengeState StateOf(Profile defender)
    {
        if (!defender.IsPvpOn) return ChallengeState.OpponentInVoyage;
        if (defender.Defence == 0) return ChallengeState.OpponentTeamLimit;

        var standing = Peek(defender.Id);
        if (standing.RestsUntil > clock.Seconds) return ChallengeState.OpponentInRestLimit;
        return standing.BusyUntil > clock.Seconds ? ChallengeState.OpponentInBattleLimit : ChallengeState.Ready;
    }

    /// <summary>The ids of those who rest, or have to defend themselves just now.</summary>
    public List<string> Engaged() =>
        store.Columns<DuelStanding, string>("_id", "WHERE BusyUntil > ?1 OR RestsUntil > ?1", row => row.GetString(0), clock.Seconds);

    public PvpSummary Summary(Profile shown, Account viewer)
    {
        var standing = Peek(shown.Id);
        var summary = new PvpSummary
        {
            AtkTimes = standing.Attacks,
            AtkWinTimes = standing.AttacksWon,
            DefTimes = standing.Defences,
            DefWinTimes = standing.DefencesWon,
            ChallengeState = StateOf(shown),
            OpponentCdTime = Math.Max(standing.BusyUntil, standing.RestsUntil),
            RivalRankState = Rank(Attack(viewer), shown.Defence),
        };
        if (tables.PersonMap.findById(shown.Id) is { } person && tables.HasFinished(PVPManager.UnlockChapter, shown.LastEpisode))
            AddPast(summary, person, shown.Level);
        return summary;
    }

    int Strength(Account player, int team) => Cards(player, player.PvpParties, team).Sum(card => bags.Strength(player, card));

    // The duels that simulated players have had with each other are not fought out.
    static void AddPast(PvpSummary summary, PersonConfig person, int level)
    {
        int duels = level * person.Zeal / (person.Habit == Habit.Duellist ? 8 : 30);
        double form = 0.55 + 0.35 * person.Whim(2);
        summary.AtkTimes += duels;
        summary.AtkWinTimes += (int)(duels * form);
        summary.DefTimes += duels / 3;
        summary.DefWinTimes += (int)(duels / 3 * form * 0.7);
    }
}
