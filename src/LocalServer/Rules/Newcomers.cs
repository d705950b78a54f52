using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Opens accounts and packs their bags.</summary>
public sealed class Newcomers(Store store, GameTables tables, ServerClock clock, Bags bags, Rewards rewards, Energies energies, Mail mail)
{
    const int FirstPlayerId = 100_000;
    const int StarterLevel = 5;
    const string Purse = "coin[5000];gold[300]";
    const string Supplies = "item_1[2];item_2[1];monster_30011[2];monster_30021[2];monster_30031[2]";

    static readonly string[] Starters = ["13", "14", "15"];

    static readonly (string Gift, string Note)[] Letters =
    [
        ("item_4[2]", "mail_welcome_burdock"), ("item_1[2];coin[3000]", "mail_welcome_marlo"), ("gold[50]", "mail_welcome_pippa"),
    ];

    /// <summary>Lets a host shape each new account before its player first sees it.</summary>
    public event Action<Account>? Arrived;

    public Account Welcome()
    {
        string id = $"{FirstPlayerId + store.Next("player")}";
        var player = store.Add(id, new Account
        {
            Id = id,
            BagCapacity = tables.Const.FirstLevelCardbagCapacity,
            PvpEnergy = new() { Count = tables.Const.PvpMaxEnergy, LastUpdatedEpochMillis = clock.Milliseconds },
        });
        energies.Set(player, energies.Max(player));
        rewards.Grant(player, $"{Purse};{Supplies}", ChangeReason.UserInit);
        foreach (var (gift, note) in Letters) mail.Send(player, gift, ChangeReason.UserInit, note);
        SkipTutorial(player);
        Arrived?.Invoke(player);
        return player;
    }

    // Stand-in until the tutorial is built: the player starts with the team that it would have left them.
    void SkipTutorial(Account player)
    {
        player.Parties[0] = [.. Starters.Select(kind => bags.AddCard(player, kind, Rpc.ChangeReason.UserInit, StarterLevel).Id!)];
        player.AvatarCardId = player.Parties[0][0];
        player.Tutorial = new() { ["1"] = "-1", ["2"] = "-1", ["3"] = "-1" };
        player.LastEpisode = 8; // the first section belongs to the tutorial
    }
}
