/*
 * Shows the merge screen, and what opens from it, for a player with a stock of monsters. Open has
 * FillLarder put the stock on the server, restarts the game and goes to the monster page; the
 * states tap on from there.
 */
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The merge screen of a player with plenty to spare.</summary>
public static class MergeStates
{
    const string Screen = "UI/Monster/Merge/MonsterMergeScreen";

    /// <summary>Card 4 is a twin of the captain, 5 to 11 are small fry, and 12 has broken its limit twice.</summary>
    public static void FillLarder(ServerConsole server)
    {
        // The order sets the card numbers: these eight kinds become cards 4 to 11 and the level 58
        // monster becomes 12. Moving one would make the numbers above wrong.
        foreach (string kind in "13 4 8 12 24 26 29 4".Split(' ')) server.Monster(kind);
        server.Monster("2", level: 58);
        server.Give("monster_30011[3];gApple[3]");
    }

    [State(Screen)]
    static void Empty(Play play) => Open(play);

    [State(Screen, "preview")]
    static void Preview(Play play) => Open(play).Tap("MergeBtn").Wait(1);

    [State(Screen, "maga")]
    static void Maga(Play play) => Open(play).Tap("MagaTab").Tap("MagaMergeBtn").Wait(1);

    [State(Screen, "unmerge")]
    static void Unmerge(Play play) => Open(play).Tap("UnmergeTab").Tap("TargetCell").Wait(0.5f).Tap("Cell0").Wait(1);

    [State("UI/Monster/Merge/TargetSelectScreen")]
    static void Targets(Play play) => Open(play).Tap("TargetCell").Wait(1);

    [State("UI/Monster/Merge/MaterialsSelectScreen")]
    static void Materials(Play play) => Open(play).Tap("MergeBtn").Tap("Material1").Wait(1);

    /// <summary>
    /// The first tap on MergeBtn gives the preview, the second goes on from there to the notice.
    /// </summary>
    [State("UI/Monster/Merge/MonsterMergeNoticeDialog")]
    static void Notice(Play play) => Open(play).Tap("MergeBtn").Tap("MergeBtn").Wait(1);

    [State("UI/Monster/Merge/MergeResultScreen")]
    static void Result(Play play) => Open(play).Tap("MergeBtn").Tap("MergeBtn").Wait(0.5f).Tap("OkBtn").Find<MergeResultScreen>();

    static Play Open(Play play)
    {
        // The stock is given before the restart, so that the game starts with it.
        FillLarder(play.Console);
        return play.Restart().Tap("monsterBtn").Wait(1);
    }
}
