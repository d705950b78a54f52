/*
 * Walks through a sale, each state going on from an earlier one. Sale opens the sale view, Notice
 * marks six monsters and asks to sell them, and History confirms that and moves on to the history.
 */
namespace Pembra.Bench;

/// <summary>The sale and the history of a player with copies to spare.</summary>
public static class SaleStates
{
    [State("UI/Monster/Sale/MonsterSaleScreen")]
    static Play Sale(Play play)
    {
        // Ten monsters are given before the collection opens, enough for the six cells that Notice
        // taps.
        play.Console.Give("monster_24[8];monster_3[2];gApple[20]");
        return CollectionStates.Open(play, "MonstersBtn").Tap("BatchViewBtn").Wait(0.5f).Tap("SaleViewBtn").Wait(1).Tap("SaleBtn").Wait(0.5f);
    }

    [State("UI/Monster/Sale/MonsterSaleNoticeDialog")]
    static Play Notice(Play play)
    {
        Sale(play);
        for (int cell = 0; cell < 6; cell++) play.Tap($"Cell{cell}");
        return play.Tap("SaleBtn").Wait(0.5f);
    }

    [State("UI/Monster/Show/MonsterConfirmSaleDialog")]
    static void Single(Play play) => Sale(play).Hold("Cell0").Wait(1).Tap("modelBtn").Wait(2).Tap("saleBtn").Wait(1.5f);

    /// <summary>
    /// OkBtn completes the sale first, so that the history has something to show.
    /// </summary>
    [State("UI/Monster/Show/ShowMonsterHistoryScreen")]
    static void History(Play play) =>
        Notice(play).Tap("OkBtn").Wait(0.5f).Back().Wait(0.5f).Tap("BatchViewBtn").Wait(0.5f).Tap("HistoryBtn").Wait(1).Tap("LeftTab").Wait(1);
}
