/*
 * Gives the player a team of four and spare monsters, then goes to the entanglements page, on to
 * the slots panel and to its chooser, each state continuing the one before.
 */
namespace Pembra.Bench;

/// <summary>The slots of a veteran's first team.</summary>
public static class SlotStates
{
    [State("UI/Monster/Show/ShowEntanglementsScreen")]
    static Play Overview(Play play)
    {
        var server = play.Console;
        // The cards are made inside the edit and become the first party at once.
        server.Edit(player =>
            player.Parties[0] = [server.Monster("3", 90), server.Monster("18", 85), server.Monster("22", 80), server.Monster("9", 70)]);
        // Eight more kinds outside the team, there before AutoSetBtn looks for monsters to place.
        foreach (string kind in "2 17 19 21 30 42 52 54".Split(' ')) server.Monster(kind, 50);
        CollectionStates.Open(play, "MonstersBtn").Tap("BatchViewBtn").Wait(0.5f).Tap("EntangleBtn").Wait(1);
        return play.Tap("AutoSetBtn").Wait(0.5f).Tap("Button2").Wait(1);
    }

    [State("UI/Monster/MonsterSlotsView")]
    static Play Panel(Play play) => Overview(play).Tap("Cell1/OwnerItemHolder").Wait(1).Tap("teamBtn").Wait(1);

    [State("UI/Monster/MonsterSlotSelectView")]
    static void Chooser(Play play) => Panel(play).Tap("SlotList/Cell0").Wait(1);
}
