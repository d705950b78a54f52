using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;
using static Pembra.Tests.GuildTaps;

namespace Pembra.Tests;

/// <summary>Finding, founding and running a guild. Its board has a journey of its own.</summary>
public class GuildJourney
{
    const string NameInput = "CreateGuildTitleInput", ManifestoInput = "CreateGuildEnounceInput";

    static int Requests => Alerts(GuildManager.numGuildRequestsAlertKey);

    static List<string> Members(Play play) =>
        [.. play.Find<GuildDetailsScreen>().GuildMembersList.getDataProvider().OfType<GuildMemberModel>().Select(member => member.Name)];

    static int DonationPrice(int madeToday, int times = 1) => GuildRules.DonationPrice(GameConfig.Tables.Const, madeToday, times);

    static string Price(int coins) => $"Price: {Numbers.Amount(coins)} coins";

    static Play Search(Play play, string words) => play.Retype("SearchInput", words).Tap("SearchBtn").UntilSees("Guilds found").Wait(0.5f);

    [Fact]
    public void A_newcomer_joins_a_lively_guild_lifts_it_a_level_and_leaves()
    {
        using var play = Start();
        play.OpenGuild().Look("guild-lobby").Tap("First Steps(Lv1)").UntilSees("Members 12/20").Wait(0.5f).Look("guild-other");
        play.Tap("Join").UntilSees("Flying Pig has joined").Wait(0.5f);
        Assert.False(play.CanTap("BackBtn") || play.CanTap("ManageBtn"));
        Assert.All(play.Board(), message => Assert.NotEmpty(message.Name));
        play.Say("Hello, all!").Until(() => play.Board()[^1] is { IsOwn: false, MessageType: GuildMessageType.Chat }, seconds: 15);
        play.Wait(0.5f).Look("guild-board");

        int coins = Player.Instance.Wallet.Coin, points = Player.Instance.Wallet.FreeSummonPoints;
        int first = DonationPrice(madeToday: 0), nextTen = DonationPrice(madeToday: 1, times: 10);
        int thanks = GameConst.GuildDonateRewardString.Amount(Currency.FreeSummonPoints);
        play.Tap("InfoTab").Tap("Donate1Btn").Reply(Price(first)).Reply("x10", "Ten more");
        play.UntilSees(Price(nextTen)).Wait(0.2f).Look("guild-donate").Reply("Lv2").UntilSees("rises to level 2").Look("guild-thanks");
        play.Back().Wait(0.5f).UntilSees("Members 13/22").Look("guild-hall").AssertBooksAgree();
        Assert.Equal((coins - first - nextTen, points + 11 * thanks), (Player.Instance.Wallet.Coin, Player.Instance.Wallet.FreeSummonPoints));
        play.Tap(play.All<MemberItemRender>().First(row => play.CanTap(row.NameTxt.Node) && !row.OwnCard.IsActive).NameTxt.Node);
        play.UntilSees("Add friend").Tap("BackBtn");
        play.Tap("ActivityTab").Wait(0.5f).Look("guild-raids").Tap("BoardTab").UntilSees("lifts the guild to level 2").Wait(0.5f);

        play.SkipTime(TimeSpan.FromDays(1)).Tap("InfoTab").Tap("Donate1Btn").Reply(Price(first), "CloseBtn");
        play.Tap("BoardTab").Wait(0.5f).Say("Bye").Tap("SelfItemGo/CardItemCell").Reply("First Steps", "Leave");
        play.Reply("Leave your guild?").Reply("for a day").UntilSees("Start a guild");
        play.Tap("Counting Sheep(Lv3)").Reply("Manifesto", "Join").Reply("waits a day");
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
    }

    [Fact]
    public void A_donation_that_is_confirmed_after_midnight_makes_the_new_day_s_no_dearer()
    {
        using var play = Start();
        play.Me().Found("Ours");
        play.OpenGuild().Tap("InfoTab").Tap("Donate1Btn").UntilSees(Price(DonationPrice(madeToday: 0))).Wait(1).Console.LoseNextAnswer();
        play.Reply(Price(DonationPrice(madeToday: 0))).UntilSees("Try again").SkipTime(TimeSpan.FromDays(1)).Tap("Try again");
        play.Reply("Ten more", "Once more").UntilSees(Price(DonationPrice(madeToday: 0)));
    }

