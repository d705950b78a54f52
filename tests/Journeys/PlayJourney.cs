/*
 * Tests the bench itself: a pushed message must reach its listener within one step, and a relaunch
 * must fail when an event handler is still subscribed.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>What every other journey relies on.</summary>
public class PlayJourney
{
    [Fact]
    public void Every_push_is_there_a_frame_later()
    {
        using var play = Play.Start().UntilListening();
        int heard = 0;
        ChatManager.Instance.MessageEvent += _ => heard++;
        for (int sent = 1; sent <= 300; sent++)
        {
            // The texts grow from 10 to 3000 characters, so delivery within a step must not depend
            // on length.
            play.Console.Push("99", $"\"{new string('x', sent * 10)}\"");
            play.Step();
            Assert.Equal(sent, heard);
        }
    }

    [Fact]
    public void A_listener_left_behind_fails_the_journey()
    {
        using var play = Play.Start();
        NotificationCenter.RefreshHistory += play.Find<HomeScreen>().OnRefresh;
        var failure = Assert.Throws<InvalidOperationException>(play.Relaunch);
        Assert.Contains("hears NotificationCenter.RefreshHistory", failure.Message);
    }
}
