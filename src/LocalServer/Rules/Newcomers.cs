using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>Opens accounts and packs their bags.</summary>
public sealed class Newcomers(Store store, GameTables tables, ServerClock clock, Bags bags, Rewards rewards, Energies energies, Mail mail)
{
    const int FirstPlayerId = 100_000;
    const int StarterLevel = 5;
    const string Purse = "coin[5000];gold[300]";
    const string Supplies = "item_1[2];item_2[1];item_4[2];monster_30011[2];monster_30021[2];monster_30031[2]";

    static readonly string[] Starters = ["13", "14", "15"];

    static readonly (string Gift, string Note)[] Letters =
        [("item_1[2];coin[3000]", "mail_welcome_marlo"), ("gold[50]", "mail_welcome_pippa")];

    /// <summary>Lets a host shape each new account before its player first sees it.</summary>
    public event Action<Account>? Arrived;

    public static bool IsInTutorial(Account player) => player.Tutorial.GetValueOrDefault(FTUEData.FirstSeries, FTUEData.Done) != FTUEData.Done;

    public static WalletItem FreeSummonPrice(GameTables tables) => tables.GachaMap.findById(tables.Const.FreeGachaDescId)!.PriceCurrency!;

    /// <summary>Without any monster, but with all that the tutorial's summons and its merge will take.</summary>
    public Account Welcome()
    {
        string id = $"{FirstPlayerId + store.Next("player")}";
        var player = store.Add(id, new Account
        {
            Id = id,
            LastCall = clock.Seconds,
            Tutorial = tables.Tutorial2Map.allValue.DistinctBy(step => step.SeryId).ToDictionary(step => step.SeryId, step => step.DescId),
            LastEpisode = StoryDataModel.FTUE_Last_Episode_ID, // the first section only retells the tutorial
            BagCapacity = tables.Const.FirstLevelCardbagCapacity,
            PvpEnergy = new() { Count = tables.Const.PvpMaxEnergy, LastUpdatedEpochMillis = clock.Milliseconds },
        });
        energies.Set(player, energies.Max(player));
        rewards.Grant(player, $"{Purse};{Supplies}", ChangeReason.UserInit);
        foreach (var (gift, note) in Letters) mail.Send(player, gift, ChangeReason.UserInit, note);
        player.Wallet[FreeSummonPrice(tables).Type] = FreeSummonPrice(tables).Count;
        player.Items[Summons.TicketId(tables)] = 1;
        Arrived?.Invoke(player);
        return player;
    }

    /// <summary>Ends every series where it stands. In place of its summons, the starters are a few levels ahead.</summary>
    public void SkipTutorial(Account player)
    {
        if (IsInTutorial(player))
        {
            var missing = Starters.Except(player.Cards.Values.Select(card => card.DescId)).ToList();
            var joining = missing.ConvertAll(kind => bags.AddCard(player, kind!, ChangeReason.UserInit, StarterLevel).Id!);
            player.Parties[0] = [.. player.Parties.GetValueOrDefault(0) ?? [], .. joining];
            player.AvatarCardId = player.Parties[0][0];
            player.Wallet.Remove(FreeSummonPrice(tables).Type);
            player.Items.Remove(Summons.TicketId(tables));
        }
        player.Tutorial = player.Tutorial.ToDictionary(series => series.Key, _ => FTUEData.Done);
    }
}