    [Fact]
    public void A_private_guild_answers_an_application_within_a_minute()
    {
        using var play = Start();
        play.OpenGuild().Tap("SearchBtn").Retype("SearchInput", "一二三四五六七八九十百").Tap("SearchBtn").Reply("too long to fit");
        Search(play, "nobody").UntilSees("Guilds found: 0").Look("guild-search-none");
        Search(play, "kettle").Look("guild-search").Tap("Cell0").Reply("Serious raiding", "Apply").UntilSees("Request sent").Look("guild-applied");
        play.SkipTime(TimeSpan.FromMinutes(1)).Until(() => Player.Instance.GuildId != "");
        play.Tap("CaptainBtn").Tap("GuildNameBtn").UntilSees("Flying Pig has joined").OpenGuild().UntilSees("Flying Pig has joined");
        Assert.Equal(("9002", 0), (Player.Instance.GuildId, Alerts(GuildManager.unreadChatAlertKey)));
    }

    [Fact]
    public void A_guild_that_was_dissolved_since_it_was_listed_leads_back_to_the_list()
    {
        using var play = Start();
        var ann = play.NewPlayer("Ann", Wealthy);
        ann.Found("Teapots");
        Search(play.OpenGuild().Tap("SearchBtn"), "teapots");
        ann.Call(QuitGuild_MethodName);
        play.Tap("Cell0").Reply("is no more").UntilSees("Guilds found: 1");
    }

    [Fact]
    public void Founding_needs_the_coins()
    {
        using var play = Play.Start(server => server.Level(20));
        play.OpenGuild().Tap("CreateBtn").UntilSees("Not enough coins").Wait(0.4f).Look("guild-too-poor").Tap("OK").Wait(0.5f);
        Assert.False(play.Shows<CreateGuildScreen>());
    }

    [Fact]
    public void A_guild_is_founded_under_a_sound_name_and_people_apply()
    {
        using var play = Start();
        play.OpenGuild().Tap("CreateBtn").UntilSees(Numbers.Amount(GameConst.GuildCreateCostCoin)).Wait(0.4f).Look("guild-price");
        play.Tap("OK").Wait(0.5f).Look("guild-form");
        Assert.True(play.Tap("CreateBtn").Find<CreateGuildScreen>().CreateGuildTitleInput.IsFocused);
        play.Type("first steps").Press(Key.Enter).UntilSees("This name is taken");
        play.Retype(NameInput, "一二三四五六七八九十百").Tap("CreateBtn").Reply("Guild name: That's too long");
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
        play.Retype(NameInput, "Tea😀<pots>").Press(Key.Enter).Reply("sign painter").UntilSees("Teapots");
        play.Tap(NameInput).Tap(ManifestoInput).UntilSees("This name is free");
        play.Type("Short and stout. We tip over for nobody, and pour out for all who knock politely");
        play.Tap("PublicToggle").Tap("LanguageDropdown").Reply("한국어", "日本語").Wait(0.5f).Look("guild-form-filled");
        play.Tap("CreateBtn").UntilSees("All as it should be?").Wait(0.4f).Look("guild-summary").Tap("ConfirmBtn").UntilSees("has founded");
        play.AssertBooksAgree();
        Assert.StartsWith("Short and stout", play.Guild().Manifesto);
        Assert.Equal(("Teapots", false, LocaleCode.JA_JP), (play.Guild().Name, play.Guild().Pub, play.Guild().Lang));

        play.SkipTime(TimeSpan.FromMinutes(1)).Tap("InfoTab").Wait(0.5f).Until(() => Requests > 0).Look("guild-new")
            .Tap("GuildReqBtn").UntilSees("Would like to join");
    }

    [Fact]
    public void A_name_keeps_the_syllable_still_being_composed_and_outlasts_the_back_key()
    {
        using var play = Start();
        play.OpenGuild().Tap("CreateBtn").Tap("OK").Tap(NameInput).Type("가나").Back().Wait(0.5f);
        play.Tap(NameInput).Press(Key.End).Compose("다").Tap("CreateBtn").Tap("ConfirmBtn").UntilSees("has founded");
        Assert.Equal("가나다", play.Guild().Name);
    }

