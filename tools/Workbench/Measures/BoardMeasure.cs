using Pembra.Rpc;

namespace Pembra.Bench;

/// <summary>A guild's board in the running game, scrolled up and down over the same kind of messages.</summary>
static class BoardMeasure
{
    const int Frames = 120, Few = 20, Many = 5000, Rounds = 41;

    static readonly string[] Texts =
        ["Morning, all.", "Ten summons, ten turnips. I could open a stall.", "Ha!", "Look at the boss's attribute before you pick a team. It helps a lot, really."];

    [Measure("board")]
    static IEnumerable<Reading> Board()
    {
        using var play = Play.Start(server => server.Level(20));
        play.Other(play.Account.Id).Call(Methods.Guild.JoinGuild_MethodName, new() { [Methods.Guild.JoinGuild_Param_gId] = "9012" });
        GuildScreen.Show(0);
        var board = play.Find<GuildChatArea>();
        GuildChatsModel few = Messages(Few), many = Messages(Many);

        double ratio = MeasureTool.MedianRatio(() => Rock(board, many), () => Rock(board, few), Rounds, warmUp: Rounds);
        yield return new Reading("Frame time while scrolling a board of 5,000 messages against 20", ratio, 1.1);
    }

    // Their ids are beyond all that the server has, so nothing is fetched.
    static GuildChatsModel Messages(int count) => new(new()
    {
        HighestId = int.MaxValue,
        Data =
        [
            .. Enumerable.Range(0, count).Select(age => new GuildBbsComment
            {
                Id = int.MaxValue - age,
                Type = GuildMessageType.Chat,
                Nickname = "Marigold",
                Message = Texts[age % Texts.Length],
                TimeStamp = GameTimeZoneInfo.Current.now().toUnixTime(),
            }),
        ],
    });

    /// <summary>Seconds for some frames in the middle of the board.</summary>
    static double Rock(GuildChatArea board, GuildChatsModel messages)
    {
        board.Show(messages);
        World.Step(1 / 60f);
        int skipped = (messages.ChatViews.Count - Few) / 2 / Texts.Length * Texts.Length;
        float from = messages.ChatViews.Take(skipped).Sum(message => message.CellHeight ?? 0);
        void Scroll(int frame)
        {
            board.Feed.ChatList.ScrollToEnd(new(0, -from - Math.Abs(frame % 40 - 20) * 60));
            World.Step(1 / 60f);
        }
        for (int frame = 0; frame < Frames; frame++) Scroll(frame); // until the cells are warm again
        return MeasureTool.Seconds(() =>
        {
            for (int frame = 0; frame < Frames; frame++) Scroll(frame);
        });
    }
}
