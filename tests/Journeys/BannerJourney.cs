using Pembra.Bench;

namespace Pembra.Tests;

public sealed class BannerJourney
{
    [Fact]
    public void Banners_follow_the_story_and_the_calendar_without_a_restart()
    {
        using var play = Play.Start(server => server.Level(10));
        var before = Player.Instance.BannerIds.Order().ToList();
        Assert.Equal("21", Front(play.Look("banner-story")));
        play.Tap("GoPromoBtn").Until(() => Game.Instance.CurrentState == GameState.GAME_DRAMA);

        foreach (var (episode, banner) in new[] { (17, "21"), (18, "22") })
        {
            play.Console.Story(episode);
            Player.Instance.StoryData.MoveTo(episode);
            Assert.Equal(banner, Front(play.Tap("homeBtn").Wait(1)));
            play.Tap("GoPromoBtn").Until(() => Game.Instance.CurrentState == GameState.GAME_DRAMA).Wait(1);
        }

        play.Console.Story(38);
        Player.Instance.StoryData.MoveTo(38);
        play.SkipTime(TimeSpan.FromDays(4)).Tap("homeBtn").Wait(1);
        Assert.Equal("23", Front(play));
        Assert.Equal(["1", "5", "7", "9"], Player.Instance.BannerIds.Intersect(before).Order());

        var shown = Player.Instance.BannerIds;
        play.SkipTime(TimeSpan.FromDays(3)).Until(() => !shown.SetEquals(Player.Instance.BannerIds), seconds: 35); // also under the player's eyes
    }

    [Fact]
    public void A_level_that_the_story_brings_has_its_banner_at_the_first_look()
    {
        using var play = EventTaps.StartDuring(GuildTaps.GuildRaid, server =>
        {
            server.Story(9);
            server.Level(5);
            server.Edit(player => player.Xp--);
        });
        play.Fight("10").Settle().Tap("shopBtn").Find<RoutineEventScreen>();
        Assert.Equal(Navigation.Raid, ((BannerItemRender)play.Find<BannerView>().PromosSnap.GetFrontItemRender()).Model!.Config.ToPage);
    }

    [Fact]
    public void The_banner_of_the_summons_leads_to_them()
    {
        using var play = Play.Start();
        for (int swipes = 0; swipes < 4 && Front(play) != "33"; swipes++) play.Swipe("PromosSnap", -300, 0).Wait(1);
        play.Tap(play.Find<BannerView>().PromosSnap.Node).UntilSees("Mount Grumble");
    }

    [Fact]
    public void The_day_s_bargain_is_bought_from_its_banner_which_then_goes()
    {
        using var play = Play.Start();
        for (int swipes = 0; swipes < 4 && Front(play) != "5"; swipes++) play.Swipe("PromosSnap", -300, 0).Wait(1).Look($"banner-{swipes}");
        play.Tap(play.Find<BannerView>().PromosSnap.Node).Tap("ConfirmBtn").Tap("OkBtn").Wait(0.5f).AssertBooksAgree();
        Assert.DoesNotContain("5", Player.Instance.BannerIds);
        Assert.Equal("21", Front(play));
    }

    [Fact]
    public void Every_banner_is_built_in_in_every_language_and_any_other_is_fetched_until_it_is_a_picture()
    {
        using var served = new ServedCopy();
        using var play = Play.Start(content: served.Folder);
        foreach (string locale in new[] { "en_US", "zh_CN", "zh_TW", "ja_JP", "ko_KR" })
            Assert.All(GameConfig.BannerMap.allValue, row => Assert.True(Assets.Exists($"Textures/Banners/{row.DescId}_{locale}")));

        BannerConfig late = new() { DescId = "b12", PicVersion = 3 };
        SafeFiles.Write(BannerManager.BannerCdnPath + "b12_en_US_3.png", [1, 2, 3]);
        SafeFiles.Write(served.PathOfDownload("adhoc/Banner/b12_en_US_3.png"),
            File.ReadAllBytes(served.PathOfDownload("adhoc/Announcement/welcome.png")));
        Assert.Null(BannerManager.GetBannerImg(late));
        play.Step(3);
        Assert.NotNull(BannerManager.GetBannerImg(late));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_list_takes_the_room_of_banners_that_do_not_come(bool asked)
    {
        using var play = Play.Start();
        var screen = Template.FromText("""
            <TopBannerScreen anchor="fill">
              <Object name="BannerContainer" anchor="fill-top" size="0,180" />
              <BaseList name="ItemList" style="list" inset="0,200,0,0" ItemRenderPrefab="Workbench/Gallery/Row" CellItemSize="0,100" />
            </TopBannerScreen>
            """).Instantiate<TopBannerScreen>(SceneManager.Instance.sceneLayer);
        screen.ItemList.setDataProvider(SampleRows.Numbered(20));
        play.Wait(0.1f);
        screen.renderBanner(Navigation.Shop, asked);
        play.Step(1);
        Assert.Equal((screen.Node.WorldRect, 12), (screen.ItemList.Node.WorldRect, screen.ItemList.UsedItems().Count));

        screen.renderBanner(Navigation.Home, true);
        play.Step(1);
        Assert.Equal((true, 10), (screen.BannerContainer.ActiveSelf, screen.ItemList.UsedItems().Count));
    }

    static string Front(Play play) => ((BannerItemRender)play.Find<BannerView>().PromosSnap.GetFrontItemRender()).Model!.Config.DescId;
}
