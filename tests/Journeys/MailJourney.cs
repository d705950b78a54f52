/*
 * Reads and claims mail and news through their screens, and compares the badges and lists on view
 * with the account on the server. New mail comes from the server console, in the callback of
 * Play.Start or while the game runs. A newcomer starts with two mails and one unread piece of
 * news, and the counts in the tests build on that. The last test refuses single calls during
 * start-up and checks that opening the screen fetches what is missing.
 */
using Pembra.Bench;
using Pembra.Rpc;
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>Mail and news, and what becomes of mail and achievements when start-up doesn't get them.</summary>
public sealed class MailJourney
{
    /// <summary>
    /// Both badges are read anew at each use, so they can be compared before and after a step.
    /// </summary>
    static int MailBadge => Alerts("mailNumIndicator");
    static int NewsBadge => Alerts("announceNumIndicator");

    [Fact]
    public void A_newcomer_claims_one_mail_and_then_the_rest_in_one_go()
    {
        using var play = Play.Start();
        // Wallet.Gold is what the player sees as gems; the first mail brings 50.
        int gems = Player.Instance.Wallet.Gold;
        Assert.Equal(2, MailBadge);

        play.FromMore("MailBoxBtn").Look("mail").Tap("Cell0").Wait(1.5f).Look("mail-claimed").CloseReward().UntilSees("1/200");
        Assert.Equal((1, gems + 50, false), (MailBadge, Player.Instance.Wallet.Gold, play.Sees("Love, Pippa")));

        play.Tap("BatchBtn").Wait(0.5f).Look("mail-batch").Tap("CollectAllBtn").UntilSees("No mail").Wait(0.5f).Look("mail-empty");
        Assert.Equal((0, 0), (MailBadge, play.Account.Mail.Count));
        play.AssertBooksAgree();

        // Mail reaches an open screen by a push, so the game must be listening before it is sent.
        play.UntilListening().Console.Mail("coin[5]");
        play.UntilSees("1/200", seconds: 1);
    }

    [Fact]
    public void Mail_that_comes_later_is_counted_at_once_and_its_cards_wait_for_room()
    {
        // Sets the bag's capacity to what is in it, which leaves room for no card at all.
        using var play = Play.Start(server => server.Edit(player => player.BagCapacity = Bags.Used(player)));
        play.Console.Mail("monster_30043[2]", ChangeReason.DramaChapterStarReward, "1;50");
        play.Console.Mail("gold[1];coin[123456];item_1[3];item_101[2];monster_40[1]", ChangeReason.WorldBossGuildRankingReward);
        play.FromMore("AnnouncementBtn");
        Assert.Equal(4, MailBadge);

        play.FromMore("MailBoxBtn").UntilSees("Chapter 1: 50%").Look("mail-mixed");
        play.Tap("BatchBtn").Tap("CollectMonstersBtn").UntilSees("no room").Wait(0.5f).Look("mail-no-room").Tap("Button1").Wait(0.5f);
        // A refused batch takes nothing: the newcomer's 2 mails and the 2 sent here are still
        // there, and the player stays on the screen.
        Assert.Equal((4, 4, true), (MailBadge, play.Account.Mail.Count, play.Shows<MailBoxScreen>()));

        play.Console.Edit(player => player.BagCapacity += 10);
        play.Tap("Cell0").Wait(1.5f).Look("mail-monster").CloseReward();
        // With room for ten more, one mail is claimed alone and the batch takes the other with
        // cards, so 4 goes to 3 and then to 2. The newcomer's own mails are left.
        play.Tap("BatchBtn").Tap("CollectMonstersBtn").UntilSees("2/200").AssertBooksAgree();
    }

    [Fact]
    public void Stars_won_before_there_were_prizes_bring_them_once_and_Somnivore_with_them()
    {
        using var play = Play.Start(server => server.Story(39)).Restart();
        // The newcomer's 2 mails and 12 prizes for stars won earlier.
        Assert.Equal(2 + 12, play.Account.Mail.Count);
        play.FromMore("MailBoxBtn").UntilSees("Chapter 3: 100%").Look("mail-stars").Tap("Cell0").Wait(1.5f).CloseReward().AssertBooksAgree();
        Assert.Contains("16", play.Account.Album.Keys);
    }

