/*
 * Takes coins from a guild member, pays the donor's reward and adds experience to the guild, one
 * donation or ten at a time. The day's count, kept in the membership, sets the price.
 */
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;

namespace Pembra.Server;

/// <summary>Coins for the guild: each donation of a day costs more than the one before.</summary>
public sealed class GuildDonations(
    Store store, GameTables tables, ServerClock clock, Guilds guilds, GuildBoard board, Wallets wallets, Rewards rewards, Deeds deeds)
{
    [Method(Donate_MethodName)]
    public GuildDonateSummary Donate(Account player, bool isTen = false)
    {
        var guild = guilds.Own(player);
        var today = Today(player);
        var times = isTen ? 10 : 1;
        // Taken before paying, so that the answer shows the net of price and reward.
        var before = Wallets.Balances(player);
        // After three donations today, a batch of ten is priced as the fourth to the thirteenth.
        int price = GuildRules.DonationPrice(tables.Const, today.Bought, times);
        wallets.Pay(player, Currency.Coin, price, ChangeReason.GuildDonate);
        rewards.Grant(player, tables.Const.GuildDonateRewardString, ChangeReason.GuildDonate, times);

        var member = guilds.MembershipOf(player.Id);
        member.Donations = today with { Bought = today.Bought + times };
        member.Donated += price;
        // Must be read before the experience grows, or no rise in level would be seen.
        int oldLevel = guilds.Level(guild);
        guild.Xp += times * tables.Const.GuildDonateXpParam;
        int level = guilds.Level(guild);
        if (level > oldLevel) board.Announce(guild, player.Id, "guild_level_up", values: new() { ["level"] = $"{level}" });
        deeds.Tell(player, Deed.GuildDonated, times);
        return new()
        {
            MemberPoint = member.Donated,
            Exp = guild.Xp,
            OrgLevel = oldLevel,
            CurLevel = level,
            LevelUp = level > oldLevel,
            UserPropertiesChange = new() { Reason = ChangeReason.GuildDonate, WalletChange = Wallets.Differences(player, before) },
        };
    }

    /// <summary>
    /// Peeks at the membership and counts from 0 when there is none.
    /// </summary>
    public Ration Today(Account player) =>
        (store.Peek<Membership>(player.Id)?.Donations ?? new(0, default)).On(clock.DayOf(player));
}
