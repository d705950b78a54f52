/*
 * Fills a player's bag and opens the screens that show it. Open has FillBag edit the account on
 * the server, restarts the play and goes through the menu to the button asked for; most states tap
 * on from there. The rest use the account as it is, or create a single view directly with a
 * monster from MonsterCache.
 */
using Pembra.Server;

namespace Pembra.Bench;

/// <summary>The collection of a player who has been at it for a few weeks.</summary>
public static class CollectionStates
{
    /// <summary>Two of every three kinds up to that one, at all sorts of levels, and some magas.</summary>
    public static void FillBag(ServerConsole server, int lastKind = 58) => server.Edit(player =>
    {
        server.Level(20);
        player.BagCapacity = 100;
        // Kinds 2, 5, 8 and so on are left out, so the default gives 39 cards. Levels scatter from
        // 1 to 48: kind 1 gets 38, kind 3 gets 16. Of the multiples of 11, only 22, 33 and 55 are
        // kept, and so locked.
        for (int kind = 1; kind <= lastKind; kind++)
            if (kind % 3 != 2) player.Cards[server.Monster($"{kind}", 1 + kind * 37 % 48)].Locked = kind % 11 == 0;
        server.Give("monster_30013[2];monster_30042[1];monster_30054[1]");
    });

    [State("UI/HUD/MoreActions")]
    static void More(Play play) => play.Tap("moreBtn").Wait(1);

    [State("UI/Monster/MonsterMenuScreen")]
    static void Menu(Play play)
    {
        // Raises the scene change itself instead of tapping through the menu, so no filled bag is
        // needed.
        NotificationCenter.RaiseChangeScene(GameState.GAME_MONSTER);
        play.Wait(1);
    }

    [State("UI/Monster/Show/ShowMyMonstersScreen")]
    static void Mine(Play play) => Open(play, "MonstersBtn");

    [State("UI/Monster/Show/ShowMyMonstersScreen", "drawer")]
    static void Drawer(Play play) => Open(play, "MonstersBtn").Tap("BatchViewBtn").Wait(1);

    [State("UI/Monster/MonstersSortFilterDialog")]
    static void Sort(Play play) => Open(play, "MonstersBtn").Tap("ShowViewBtn").Wait(1).Tap("Stars1").Tap("Cure").Wait(1);

    [State("UI/Monster/MonstersSortFilterDialog", "album")]
    static void Filter(Play play) => Open(play, "CollectionBtn").Tap("ShowViewBtn").Wait(1);

    [State("UI/Monster/Show/MonstersCollectScreen")]
    static void Album(Play play) => Open(play, "CollectionBtn");

    [State("UI/Monster/Show/MonsterDetailsView")]
    static void Details(Play play) => Open(play, "MonstersBtn").Tap("Cell0").Wait(1);

    /// <summary>
    /// The order of taps counts: modelBtn is reached through the details that Cell0 opens, and
    /// Cell0 relies on the bag holding a card.
    /// </summary>
    [State("UI/Monster/Show/MonsterDetailsView", "model")]
    static void Model(Play play) => Open(play, "MonstersBtn").Tap("Cell0").Tap("modelBtn").Wait(2);

    [State("UI/Monster/Show/Monster3DView"), State("UI/Scenes/ModelBattleScene")]
    static void BattleStage(Play play)
    {
        var view = SceneObjectHelper.CreateUI<Monster3DView>("UI/Monster/Show/Monster3DView", SceneManager.Instance.tipsLayer)!;
        view.monsterData = MonsterCache.Get("1")!;
        play.Wait(2);
    }

    [State("UI/Monster/Show/MonsterBHDDetailView2")]
    static void WholeCard(Play play)
    {
        MonsterBHDDetailView2.Show(MonsterCache.Get("1")!, null);
        play.Wait(1);
    }

    [State("UI/Monster/Show/SkillSnapItemRender")]
    static void SkillPage(Play play)
    {
        // This cell's data is a skill; the monster only serves to supply one.
        var page = SceneObjectHelper.CreateUI<ItemRender>("UI/Monster/Show/SkillSnapItemRender", SceneManager.Instance.tipsLayer)!;
        page.setData(MonsterCache.Get("1")!.Skill);
        play.Wait(0.1f);
    }

    public static Play Open(Play play, string button)
    {
        // The bag is changed on the server, behind the running client, so the restart has to come
        // after it and before the taps.
        FillBag(play.Console);
        return play.Restart().Tap("moreBtn").Wait(0.5f).Tap(button).Wait(1.5f);
    }
}
