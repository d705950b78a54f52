/*
 * Plays the whole game by taps to see where repeated failures end. One test keeps the server
 * stopped until the retries are used up, the other lets a refresh fail to help; both then go home,
 * which shows that the game still works.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Calls that keep failing in the running game end at the title, never in a circle.</summary>
public class RetryJourney
{
    [Fact]
    public void The_fiftieth_failure_of_a_call_restarts_the_game_unasked()
    {
        using var play = Play.Start().UntilStoreOpens().StopServer();
        JRPC.Call("user.refresh", null, (_, _) => Assert.Fail("The call should end quietly"));
        // Each tap answers one failure and causes the next, so the last tap brings number
        // MAX_RETRY, which must lead to the title without a window.
        for (int failures = 1; failures < ErrorHandlers.MAX_RETRY; failures++)
        {
            var dialog = play.Find<GenericDialog>();
            // Closing the window must retry just as the button does.
            play.Tap(failures % 2 == 0 ? "Try again" : "CloseBtn").Until(() => !dialog.IsAlive());
        }
        play.Until(() => play.CanTap("StartBtn")).StartServer().GoHome();
    }

    [Theory]
    [InlineData(GameErrorCodes.NoEnoughEnergy, false, 3)]
    [InlineData(GameErrorCodes.NoEnoughCardBagCapacity, true, 1)]
    public void What_the_server_lacks_is_retried_after_a_refresh_a_few_times(GameErrorCodes lack, bool refreshFails, int retries)
    {
        using var play = Play.Start();
        if (refreshFails) play.Console.FailNextCall(GameErrorCodes.BadRequest, "user.refresh");
        ServerErrorManager.Test(lack);
        for (int retry = 0; retry < retries; retry++)
        {
            var dialog = play.Find<GenericDialog>();
            play.Tap("Try again").Until(() => !dialog.IsAlive());
        }
        play.UntilSees("have lost step").Wait(0.5f).Look("out-of-step").Tap("OK").GoHome();
    }
}
