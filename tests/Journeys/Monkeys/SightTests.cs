/*
 * Keeps the monkeys' lists of sights complete without starting a game. It gathers the screen and
 * dialog types by reflection and fails if one is neither expected by a journey nor listed as out
 * of reach, so a new window forces a decision about who should find it.
 */
namespace Pembra.Tests;

public sealed class SightTests
{
    /// <summary>No tap leads to these.</summary>
    static readonly Type[] Doorless =
    [
        typeof(AddNewFriendsScreen), typeof(GuildMembersScreen), typeof(MonsterMenuScreen), typeof(GameFAQScreen),
        typeof(GameServiceAgresmentScreen), typeof(GachaResultScreenTemp), typeof(GachaTestScreen), typeof(GachaResultTestScreen),
        typeof(GachaDetailTestScreen),
        typeof(FirstTimeRewardView), typeof(GenericRewardDialog), typeof(EpisodeRewardsView), typeof(GameServiceAgreementView),
        typeof(GachaView), typeof(ChatReplyView), typeof(SystemInfoView), typeof(BattleTestEditorView), typeof(BattleTestEditorSimpleView),
        typeof(BattleEditorResultView), typeof(BattleEditorWaveResultView),
    ];

    [Fact]
    public void Every_screen_and_window_is_one_that_some_monkey_must_see()
    {
        // Named by hand: the sights of a new journey class count only once it stands here.
        MonkeyJourney[] journeys = [new MonkeyStoryJourney(), new MonkeyCollectionJourney(), new MonkeyCompanyJourney(), new MonkeyEventJourney()];
        var views = typeof(UIScreen).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(UIScreen)) || type.IsSubclassOf(typeof(BaseDialog))).ToList();
        // A type that others derive from is taken for a mere base and left out, just like an
        // abstract one.
        var shown = views.Where(view => !view.IsAbstract && !views.Exists(other => other.IsSubclassOf(view)));
        var unseen = shown.Except(journeys.SelectMany(journey => journey.Sights)).Except(Doorless).Select(view => view.Name).ToList();
        Assert.True(unseen.Count == 0, $"Add {string.Join(", ", unseen)} to the sights of a class in MonkeyJourney.cs, or here if no tap leads there");
    }
}