    [Fact]
    public void Only_a_new_name_starts_the_wait_for_the_next()
    {
        using var play = Start();
        play.Me().Found("Teapots");
        play.OpenGuild();
        play.Me().Call(ModifyGuild_MethodName, new() { ["lang"] = 4, ["isP"] = true, ["manifesto"] = "Pour politely", ["bulletin"] = "" });
        play.Tap("ManageBtn").Retype(NameInput, " ").Tap("Save");
        Assert.False(PopupManager.Instance.AnyOpenDialogs());

        play.Retype(NameInput, "Teapots").Tap("GuildNoticeInput").Type("<b>Tea at four</b>");
        play.Me().Call(ModifyGuild_MethodName, new() { ["lang"] = 4, ["isP"] = true, ["manifesto"] = "Pour slowly", ["bulletin"] = "" });
        play.Tap("Save").Reply("Save the changes?").Reply("Saved!");
        play.Tap("InfoTab").UntilSees("<b>Tea at four</b>").Tap("ManageBtn").Retype(NameInput, "Kettles").Press(Key.Enter);
        play.Tap("Save").Reply("Save the changes?").Reply("Saved!").UntilSees("Kettles");
        play.SkipTime(TimeSpan.FromHours(1)).Tap("ManageBtn").UntilSees("Next new name in 29").Wait(0.5f).Look("guild-edit");
        Assert.False(play.Tap(NameInput).Find<ModifyGuildScreen>().CreateGuildTitleInput.IsFocused);
        Assert.Equal(("Kettles", "<b>Tea at four</b>", "Pour slowly"), (play.Guild().Name, play.Guild().Bulletin, play.Guild().Manifesto));
    }

    [Fact]
    public void Requests_are_answered_one_by_one_or_all_at_once_but_a_merge_only_alone()
    {
        using var play = Start();
        string guild = play.Me().Found("Teapots", isPublic: false);
        foreach (string name in "Ann Bo Cy Di Ed Flo Gus Hal".Split(' ')) play.NewPlayer(name).Approach(guild, RequestJoinGuild_MethodName);
        var suitor = play.NewPlayer("Sue", Wealthy);
        suitor.Found("Saucers");
        suitor.Call(Donate_MethodName);
        suitor.Approach(guild, RequestGuildMerge_MethodName);

        play.OpenGuild().Until(() => Requests == 9).Look("guild-badge").Tap("GuildReqBtn").Tap("Ann").Wait(0.8f).Look("guild-requests");
        play.Tap("Cell1/AgreeBtn").Until(() => Requests == 8).Swipe("RequestList", 0, 900, seconds: 0.1f).Wait(1.5f);
        var rows = play.Find<RequestPage>().RequestList.getDataProvider().Cast<GuildRequestModel>();
        Assert.Equal(["Ann"], rows.Where(row => row.ItemRemoved).Select(row => row.Name));

        play.Tap("Gus").Tap("Cell7/IgnoreBtn").Until(() => Requests == 7);
        play.Tap("BatchViewBtn").Tap("AcceptAllBtn").Until(() => Requests == 1);
        play.Tap("Saucers").Tap("InfoBtn").Reply("Members 1/20", "BackBtn").Tap("AgreeBtn").UntilSees("Nobody is knocking");
        play.Wait(0.5f).Look("guild-requests-none").Tap("BackBtn").Tap("InfoTab").UntilSees("Members 9/20");
        Assert.Equal(["Ann", "Bo", "Cy", "Di", "Ed", "Flo", "Flying Pig", "Hal", "Sue"], Members(play).Order());
        Assert.Equal(DonationPrice(madeToday: 0), play.Guild().Member![suitor.Id].Donated);
    }

    [Fact]
    public void Those_for_whom_a_guild_has_no_place_go_on_waiting()
    {
        using var play = Start();
        string guild = play.Me().Found("Teapots", isPublic: false);
        play.OpenGuild().Tap("GuildReqBtn").UntilSees("Nobody is knocking");
        var ann = play.NewPlayer("Ann", Wealthy).Approach(guild, RequestJoinGuild_MethodName);
        play.UntilSees("Ann");
        ann.Found("Saucers");
        play.UntilSees("Nobody is knocking");
        for (int number = 1; number <= 21; number++) play.NewPlayer($"Guest {number}").Approach(guild, RequestJoinGuild_MethodName);
        play.UntilSees("Guest 1").Until(() => Requests == 21).Tap("BatchViewBtn").Tap("AcceptAllBtn").Reply("Every chair");
        play.UntilSees("Guest 20").UntilSees("Guest 21").Look("guild-full");
        Assert.Equal((20, 2, 2), (play.Guild().MemberCount, play.Guild().RequestNumber, Requests));
    }

