using Pembra.Rpc;

namespace Pembra.Server;

/// <summary>What a player is given for coming back.</summary>
sealed class LoginGifts(GameTables tables, ServerClock clock, Rewards rewards, Mail mail, Deeds deeds)
{
    const string MonthlyLetter = "gacha10[1]";
    const long Day = TimeSpan.SecondsPerDay;

    /// <summary>
    /// The first visit of each game day brings the next gift of the round, and that of a month a letter. The very first waits for the end of
    /// the tutorial.
    /// </summary>
    [Method(Methods.User.AutoLoad_MethodName)]
    public LoginBonus AutoLoad(Account player)
    {
        string gift = "";
        long now = clock.Seconds, last = player.LastLogin > now + Day ? 0 : player.LastLogin; // a clock that ran ahead is forgotten
        bool isNewDay = now > last && !clock.IsToday(last);
        if ((isNewDay || player.LoginDays == 0) && !Newcomers.IsInTutorial(player))
        {
            var round = tables.LoginBonusMap.allValue;
            if (round.Count > 0) gift = round.ElementAt(player.LoginDays % round.Count).Reward;
            player.LoginDays++;
            if (tables.LoginBonusSpecialMap.findById($"{player.LoginDays}") is { } jubilee) gift = jubilee.Reward;
            rewards.Grant(player, gift, ChangeReason.LoginBonus);
            deeds.Tell(player, Deed.LoginDayReached, player.LoginDays);
        }
        bool isNewMonth = isNewDay && !clock.Zoned.isTheSameMonth(ServerClock.At(last));
        if (isNewMonth && player.LoginDays > 1) mail.Send(player, MonthlyLetter, ChangeReason.LoginBonus, "mail_new_month");
        player.LastLogin = Math.Max(last, now);
        return new() { Reward = gift, LoginDays = player.LoginDays };
    }
}
