using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Friend;

namespace Pembra.Tests;

public class FriendJourney
{
    static int Places => GameConfig.UserExpLevelMap.findById("1")!.MaxFriends;
    static int Unread => Alerts(AlertManager.FriendMessageAlertKey);
    static int Requests => Alerts(AlertManager.FriendRequestAlertKey);

    [Fact]
    public void A_stranger_is_found_befriended_written_to_taken_along_and_removed()
    {
        using var play = Play.Start(console => console.Story(9)).UntilListening();
        play.OpenFriends().Look("friends-empty").Tap("SearchTab").Tap("RefreshBtn").Wait(0.6f).Look("friends-suggested");
        play.Tap("SearchInput").Type("arigol").Press(Key.Enter).UntilSees("Keepers found: 1").Tap("Marigold");
        play.UntilSees("ID 1001").Wait(0.5f).Look("details-stranger").Tap("Add friend").UntilSees("Request sent").Tap("BackBtn");

        play.SkipTime(TimeSpan.FromMinutes(2)).Until(() => Unread == 1).Tap("FriendsTab").UntilSees($"1/{Places}");
        play.Tap("MessagesTab").Tap("FriendMessageList/MessageTxt").Until(() => Unread == 0);
        play.Say("Hello Marigold!").Wait(1).SkipTime(TimeSpan.FromMinutes(1)).Until(() => play.Chat().Count == 3);
        Assert.Equal([false, true, false], play.Chat().Select(line => line.SelfMessage));

        play.OpenEpisodes("10").TapEpisode("10").Tap("GoBattleBtn").UntilSees("Marigold").Wait(0.5f).Look("friend-as-helper");
        Assert.Equal(HelperType.Friend, play.All<FriendAssistantItemRender>()[0].Model.HelperType);

        play.OpenFriends().Tap("Marigold").Tap("Remove friend").Tap("Button2").Tap("BackBtn").UntilSees($"0/{Places}");
        Assert.False(play.Other("1001").Write(play.Account.Id, "Come back!").Success);
    }

    [Fact]
    public void Requests_fold_away_one_by_one_or_are_taken_all_at_once()
    {
        using var play = Play.Start();
        string me = play.Account.Id;
        play.NewPlayer("WWWWWWWWWWWWWWWWWWWW").Ask(me);
        foreach (int id in Enumerable.Range(1002, 7)) play.Other($"{id}").Ask(me);
        play.Restart().Until(() => Requests == 8).OpenFriends();

        // The list is scrolled while the answered row fades, so its cell goes to another row.
        var list = play.Tap("Old Tom Fern").Wait(0.8f).Look("friends-requests").Find<RequestPage>().RequestList;
        play.Tap("Cell1/AgreeBtn").Step(2);
        list.ScrollToEnd(new(0, 800));
        play.Wait(1.5f);
        var rows = list.getDataProvider().Cast<FriendRequestItemModel>();
        Assert.Equal(["1002"], rows.Where(row => row.ItemRemoved).Select(row => row.FriendReq.FriendSummary.PlayerId));
        list.ScrollToEnd(default);

        play.Tap("Bramble").Tap("Cell2/IgnoreBtn").Wait(2).Until(() => Requests == 6);
        play.Tap("BatchViewBtn").Wait(0.4f).Look("friends-batch").Tap("AcceptAllBtn").Until(() => Requests == 0);
        play.Tap("FriendsTab").UntilSees($"7/{Places}").Wait(0.6f).Look("friends-list");
        play.SkipTime(TimeSpan.FromMinutes(1)).Tap("MessagesTab").Wait(0.6f).Look("friends-chats");
        Assert.Equal(6, Unread);
    }

    [Fact]
    public void Whoever_finds_no_room_among_the_friends_goes_on_waiting()
    {
        using var play = Play.Start();
        string me = play.Account.Id;
        for (int number = 1; number < Places; number++) play.NewPlayer($"Friend {number}").Befriend(play.Other(me));
        play.NewPlayer("Ann").Ask(me);
        play.NewPlayer("Ben").Ask(me);
        play.Restart().OpenFriends().Tap("BatchViewBtn").Tap("AcceptAllBtn").Reply($"{Places}/{Places}").UntilSees("Ben");
        Assert.Equal(1, Requests);
    }

