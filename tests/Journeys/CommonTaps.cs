using Pembra.Bench;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>The taps and looks that journeys of every feature need.</summary>
static class CommonTaps
{
    public static Play OpenMore(this Play play) => play.Tap("moreBtn").Wait(0.5f);

    public static Play FromMore(this Play play, string button) => play.OpenMore().Tap(button).Wait(1);

    /// <summary>Waits for a window with these words and taps one of its buttons.</summary>
    public static Play Reply(this Play play, string words, string button = "OK") => play.UntilSees(words).Tap(button).Wait(0.4f);

    public static Play Retype(this Play play, string input, string text) =>
        play.Tap(input).Press(Key.SelectAll).Press(Key.Backspace).Type(text);

    /// <summary>Above a result's lines, where no button lies.</summary>
    public static Play TapSky(this Play play) => play.TapAt(new(0, 300));

    public static Play CloseReward(this Play play) => play.TapAt(new(0, -400)).Until(() => !play.Shows<RewardClaimView>()).Wait(0.5f);

    /// <summary>From the title to where the player's record has come, and the start goes on.</summary>
    public static Play UntilLoaded(this Play play) => play.Tap("StartBtn")
        .Until(() => World.Find<UserLoadInitAction>() != null && Player.Exists && Player.Instance.PlayerEnergyData != null);

    /// <summary>The window stays minimised for so long. After half an hour the game returns to its title.</summary>
    public static Play Minimise(this Play play, double minutes)
    {
        World.SetPaused(true);
        play.SkipTime(TimeSpan.FromMinutes(minutes));
        World.SetPaused(false);
        return play.Step(3);
    }

    /// <summary>The server can't be reached when the window is minimised, but can when the game is closed from there.</summary>
    public static Play CloseMinimised(this Play play)
    {
        play.StopServer();
        World.SetPaused(true);
        Http.WaitForPending();
        play.StartServer();
        GameClient.Stop();
        return play;
    }

    /// <summary>Starts the game again on a device in this time zone. The server's is UTC+8.</summary>
    public static Play MoveTo(this Play play, int hoursFromUtc)
    {
        Platform.Zone = TimeZoneInfo.CreateCustomTimeZone("Elsewhere", TimeSpan.FromHours(hoursFromUtc), null, null);
        return play.Restart();
    }

    /// <summary>The number on a badge.</summary>
    public static int Alerts(string key) => AlertManager.Instance.NumAlertsForId(key);

    /// <summary>The server's time, in unix seconds.</summary>
    public static long Now(this Play play) => play.Server.Get<ServerClock>().Seconds;

    /// <summary>The player, acting by calls behind the client's back.</summary>
    public static OtherPlayer Me(this Play play) => play.Other(play.Account.Id);

    /// <summary>Start-up is refused what this method gives, in its batch and alone.</summary>
    public static Play RestartWithout(this Play play, string method)
    {
        Log.Written += FailWhenAlone;
        play.Console.FailNextCall(GameErrorCodes.BadRequest, method);
        play.Restart();
        Log.Written -= FailWhenAlone;
        return play;

        void FailWhenAlone(LogLevel level, string text, Exception? cause)
        {
            if (text.Contains("did not arrive together")) play.Console.FailNextCall(GameErrorCodes.BadRequest, method);
        }
    }

    public static GameErrorCodes Code(this RawResponse answer) => (GameErrorCodes)answer.errCode;

    /// <summary>Why a call is refused; 0 when it is taken.</summary>
    public static GameErrorCodes Refusal(this OtherPlayer player, string method, Dictionary<string, object?> parameters) =>
        player.Try(method, parameters).Code();

    /// <summary>How much of a currency a reward brings, as its table writes it.</summary>
    public static int Amount(this string reward, Currency currency) =>
        BattleReward.ParseList(reward).Where(part => part.Currency == currency).Sum(part => part.RewardCount);

    /// <summary>Client and server agree on the wallet, the number of cards and the items.</summary>
    public static void AssertBooksAgree(this Play play)
    {
        var held = play.Account;
        var shown = Player.Instance;
        Assert.All(held.Wallet, balance => Assert.Equal(balance.Value, shown.Wallet[balance.Key]));
        Assert.Equal(Bags.Used(held), MonsterCache.Count);
        Assert.All(held.Items, item => Assert.Equal(item.Value, ItemCache.Get(item.Key)?.Count));
    }
}