    [Fact]
    public void The_page_follows_an_expulsion_a_promotion_and_a_hand_over()
    {
        using var play = Start();
        string guild = play.Me().Found("Teapots");
        play.NewPlayer("Ann").Approach(guild);
        play.OpenGuild().UntilListening().Tap("InfoTab").UntilSees("Members 2/20");
        play.NewPlayer("Bo", Wealthy).Approach(guild).Call(Donate_MethodName);
        play.UntilSees("Members 3/20");
        Assert.Equal(["Flying Pig", "Bo", "Ann"], Members(play));

        play.Tap("Bo").Reply("Role: Member", "Dismiss").Reply("the door").UntilSees("Members 2/20");
        play.Tap("Ann").Reply("Role: Member", "Make elder").Reply("beard").Tap("Make leader").Reply("keys and all").Tap("BackBtn").Wait(0.5f);
        Assert.Equal(["Ann", "Flying Pig"], Members(play));
        Assert.Equal((true, false), (play.CanTap("ManageBtn"), play.CanTap("GuildReqBtn"))); // the elder of a public guild
        play.Tap("BoardTab").UntilSees("Ann now leads");
        play.NewPlayer("Cy").Approach(guild, RequestJoinGuild_MethodName);
        play.Tap("InfoTab").Wait(0.5f);
        Assert.Equal(0, Requests); // and so nothing calls the elder there
    }

