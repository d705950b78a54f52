using Pembra.Rpc;
using static Pembra.Rpc.Methods.Achieve;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The sum of each deed, or its best mark; written by Achievements.</summary>
    public Dictionary<Deed, long> Deeds { get; set; } = [];

    /// <summary>The ids of the achievements that were done in a battle.</summary>
    public List<string> Feats { get; set; } = [];

    public Dictionary<string, ClaimedSteps> Achievements { get; set; } = [];
}

/// <summary>How many steps of an achievement have been paid, and when the last was.</summary>
public sealed record ClaimedSteps(int Count, long Time);

/// <summary>Counts a player's deeds, and pays for each step of an achievement that they reach.</summary>
public sealed class Achievements(GameTables tables, ServerClock clock, Rewards rewards, Levels levels) : IDeedListener
{
    /// <summary>In the table's order, but those that are finished last.</summary>
    [Method(LoadAchievement_MethodName, MayBeBatched = true)]
    public Dictionary<string, AchievementState> LoadAchievement(Account player)
    {
        player.SideData.Remove(ClientEventType.AchievementAccomplished); // the answer itself says it
        var states = tables.AchievementMap.allValue.Select(row => (row.DescId, State: StateOf(player, row)));
        return states.OrderBy(entry => entry.State.Finished).ToDictionary();
    }

    [Method(Claim_MethodName)]
    public AchievementClaim Claim(Account player, string id, bool claimAll = false)
    {
        var row = tables.AchievementMap.findById(id) ?? throw new GameError(GameErrorCodes.BadRequest, "no such achievement");
        int due = StateOf(player, row).ClaimableCount;
        if (due == 0) throw new GameError(GameErrorCodes.PleaseReturnToMainPage, "there is nothing to claim");
        int paid = Paid(player, row);
        int steps = claimAll ? due : 1;
        string prize = string.Join(';', row.Rewards.Skip(paid).Take(steps));
        Bags.RequireRoomFor(player, prize);

        player.Achievements[id] = new(paid + steps, clock.Seconds);
        var change = rewards.Grant(player, prize, ChangeReason.Achievement);
        return new() { State = StateOf(player, row), UserChange = change };
    }

    public void Hear(Account player, Deed deed, long amount)
    {
        if (Standing(player, deed) is null)
        {
            long before = player.Deeds.GetValueOrDefault(deed);
            bool isMark = $"{deed}".EndsWith("Reached", StringComparison.Ordinal);
            player.Deeds[deed] = isMark ? Math.Max(before, amount) : before + amount;
        }
        Announce(player, tables.AchievementMap.Where(row => row.Deed == deed && Paid(player, row) < row.Targets.Count));
    }

    /// <summary>Only the client sees a battle, so its word counts wherever the server doesn't know better.</summary>
    public void Witness(Account player, OpenBattle battle, bool won, List<string> seen)
    {
        foreach (var (index, row) in tables.AchievementMap.Where(row => row.TriggerType > 0).Index())
        {
            if (player.Feats.Contains(row.DescId) || !won && !row.CountsWhenLost) continue;
            if (!IsDone((AchievementClient)index, row, battle, seen.Contains(row.DescId))) continue;

            player.Feats.Add(row.DescId);
            Announce(player, [row]);
        }
    }

    static bool IsDone(AchievementClient feat, AchievementConfig row, OpenBattle battle, bool seen) => feat switch
    {
        AchievementClient.BattleOneCardWin => seen && battle.Members == 1,
        >= AchievementClient.BattleRevive2Times and <= AchievementClient.BattleRevive20Times => battle.Revives >= row.Max,
        _ => seen,
    };

    static int Paid(Account player, AchievementConfig row) => player.Achievements.GetValueOrDefault(row.DescId)?.Count ?? 0;

    // Adds to what still waits for the next answer.
    void Announce(Account player, List<AchievementConfig> rows)
    {
        if (rows.Count == 0) return;

        bool anyWaits = player.SideData.TryGetValue(ClientEventType.AchievementAccomplished, out var waiting);
        var states = anyWaits ? Json.Convert<Dictionary<string, AchievementState>>(waiting)! : [];
        foreach (var row in rows) states[row.DescId] = StateOf(player, row);
        player.Tell(ClientEventType.AchievementAccomplished, states);
    }

    AchievementState StateOf(Account player, AchievementConfig row)
    {
        long progress = Progress(player, row);
        int paid = Paid(player, row);
        int due = row.Targets.Skip(paid).Count(target => target <= progress);
        bool finished = paid >= row.Targets.Count;
        int step = finished ? row.Targets.Count - 1 : paid;
        return new()
        {
            Reward = row.Rewards[step],
            Current = (int)Math.Min(progress, row.Targets[^1]),
            Target = row.Targets[step],
            Claimable = due > 0,
            ClaimableCount = due,
            Finished = finished,
            FinishedDate = finished ? player.Achievements[row.DescId].Time : 0,
        };
    }

    long Progress(Account player, AchievementConfig row)
    {
        if (row.Deed is { } deed) return Standing(player, deed) ?? player.Deeds.GetValueOrDefault(deed);
        return player.Feats.Contains(row.DescId) ? row.Targets[^1] : 0;
    }

    // What the account shows by itself needs no counting, and is right in a game saved before the achievement was written.
    long? Standing(Account player, Deed deed) => deed switch
    {
        Deed.LevelReached => levels.Of(player),
        Deed.LoginDayReached => player.LoginDays,
        Deed.EpisodeReached => player.LastEpisode,
        Deed.StarsReached => player.EpisodeStars.Sum(episode => IsBattle(episode.Key) ? episode.Value : 0),
        Deed.SideEpisodeDone => player.SubSections.Sum(story => story.Value - tables.SubSectionToSubEpisode[story.Key].Low + 1),
        Deed.BagEnlarged => player.BagEnlargements,
        Deed.AlbumReached => player.Album.Count,
        Deed.CardLevelReached => player.Album.Values.Select(entry => entry.Level).DefaultIfEmpty().Max(),
        _ => null,
    };

    bool IsBattle(int episode) => tables.MainEpisodeMap.findById($"{episode}")?.Type == "battle";
}
