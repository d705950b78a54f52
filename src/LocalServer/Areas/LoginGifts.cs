using Pembra.Rpc;

namespace Pembra.Server;

public sealed partial class Account
{
    /// <summary>The days that have brought their gift, by the server's calendar.</summary>
    public GameDays GiftDays { get; set; } = [];
}

/// <summary>What a player is given for coming back.</summary>
sealed class LoginGifts(GameTables tables, ServerClock clock, Rewards rewards, Mail mail, Deeds deeds)
{
    const string MonthlyLetter = "gacha10[1]";

    /// <summary>
    /// The first visit of each game day brings the next gift of the round, and that of a month a letter. The very first waits for the end of
    /// the tutorial.
    /// </summary>
    [Method(Methods.User.AutoLoad_MethodName)]
    public LoginBonus AutoLoad(Account player)
    {
        player.LastLogin = clock.Seconds;
        var today = DateOnly.FromDateTime(clock.Zoned.localDateTime);
        bool isNewMonth = !player.GiftDays.Exists(day => (day.Year, day.Month) == (today.Year, today.Month));
        if (Newcomers.IsInTutorial(player) || !player.GiftDays.Begin(today)) return new() { Reward = "", LoginDays = player.LoginDays };

        player.CostlyDefeats = 0;
        string gift = "";
        var round = tables.LoginBonusMap.allValue;
        if (round.Count > 0) gift = round.ElementAt(player.LoginDays % round.Count).Reward;
        player.LoginDays++;
        if (tables.LoginBonusSpecialMap.findById($"{player.LoginDays}") is { } jubilee) gift = jubilee.Reward;
        rewards.Grant(player, gift, ChangeReason.LoginBonus);
        deeds.Tell(player, Deed.LoginDayReached, player.LoginDays);
        if (isNewMonth && player.LoginDays > 1) mail.Send(player, MonthlyLetter, ChangeReason.LoginBonus, "mail_new_month");
        return new() { Reward = gift, LoginDays = player.LoginDays };
    }
}