    [Fact]
    public void Lines_that_cross_all_arrive_in_order_and_stay_plain_text()
    {
        using var play = WithFriend(out var ann);
        string me = play.Account.Id;
        string[] scripts = ["<color=#ff0000>red</color><br/>{#dialog#btn_ok}", "你好，朋友 · 歡迎光臨", "こんにちは！ 안녕하세요!", new('W', 200)];
        play.OpenChat().Tap("ChatMessageInput").Type("Mine");
        ann.Write(me, scripts[3]);
        play.Step().Press(Key.Enter);
        foreach (string text in scripts[..3]) ann.Write(me, text);

        play.Wait(1.1f).Until(() => play.CanTap("PublishBtn"), seconds: 0).Until(() => play.Chat().Count == 6).Wait(0.5f).Look("chat");
        Assert.Equal([scripts[3], "Mine", .. scripts[..3]], play.Chat().Skip(1).Select(line => line.Message));
        Assert.All(play.All<ChatSide>(), side => Assert.False(side.MessageTxt.Rich));
        Assert.Equal(0, Unread);
        Assert.Equal(0, play.Tap("homeBtn").Wait(0.3f).Restart().Find<Player>().FriendMessageCount);
    }

    [Fact]
    public void A_refused_message_keeps_its_resend_button_wherever_its_cell_goes()
    {
        using var play = WithFriend(out var ann);
        play.OpenChat().Console.FailNextCall(GameErrorCodes.PreconditionFail, SendMessageTo_MethodName);
        var lost = play.Say("Are you there?").Wait(1).Look("chat-failed").Chat()[^1];
        Assert.Equal((SendState.Failed, 0), (lost.State, lost.Id));

        for (int i = 0; i < 9; i++) ann.Write(play.Account.Id, $"Line {i}");
        play.Until(() => play.Chat().Count == 11).Wait(0.5f);
        Assert.False(play.CanTap("ResendBtn"));
        play.Swipe("ChatList", 0, -500, seconds: 1).Tap("ResendBtn").Until(() => lost.State == SendState.Sent);
        var thread = ann.Call<PrivateMessageThread>(GetPrivateMessageOfPlayer_MethodName, new() { ["fid"] = play.Account.Id });
        Assert.Equal((lost.Id, "Are you there?"), (thread.Messages![0].Id, thread.Messages[0].Text));
    }

    [Fact]
    public void A_message_whose_answer_was_lost_shows_only_once()
    {
        using var play = WithFriend(out _);
        play.OpenChat().Console.LoseNextAnswer();
        play.Say("Are you there?").Until(() => play.Chat()[^1].State == SendState.Failed, seconds: 30);
        Reopen().UntilSees("Are you there?");
        Assert.Single(play.Chat(), line => line.Message == "Are you there?");

        play.Console.FailNextCall(GameErrorCodes.PreconditionFail, SendMessageTo_MethodName);
        play.Say("Are you there?").Until(() => play.Chat()[^1].State == SendState.Failed, seconds: 30);
        Reopen().Until(() => play.CanTap("ResendBtn"));
        Assert.Equal(2, play.Chat().Count(line => line.Message == "Are you there?"));

        Play Reopen() => play.Tap("ChatList/CardItemCell").PlayOn(play.Shows<FriendDetailScreen>).Tap("BackBtn");
    }

    [Fact]
    public void The_chat_catches_up_after_the_details_and_after_a_restart_of_the_server()
    {
        using var play = WithFriend(out var ann);
        string me = play.Account.Id;
        play.OpenChat().Tap("ChatList/CardItemCell").UntilSees("Remove friend");
        ann.Write(me, "While you looked");
        play.Until(() => Unread == 1).Tap("BackBtn").UntilSees("While you looked").Until(() => Unread == 0);

        play.KeepPushPort().StopServer().Wait(5).StartServer();
        ann.Write(me, "While the line was down");
        play.UntilListening().UntilSees("While the line was down");
        ann.Write(me, "And after");
        play.UntilSees("And after", seconds: 1);

        play.StopServer().StartServer().Wait(1).UntilListening();
        ann.Write(me, "And after a wink");
        play.UntilSees("And after a wink", seconds: 1);
    }

