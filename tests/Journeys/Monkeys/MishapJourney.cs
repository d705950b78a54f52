/*
 * Replays small disasters step by step: each test starts its own game and server, causes one
 * awkward event through the server console, and then compares the client's books with the server's
 * or checks a single value. The order within a chain matters, because the mishap must strike in
 * the very state that the taps and waits before it produced.
 */
using Pembra.Bench;
using Pembra.Rpc;

namespace Pembra.Tests;

/// <summary>What the monkeys once broke, each by the shortest way.</summary>
public sealed class MishapJourney
{
    static Play Duellist() => Play.Start(server =>
    {
        server.Duellist();
        server.Coins(100_000);
    });

    [Fact]
    public void Coins_lost_in_a_duel_are_missed_though_the_push_never_came()
    {
        using var play = Duellist();
        // The attack must fall while nothing listens; with the channel open, a push could bring
        // the loss and the test would prove nothing.
        Assert.False(Play.IsListening);
        play.Console.BeAttacked();
        play.OpenGuild().Wait(1).AssertBooksAgree();
    }

    [Fact]
    public void Coins_lost_while_the_game_starts_are_missed()
    {
        using var play = Duellist().Relaunch().UntilLoaded();
        play.Console.BeAttacked();
        play.Until(play.Shows<HomeScreen>).Wait(1).AssertBooksAgree();
    }

    [Fact]
    public void A_reward_that_is_on_show_during_an_attack_counts_once()
    {
        using var play = Duellist().UntilListening();
        play.FromMore("MailBoxBtn").Tap("Coins").Until(play.Shows<RewardClaimView>).Console.BeAttacked();
        play.Wait(2).AssertBooksAgree();
        play.CloseReward().AssertBooksAgree();
    }

    [Fact]
    public void A_closed_tower_takes_its_points_from_a_running_game()
    {
        using var play = Play.Start().SkipToEvent(EventType.Tower);
        play.Console.Tower(1);
        play.Console.Give("eventSummonPt[300]");
        // Stops 60 seconds before the event is over, restarts, then skips 120, so the end passes
        // under a running game.
        play.SkipTo(play.CurrentEvent().Over - 60).Restart().SkipTime(TimeSpan.FromMinutes(2)).OpenGuild().Wait(1);
        Assert.Equal((0, 0), (play.Account.Wallet[Currency.EventSummonPoints], Player.Instance.Wallet.EventSummonPoints));
    }

    [Fact]
    public void A_refused_search_for_the_next_rival_leaves_the_duel_s_prize_alone()
    {
        using var play = Duellist().UntilStoreOpens();
        play.Tap("CaptainBtn").Tap("Find a rival").Tap("Button2").Tap("PvPBtn").Tap("StartChallengeBtn");
        // Only the next call of this method fails, so the first search below is refused and the
        // second goes through.
        play.PlayOn(play.Shows<PvPBattleEndView>).Console.FailNextCall(GameErrorCodes.PleaseReturnToMainPage, Methods.Pvp.MakeMatch_MethodName);
        play.Tap("SearchBtn").Tap("Button2").Reply("your progress in the game");
        play.Tap("SearchBtn").Tap("Button2").UntilSees("Challenge").AssertBooksAgree();
    }

    [Fact]
    public void A_load_that_is_repeated_much_later_does_not_set_the_clock_back()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromHours(1)).Relaunch();
        play.Tap("StartBtn").Until(() => World.Find<UserLoadInitAction>() != null && JRPC.GetToken() != null);
        play.Console.LoseNextAnswer();
        // The clock jumps before the repeat is tapped. A client that still reckoned from the first
        // attempt would be 600 seconds out, and the wait for an offset of 0 would fail.
        play.Until(() => play.CanTap("Button1"), 30).SkipTime(TimeSpan.FromMinutes(10)).Tap("Button1").Find<HomeScreen>();
        play.Until(() => Player.Instance.timeZoneInfo.ServerOffsetInSecond == 0, seconds: 2);
    }
}
