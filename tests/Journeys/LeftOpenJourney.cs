using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>Days pass while the game stands open, or sleeps with its laptop.</summary>
public sealed class LeftOpenJourney
{
    [Fact]
    public void After_weeks_of_sleep_the_player_is_still_logged_in()
    {
        using var play = Play.Start().SkipTime(TimeSpan.FromDays(30)).FromMore("AchievementBtn").Wait(10);
        Assert.True(play.Shows<AchievementScreen>());
        Assert.False(play.Sees("Try again"));
    }
}