    [Fact]
    public void The_page_learns_of_donations_on_a_second_one_and_of_the_players_expulsion()
    {
        using var play = Start();
        var leader = play.NewPlayer("Ann", Wealthy);
        play.Me().Approach(leader.Found("Teapots"));
        play.OpenGuild().Tap("InfoTab").Tap("Ann").Reply("Role: Leader", "GuildNameBtn").Tap("InfoTab");
        play.Tap("Donate1Btn").Reply(Price(DonationPrice(madeToday: 0))).UntilSees("Ten more").Wait(0.5f).Back();
        play.Tap("BackBtn").Tap("BackBtn").Tap("Donate1Btn").Reply(Price(DonationPrice(madeToday: 1)), "CloseBtn");

        leader.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Until(() => play.CanTap("ManageBtn"));
        leader.Call(DemoteElder_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Until(() => !play.CanTap("ManageBtn")).Tap("Donate1Btn").UntilSees(Price(DonationPrice(madeToday: 1)));
        leader.Call(KickMember_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Reply("No longer a member").UntilSees("Start a guild");
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
        var bo = play.NewPlayer("Bo", Wealthy);
        play.Me().Approach(bo.Found("Saucers", isPublic: false), RequestJoinGuild_MethodName);
        bo.Call(AcceptAllRequests_MethodName);
        play.UntilSees("Flying Pig has joined").Tap("InfoTab").Wait(0.5f);
        play.Me().Call(QuitGuild_MethodName);
        play.Tap("BoardTab").Tap("InfoTab").Reply("No longer a member").UntilSees("Start a guild");
        Assert.Equal("", Player.Instance.GuildId);
    }

    [Fact]
    public void A_leader_asks_another_guild_to_merge_and_wakes_up_there()
    {
        using var play = Start();
        play.Me().Found("Teapots");
        string leader = play.Me().Call<Guild>(GetGuild_MethodName, new() { ["gId"] = "9012" }).LeaderId!;
        play.OpenGuild().OpenFriends().Tap("SearchTab").Tap("SearchInput").Type(leader).Tap("SearchBtn").Tap("Cell0");
        play.Reply("First Steps", "GuildNameBtn").Reply("Manifesto", "Ask to move in").Reply("gone for good").UntilSees("Request sent");

        play.OpenGuild().UntilSees("has founded").SkipTime(TimeSpan.FromMinutes(1)).Say("Where is everybody?").Wait(2);
        play.UntilSees("Teapots has moved in").Tap("InfoTab").UntilSees("First Steps");
        Assert.Equal("9012", Player.Instance.GuildId);
        Assert.DoesNotContain(play.Board(), message => message.Message.Contains("has founded"));
    }

    [Fact]
    public void Simulated_members_make_room_for_a_player_at_the_door_and_for_a_whole_guild()
    {
        using var play = Start();
        var ann = play.NewPlayer("Ann", Wealthy);
        string teapots = ann.Found("Teapots");
        play.Server.Loners(19).ForEach(person => person.Approach(teapots));
        Search(play.OpenGuild().Tap("SearchBtn"), "teapots").UntilSees("20/20").Tap("Cell0").Tap("Join").UntilSees("Flying Pig has joined");
        play.Tap("InfoTab").UntilSees("Members 16/20");

        var bo = play.NewPlayer("Bo", Wealthy);
        string saucers = bo.Found("Saucers");
        play.Server.Loners(15).ForEach(person => person.Approach(saucers));
        ann.Call(Abdicate_MethodName, new() { ["targetUId"] = play.Account.Id });
        play.OpenFriends().Tap("SearchTab").Tap("SearchInput").Type(bo.Id).Tap("SearchBtn").Tap("Cell0");
        play.Reply("Saucers", "GuildNameBtn").Reply("Members 16/20", "Ask to move in").Reply("gone for good").UntilSees("Request sent");
        bo.Call(AcceptGuildMerge_MethodName, new() { ["gId"] = teapots });
        play.OpenGuild().UntilSees("Teapots has moved in").Tap("InfoTab").UntilSees("Members 16/20").Look("guild-merged");
        Assert.Subset(Members(play).ToHashSet(), new HashSet<string> { "Ann", "Bo", "Flying Pig" });
    }

    [Fact]
    public void A_friend_follows_the_leader_and_makes_another_the_elder_in_place_of_a_simulated_one()
    {
        using var play = Start();
        var ann = play.NewPlayer("Ann", Wealthy);
        string guild = ann.Found("Teapots");
        var elder = play.Server.Loners(1)[0].Approach(guild);
        ann.Call(PromoteMemberToElder_MethodName, new() { ["targetId"] = elder.Id });
        play.Me().Approach(guild);
        var bo = play.NewPlayer("Bo").Approach(guild);
        play.OpenGuild().UntilListening();
        ann.Call(Methods.User.DeleteAccount_MethodName);
        play.UntilSees("Flying Pig now leads").Tap("InfoTab").Swipe("GuildMembersList", 0, 300).Wait(1).Tap("Bo");
        play.UntilSees("Role: Member").Wait(0.5f).Look("guild-elder").Tap("Make elder");
        play.UntilSees($"in place of {play.Guild().Member![elder.Id].Nickname}").Wait(0.5f).Look("guild-elder-question");
        play.Reply("beard").UntilSees("Role: Elder").Tap("BackBtn").Wait(0.5f).Look("guild-elder-list");
        Assert.Equal((play.Account.Id, bo.Id), (play.Guild().LeaderId, play.Guild().ElderId));
    }

    [Fact]
    public void A_page_about_a_guild_that_has_moved_in_elsewhere_gives_way_to_the_new_one()
    {
        using var play = Start();
        string teapots = play.Me().Found("Teapots");
        var ann = play.NewPlayer("Ann", Wealthy);
        string saucers = ann.Found("Saucers");
        play.OpenGuild().Say("Hm").Tap("SelfItemGo/CardItemCell").Tap("Leave").UntilSees("Leave your guild?");
        play.Me().Approach(saucers, RequestGuildMerge_MethodName);
        ann.Call(AcceptGuildMerge_MethodName, new() { ["gId"] = teapots });
        Assert.Equal(GameErrorCodes.DeprecatedGuildPage, play.Me().Refusal(Donate_MethodName, []));

        play.UntilSees("Teapots has moved in").Wait(0.5f).Look("guild-moved");
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
        Assert.Equal((saucers, saucers), (play.Guild().Id, Player.Instance.GuildId));
        Assert.False(play.CanTap("BackBtn"));
    }

    [Fact]
    public void A_leader_whose_guild_moves_in_elsewhere_is_not_asked_for_an_office_that_is_gone()
    {
        using var play = Start();
        string teapots = play.Me().Found("Teapots", isPublic: false);
        play.NewPlayer("Bo").Approach(teapots, RequestJoinGuild_MethodName);
        var ann = play.NewPlayer("Ann", Wealthy);
        play.OpenGuild().Tap("GuildReqBtn").UntilSees("Bo").Me().Approach(ann.Found("Saucers"), RequestGuildMerge_MethodName);
        ann.Call(AcceptGuildMerge_MethodName, new() { ["gId"] = teapots });
        play.UntilSees("Teapots has moved in").Wait(2);
        Assert.False(PopupManager.Instance.AnyOpenDialogs());
    }

    [Fact]
    public void The_last_member_is_told_that_the_guild_goes_too_and_whoever_is_dismissed_hears_of_it_anywhere()
    {
        using var play = Start();
        play.Me().Found("Teapots");
        play.OpenGuild().Say("Hm").Tap("SelfItemGo/CardItemCell").Tap("Leave").Reply("Leave your guild?").UntilSees("gone for good");
        play.Wait(0.5f).Look("guild-last").Reply("gone for good").UntilSees("Start a guild");

        var ann = play.NewPlayer("Ann", Wealthy);
        string saucers = ann.Found("Saucers", isPublic: false);
        play.SkipTime(TimeSpan.FromDays(1.1)).Me().Approach(saucers, RequestJoinGuild_MethodName);
        Game.ShowHome();
        ann.Call(AcceptAllRequests_MethodName);
        play.Until(() => Player.Instance.GuildId != "");
        ann.Call(KickMember_MethodName, new() { ["targetId"] = play.Account.Id });
        play.UntilSees("no longer a member of your guild", 20).Wait(0.5f).Look("guild-lost").Tap("OK");

        play.Relaunch().Me().Approach(saucers, RequestJoinGuild_MethodName);
        ann.Call(AcceptAllRequests_MethodName);
        ann.Call(KickMember_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Tap("StartBtn").PlayOn(() => play.Sees("no longer a member of your guild"), 60);
    }

    [Fact]
    public void No_badge_stays_of_a_guild_that_the_player_has_left()
    {
        using var play = Start();
        string guild = play.Me().Found("Teapots");
        play.Restart().UntilListening();
        Assert.Equal(0, Alerts(GuildManager.unreadChatAlertKey)); // the founding was the player's own news

        var bo = play.NewPlayer("Bo").Approach(guild);
        play.OpenGuild().Say("Hm").Tap("SelfItemGo/CardItemCell").UntilSees("Leave");
        bo.Post("Wait!");
        play.Until(() => Alerts(GuildManager.unreadChatAlertKey) == 1);
        play.Tap("Leave").Reply("Leave your guild?").Reply("for a day").UntilSees("Start a guild");
        AlertManager.RaiseGuildAlert(); // as after the next battle
        Assert.Equal(0, Alerts(GuildManager.unreadChatAlertKey));
    }

    [Fact]
    public void During_a_raid_the_third_tab_lists_the_shared_bosses()
    {
        using var play = Start();
        play.Me().Approach("9012");
        play.SkipToEvent(EventType.Raid).SkipTime(TimeSpan.FromHours(2)).OpenGuild().Tap("ActivityTab");
        play.Until(() => play.CanTap("HelpBtn")).Wait(0.5f).Look("guild-shared").Tap("RefreshBtn").Until(() => play.CanTap("HelpBtn"));
        Assert.Single(play.All<GuildSharedBossView>());
        Assert.Equal([PushNotificationType.ShareRaidBoss], play.Tap("PnToggle").Wait(0.5f).Account.MutedNotifications);

        play.Tap("HelpBtn").Until(() => play.Shows<SelectFriendAssistantScreen>() || play.Shows<NewSelectTeamScreen>()).Wait(1).Look("guild-help");
        Assert.Equal(GameState.GAME_GUILD, Game.Instance.CurrentState);
        play.Tap("BackBtn").Until(() => play.CanTap("HelpBtn"));
    }

    [Fact]
    public void The_members_screen_lists_the_least_generous_first_and_its_rows_act()
    {
        using var play = Start();
        string guild = play.Me().Found("Teapots");
        play.NewPlayer("Ann", Wealthy).Approach(guild).Call(Donate_MethodName);
        var bo = play.NewPlayer("Bo").Approach(guild);
        var page = play.OpenGuild().Find<GuildDetailsScreen>();
        page.PushScreen(GuildScreenType.GUILD_Members_SCREEN, page.GuildDetails);
        var list = play.Wait(0.5f).Look("guild-members").Find<GuildMembersScreen>().MemberList;
        List<MemberItemRender> Rows() => [.. list.UsedItems().Cast<MemberItemRender>()];
        Assert.Equal(["Flying Pig", "Bo", "Ann"], Rows().Select(row => row.Model.Name));

        Rows()[1].doAction(MemberItemRender.ButtonRole.Transfer);
        play.Reply("Hand Bo");
        Assert.Equal(["Member", "Leader", "Member"], Rows().Select(row => row.TitleTxt.text));
        Assert.Equal(bo.Id, play.Guild().LeaderId);
        Rows()[2].doAction(MemberItemRender.ButtonRole.Promote);
        play.Reply("beard").Reply("doesn't allow").UntilSees("Start a guild");
    }
}
