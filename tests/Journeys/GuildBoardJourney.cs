using Pembra.Bench;
using Pembra.Rpc;
using static Pembra.Rpc.Methods.Guild;
using static Pembra.Tests.GuildTaps;

namespace Pembra.Tests;

/// <summary>The board of a private guild, on which only the player and Ann write.</summary>
public class GuildBoardJourney
{
    static Play Open(out OtherPlayer ann, int earlier = 0)
    {
        var play = Start();
        string guild = play.Me().Found("Teapots", isPublic: false);
        ann = play.NewPlayer("Ann").Approach(guild, RequestJoinGuild_MethodName);
        play.Me().Call(AcceptAllRequests_MethodName);
        foreach (string line in Lines(0, earlier)) ann.Post(line);
        return play.OpenGuild();
    }

    static List<string> Lines(int first, int count) => [.. Enumerable.Range(first, count).Select(number => $"Line {number}")];

    static List<string> Said(Play play) =>
        [.. play.Board().Where(message => message.MessageType == GuildMessageType.Chat).Select(message => message.Message)];

    [Fact]
    public void Two_hundred_messages_each_stand_once_and_in_order_whatever_the_player_does()
    {
        using var play = Open(out var ann);
        var elsewhere = play.NewPlayer("Stranger", Wealthy);
        elsewhere.Found("Saucers");
        var sent = 0;
        var typed = "";
        var chance = new Random(7);
        play.RunFrame = seconds =>
        {
            for (int burst = chance.Next(30) switch { 0 => 6, < 6 => 1, _ => 0 }; burst > 0 && sent < 200; burst--)
            {
                if (chance.Next(4) == 0) elsewhere.Post("This leaves a gap in the ids");
                ann.Post($"Line {sent++}");
            }
            World.Step(seconds);
        };
        play.Say("Mine").Until(() => play.CanTap("PublishBtn"));
        while (sent < 200)
        {
            play.Tap("ChatMessageInput").Press(Key.End).Type("la").Swipe("ChatList", 0, -400).Wait(0.5f);
            typed += "la";
            play.Tap("ActivityTab").Tap("BoardTab").Swipe("ChatList", 0, 900).Wait(0.5f);
        }
        play.Until(() => Said(play).Count >= 201).Wait(1);
        Assert.Equal(Lines(0, 200), Said(play).Where(words => words != "Mine"));
        Assert.Equal((201, typed), (Said(play).Count, play.Find<ChatFeed>().ChatMessageInput.text));
    }

    [Fact]
    public void A_reader_who_has_scrolled_up_keeps_their_place_and_is_told_of_new_messages()
    {
        using var play = Open(out var ann, earlier: 18);
        var list = play.Swipe("ChatList", 0, -400, seconds: 1).Wait(2).Find<ChatFeed>().ChatList;
        object read = list.UsedItems()[1].data!;
        var place = list.CellOf(read)!.Node.Position;
        Lines(18, 3).ForEach(ann.Post);
        play.UntilSees("New messages: 3").Look("board-new");
        Assert.Equal(place.Y, list.CellOf(read)!.Node.Position.Y, tolerance: 0.5);
        Assert.False(play.Tap("NewChatGo").UntilSees("Line 20").Wait(0.5f).Sees("New messages"));
    }

    [Fact]
    public void Older_messages_come_by_pulling_also_after_a_failure()
    {
        using var play = Open(out _, earlier: 30);
        Assert.Equal(Lines(10, 20), Said(play));
        play.Console.FailNextCall(GameErrorCodes.GuildNotExist, GetOlderMsgFromGuildBbs_MethodName);
        for (int pulls = 0; pulls < 5 && !play.Sees("no more"); pulls++) play.Swipe("ChatList", 0, -900).Wait(0.5f);
        play.Reply("no more").Swipe("ChatList", 0, -600).Until(() => Said(play).Count == 30);
        Assert.Equal(Lines(0, 30), Said(play));
    }