    [Fact]
    public void A_friend_who_said_yes_meanwhile_is_among_the_chats()
    {
        using var play = Play.Start().OpenFriends();
        play.Other(play.Account.Id).Befriend(play.NewPlayer("Ann")); // she answers last, before the line is up
        play.Tap("MessagesTab").UntilSees("You and Ann");

        play.UntilListening().Wait(1).Other(play.Account.Id).Befriend(play.NewPlayer("Ben"));
        play.UntilSees("You and Ben", seconds: 1).Tap("FriendsTab").UntilSees($"2/{Places}");
        play.Other(play.Account.Id).Befriend(play.NewPlayer("Cleo"));
        play.UntilSees($"3/{Places}", seconds: 1).Tap("homeBtn").Wait(1).Other(play.Account.Id).Befriend(play.NewPlayer("Dora"));
        play.Wait(1);
        Assert.Equal(0, Unread);
    }

    [Fact]
    public void Whoever_is_still_playing_has_just_been_seen()
    {
        using var play = WithFriend(out var ann);
        play.SkipTime(TimeSpan.FromHours(3)).OpenChat();
        var shown = ann.Call<FriendDetail>(GetFriendDetail_MethodName, new() { ["id"] = play.Account.Id });
        Assert.InRange(play.Now() - shown.LastLoginTime, 0, 60);
    }

    [Fact]
    public void Messages_are_read_once_they_are_shown_and_no_sooner()
    {
        using var play = WithFriend(out var ann);
        string me = play.Account.Id;
        ann.Write(me, "One");
        play.OpenChat().UntilSees("One").Restart().UntilListening(); // the window was closed on the chat
        Assert.Equal(0, Unread);
        play.OpenChat();
        ann.Write(me, "Two");
        play.UntilSees("Two").Restart().UntilListening();
        Assert.Equal(0, Unread);

        play.OpenChat().Tap("ChatList/CardItemCell").UntilSees("Remove friend");
        ann.Write(me, "Three");
        play.Until(() => Unread == 1).Tap("homeBtn").Wait(1).Restart();
        Assert.Equal(1, Unread);
    }

    [Fact]
    public void A_message_whose_answer_was_lost_is_posted_only_once()
    {
        using var play = WithFriend(out var ann);
        play.OpenChat().Console.LoseNextAnswer();
        play.Say("Hello!").Until(() => play.CanTap("ResendBtn"), seconds: 30).Tap("ResendBtn").Until(() => play.Chat()[^1].State == SendState.Sent);
        Assert.Single(ann.Call<PrivateMessageThread>(GetPrivateMessageOfPlayer_MethodName, new() { ["fid"] = play.Account.Id }).Messages!);
    }

    [Fact]
    public void Who_is_gone_or_has_changed_their_mind_is_told_of_and_leaves_the_page()
    {
        using var play = WithFriend(out var ann);
        var ben = play.NewPlayer("Ben").Ask(play.Account.Id);
        play.Restart().OpenFriends().Tap("Ben");
        ben.Call(Methods.User.DeleteAccount_MethodName);
        play.Tap("AgreeBtn").Reply("request is gone").UntilSees("Nobody");

        play.Tap("FriendsTab").UntilSees("Ann");
        ann.Call(Methods.User.DeleteAccount_MethodName);
        play.Tap("Ann").UntilSees("account is gone").Wait(0.5f).Look("details-gone").Tap("OK").Until(() => play.CanTap("SearchTab"));
    }

