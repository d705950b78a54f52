namespace Pembra.Tests;

public sealed class SightTests
{
    /// <summary>No tap leads to these.</summary>
    static readonly Type[] Doorless =
    [
        typeof(AddNewFriendsScreen), typeof(GuildMembersScreen), typeof(MonsterMenuScreen), typeof(GameFAQScreen),
        typeof(GameServiceAgresmentScreen), typeof(GachaResultScreenTemp), typeof(GachaTestScreen), typeof(GachaResultTestScreen),
        typeof(GachaDetailTestScreen),
    ];

    [Fact]
    public void Every_screen_is_one_that_some_monkey_must_see()
    {
        MonkeyJourney[] journeys = [new MonkeyStoryJourney(), new MonkeyCollectionJourney(), new MonkeyCompanyJourney(), new MonkeyEventJourney()];
        var screens = typeof(UIScreen).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(UIScreen))).ToList();
        var shown = screens.Where(screen => !screens.Exists(other => other.IsSubclassOf(screen)));
        Assert.Empty(shown.Except(journeys.SelectMany(journey => journey.Sights)).Except(Doorless));
    }
}