    [Fact]
    public void The_filter_hides_kinds_and_is_remembered_and_own_words_stay_plain_chat()
    {
        using var play = Open(out _);
        play.Say("<b>Hello</b>").Tap("ChatFilterBtn").Tap("SystemToggle").Look("board-filter").Tap("ConfirmBtn").Wait(0.3f);
        Assert.False(play.Find<ChatItemRender>().SelfItemGo.MessageTxt.Rich);
        Assert.Equal(["<b>Hello</b>"], play.Board().Select(message => message.Message));

        play.Restart().OpenGuild().Tap("ChatFilterHlBtn").Tap("SystemToggle").Back().Wait(0.3f);
        Assert.Single(play.Board());
        play.Tap("ChatFilterHlBtn").Tap("ChatToggle").Tap("ConfirmBtn").UntilSees("Nothing to read").Look("board-empty");
    }

    [Fact]
    public void A_refused_message_is_sent_again_and_an_expelled_writer_is_told()
    {
        using var play = Open(out var ann);
        play.Console.FailNextCall(GameErrorCodes.PreconditionFail, InsertMsgToGuildBbs_MethodName);
        var lost = play.Say("Anybody?").Wait(1).Look("board-failed").Board()[^1];
        Assert.Equal((SendState.Failed, 0), (lost.State, lost.MessageId));
        ann.Post("Meanwhile");
        play.UntilSees("Meanwhile").Tap("ResendBtn").Until(() => lost.State == SendState.Sent);
        ann.Post("Yes!");
        Assert.Equal(["Anybody?", "Meanwhile", "Yes!"], Said(play.UntilSees("Yes!").Wait(0.5f)));

        play.Me().Call(Abdicate_MethodName, new() { ["targetUId"] = ann.Id });
        ann.Call(KickMember_MethodName, new() { ["targetId"] = play.Account.Id });
        play.Reply("No longer a member").UntilSees("Start a guild");
        Assert.Equal("", Player.Instance.GuildId);
    }

    [Fact]
    public void An_own_post_that_a_fetch_brings_before_its_answer_stands_once()
    {
        using var play = Open(out _);
        var page = play.Find<GuildDetailsScreen>();
        var chats = page.GuildDetails!.ChatsModel;
        var copy = GuildChatView.Own("Quick!");
        copy.MessageId = chats.HighId + 1;
        page.ChatInfoArea.Feed.ChatMessageInput.text = "Quick!";
        page.ChatInfoArea.Feed.PublishBtn.Press();
        chats.ChatViews.Insert(0, copy);
        page.ChatInfoArea.Feed.Append(copy);
        Assert.Equal(["Quick!"], Said(play.Wait(2)));
        Assert.True(play.CanTap("PublishBtn"));
    }

    [Fact]
    public void A_page_that_opens_on_the_raids_keeps_what_is_said_meanwhile()
    {
        using var play = Open(out var ann);
        play.Back().Wait(0.5f);
        GuildScreen.Show(GuildScreen.ActivityTab);
        play.Find<GuildActivityArea>();
        Lines(0, 3).ForEach(ann.Post);
        Assert.Equal(Lines(0, 3), Said(play.Tap("BoardTab").UntilSees("Line 2").Wait(0.5f)));

        ann.Post("Line 3");
        play.Tap("InfoTab").OpenGuild().Tap("BoardTab").UntilSees("Line 3");
        Assert.Equal(Lines(0, 4), Said(play));
        Assert.False(play.Sees("New messages"));
    }

    [Fact]
    public void The_board_catches_up_on_more_than_a_page_after_a_profile_and_after_a_lost_line()
    {
        using var play = Open(out var ann, earlier: 1);
        play.Tap("ChatList/Cell0/ItemGo/CardItemCell").UntilSees("Add friend");
        Lines(1, 45).ForEach(ann.Post);
        play.Tap("BackBtn").UntilSees("Line 45");

        play.StopServer().Wait(5).StartServer();
        ann.Post("Line 46");
        Assert.Equal(Lines(0, 47), Said(play.UntilListening().UntilSees("Line 46")));
    }
}