    [Fact]
    public void A_chat_closes_with_the_friendship_and_leaves_nothing_unread()
    {
        using var play = WithFriend(out var ann);
        string me = play.Account.Id;
        ann.Write(me, "Bye!");
        play.Until(() => Unread == 1);
        ann.Call(RemoveFriend_MethodName, new() { [RemoveFriend_Param_fUId] = me });
        play.Until(() => Unread == 0);

        ann.Befriend(play.Other(me));
        play.OpenChat();
        ann.Call(RemoveFriend_MethodName, new() { [RemoveFriend_Param_fUId] = me });
        play.Reply("no longer friends").UntilSees("It takes two");
    }

    [Fact]
    public void Each_message_counts_once_though_the_friends_were_opened_from_a_profile()
    {
        using var play = WithFriend(out var ann);
        string me = play.Account.Id;
        play.OpenFriends().Tap("Ann").UntilSees("Remove friend").OpenFriends();
        ann.Write(me, "One");
        play.Wait(1);
        Assert.Equal(1, Unread);
        play.Tap("MessagesTab").Tap("FriendMessageList/MessageTxt").Until(() => Unread == 0);
        ann.Write(me, "Two");
        play.UntilSees("Two").Wait(0.5f);
        Assert.Equal(0, Unread);

        play.Tap("FriendsTab").Tap("Ann").Tap("Remove friend").Wait(0.5f);
        for (int line = 1; line <= 40; line++) ann.Write(me, $"Reason {line} to stay");
        play.Tap("Button2").Wait(2); // most of them arrive only after the goodbye
        Assert.Equal(0, Unread);
    }

    [Fact]
    public void Who_asks_or_says_yes_meanwhile_is_seen_at_once()
    {
        using var play = Play.Start().UntilListening().OpenFriends().Tap("RequestsTab").UntilSees("Nobody");
        string me = play.Account.Id;
        play.NewPlayer("Ann").Ask(me);
        play.UntilSees("Ann", seconds: 1).Tap("Ann").Wait(0.6f);
        play.NewPlayer("Ben").Ask(me);
        play.UntilSees("Ben", seconds: 1).Tap("Cell0/AgreeBtn").Until(() => Requests == 1);

        var cleo = play.NewPlayer("Cleo");
        play.Tap("SearchTab").Tap("SearchInput").Type("cleo").Press(Key.Enter).Tap("Cleo").Tap("Add friend").UntilSees("Request sent");
        cleo.Ask(me);
        play.UntilSees("Remove friend", seconds: 1);
    }

    [Fact]
    public void The_game_starts_without_the_friend_list_and_fetches_it_later()
    {
        using var play = WithFriend(out _);
        play.RestartWithout(GetFriends_MethodName);
        Assert.Empty(SocialManager.Instance.GetFriends());
        play.OpenFriends().UntilSees("Ann");
    }

    [Fact]
    public void A_leader_promotes_a_member_and_hands_the_guild_over()
    {
        using var play = WithFriend(out var ann);
        play.Console.Level(30);
        play.Console.Coins(1_000_000);
        string guild = play.Other(play.Account.Id).Call<string>(Methods.Guild.CreateGuild_MethodName,
            new() { ["name"] = "Teapot Club", ["isP"] = true, ["lang"] = (int)LocaleCode.EN_US, ["manifesto"] = "Tea" });
        ann.Edit(console => console.Level(30)).Call(Methods.Guild.JoinGuild_MethodName, new() { ["gId"] = guild });

        play.Restart().OpenFriends().Tap("Ann").UntilSees("Teapot Club").Wait(0.5f).Look("details-member");
        play.Tap("Make elder").Tap("Button2").UntilSees("Role: Elder").Tap("Make leader").Tap("Button2").UntilSees("Role: Leader");
        Assert.False(play.Wait(0.5f).CanTap("GuildBtn1") || play.CanTap("GuildBtn2"));
        Assert.Equal(ann.Id, ann.Call<FriendDetail>(GetFriendDetail_MethodName, new() { ["id"] = ann.Id }).LeaderId);
    }

    static Play WithFriend(out OtherPlayer ann)
    {
        var play = Play.Start();
        ann = play.NewPlayer("Ann").Befriend(play.Other(play.Account.Id));
        return play.Restart().UntilListening();
    }
}