    /// <summary>
    /// 199 sent mails and the newcomer's 2 make 201, so the list may exceed the 200 it names. The
    /// list is scrolled while the reward is open, which puts other mails into the cells; the claim
    /// must still end with the mail it began with, the newest, coin[199].
    /// </summary>
    [Fact]
    public void A_claim_ends_with_its_own_mail_however_the_list_has_moved()
    {
        using var play = Play.Start(server =>
        {
            for (int coins = 1; coins <= 199; coins++) server.Mail($"coin[{coins}]");
        });
        play.FromMore("MailBoxBtn").UntilSees("201/200").Look("mail-full").Tap("Cell0").Find<RewardClaimView>();
        var list = play.Find<RewardRowList>().ItemList;
        list.ScrollToEnd(new(0, 3000));
        play.Wait(1.5f).CloseReward().UntilSees("200/200");

        var folded = Assert.Single(list.getDataProvider().Cast<MailBoxItemModel>(), mail => mail.ItemRemoved);
        Assert.Equal("coin[199]", folded.RewardMessage.Reward);
        // Cells are reused for other rows, so none on view may belong to the claimed mail or still
        // be faded from its removal.
        Assert.DoesNotContain(play.All<MailBoxItemRender>(), cell => cell.Row == folded || cell.Group.Alpha < 1);
    }

    [Fact]
    public void The_welcome_has_a_picture_a_link_and_a_present_that_is_given_once()
    {
        using var play = Play.Start();
        List<Uri> opened = [];
        // Records the link instead of opening it, so the test can check that one tap opened one
        // link.
        Platform.OpenLink = opened.Add;
        Assert.Equal(1, NewsBadge);

        play.FromMore("AnnouncementBtn").Look("news").Tap("Cell0").Wait(1).Look("news-welcome");
        Assert.True(play.Find<AnnouncementImageItem>().Picture.Node.IsActive);
        play.Tap("LinkBtn").Tap("ClaimBtn").UntilSees("All yours").Wait(0.5f).Look("news-present").Tap("OkBtn").UntilSees("Claimed");
        Assert.Equal((0, "https"), (NewsBadge, Assert.Single(opened).Scheme));
        play.AssertBooksAgree();

        play.Wait(0.5f).Back().Tap("Cell1").Wait(1).UntilSees("Battles end: 3/1").Look("news-event");
        play.Back().Tap("Cell2").Wait(1).Look("news-rules").Restart().FromMore("AnnouncementBtn");
        // After the restart the state comes from the server again, and the present must still
        // count as claimed.
        Assert.Equal((0, false), (NewsBadge, play.All<AnnouncementItemRender>().Exists(cell => cell.ClaimableImg.Node.IsActive)));
    }

    [Fact]
    public void A_picture_that_is_no_picture_leaves_its_place_empty_until_the_next_visit()
    {
        using var served = new ServedCopy();
        string file = served.PathOfDownload("adhoc/Announcement/welcome.png");
        byte[] picture = File.ReadAllBytes(file);
        // The download itself succeeds but holds no picture, so the place stays empty and the
        // loading circle must stop.
        File.WriteAllText(file, "<html>");
        using var play = Play.Start(content: served.Folder).FromMore("AnnouncementBtn").Tap("Cell0").Wait(1);
        Assert.False(play.Find<AnnouncementImageItem>().Picture.Node.IsActive || play.Shows<CircleLoadingUI>());

        File.WriteAllBytes(file, picture);
        // The bad file must not be kept for later: the next visit has to fetch it again.
        Assert.True(play.Back().Tap("Cell0").Wait(1).Find<AnnouncementImageItem>().Picture.Node.IsActive);
    }

    /// <summary>
    /// Refuses mail first and then achievements; the one that is not refused must arrive as usual
    /// in both cases.
    /// </summary>
    [Fact]
    public void What_start_up_is_refused_keeps_nothing_else_back_and_is_fetched_when_it_is_opened()
    {
        using var play = Play.Start().RestartWithout(Methods.Inbox.GetMessages_MethodName);
        Assert.Equal((0, true), (MailBadge, AchievementManager.Instance.AchievementStateInited));
        play.FromMore("MailBoxBtn").UntilSees("2/200").RestartWithout(Methods.Achieve.LoadAchievement_MethodName);
        Assert.Equal((2, false), (MailBadge, AchievementManager.Instance.AchievementStateInited));
        // An achievement can be looked up even when the player's progress has not been loaded.
        Assert.NotNull(AchievementManager.GetAchievement(AchievementClient.BattleKillFullHPEnemy));
        play.FromMore("AchievementBtn").UntilSees("Page-Turner");
    }
}
