/*
 * Brings up the story pages and the views around them. The page states tap their way from
 * dramaBtn, while the others create a dialog or a single cell and fill it with data chosen here,
 * without a battle being fought.
 */
namespace Pembra.Bench;

static class StoryStates
{
    [State("UI/Drama/StoryScreen")]
    static void Story(Play play) => play.Tap("dramaBtn").Wait(1);

    [State("UI/Drama/ChapterScreen"), State("UI/Drama/Parts/Followers")]
    static void Chapter(Play play) => play.Tap("dramaBtn").Tap("ChapterTable/Cell0").Wait(1);

    [State("UI/Drama/SubSectionScreen")]
    static void SideStory(Play play) => play.Tap("dramaBtn").Tap("SubTab").Tap("SubSectionList/Cell0").Wait(1);

    [State("UI/Drama/ChapterFinishedView")]
    static void LastChapterFinished(Play play)
    {
        // The chapter is set right after the dialog opens and before the wait, so it is in place
        // when the next frame runs.
        ChapterFinishedView.OpenDialog(canShowAppRate: false, isTower: false).FinishedChapterId = MainSectionConfig.FinalChapterId;
        play.Wait(3);
    }

    [State("UI/Drama/EpisodeRewardsView")]
    static void Rewards(Play play)
    {
        var view = SceneObjectHelper.CreateUI<EpisodeRewardsView>("UI/Drama/EpisodeRewardsView")!;
        // Episode 13 has to be in the main map. The -1 stars are also what Attempt passes for a
        // battle never fought.
        var battle = BattlePointData.Create(GameConfig.MainEpisodeMap.findById("13")!, winStars: -1);
        // The data goes in before PopupManager receives the view, so the dialog does not come up
        // empty.
        view.setData((Rewardlet)RewardletParser.Parse("coin[180,370]"), (Rewardlet)RewardletParser.Parse("xp[56]"), battle);
        PopupManager.AddDialog(view);
        play.Wait(1);
    }

    [State("UI/Drama/NightmareEpisodeItemRender")]
    static void Nightmare(Play play)
    {
        // This is a cell of a list, not a page, so it is put straight on the tips layer to be seen
        // alone.
        var cell = SceneObjectHelper.CreateUI<ItemRender>("UI/Drama/NightmareEpisodeItemRender", SceneManager.Instance.tipsLayer)!;
        cell.setData(new MainHardConfig { DescId = "13", ChaDescId = "1", Type = "battle", BattleId = "13" });
        play.Wait(1);
    }
}
