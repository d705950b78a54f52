/*
 * Lays out monster cards on a plain backdrop, with data made up on the spot instead of a player's
 * own. Each state method makes a Table and fills it with cells, mostly through Put, which creates
 * a cell by its type's name and hands it a monster, a kind, a reward or null. Calls on the
 * returned cell then switch on looks that the data alone doesn't give.
 */
namespace Pembra.Bench;

/// <summary>Monster cards in all their looks, side by side.</summary>
static class CardStates
{
    [State("UI/Monster/MonsterSDItemRender3"), State("UI/Monster/MonsterSDItemRender3WithCount"), State("UI/Monster/MonsterItemRender")]
    [State("UI/Monster/MonsterIconItemRender"), State("UI/Monster/MonsterIconItemRender2"), State("UI/Monster/MonsterTeamItemRender")]
    [State("UI/Monster/MonsterHDItemRender")]
    static void SmallCards(Play play)
    {
        // The order matters, since cards are picked by index further down: the first four get a
        // badge each, number 10 is checked and number 11 disabled. The null shows a cell without
        // data.
        object?[] shown =
        [
            Monster("13", 5), Monster("14", 24, 1), Monster("15", 60, 2), Monster("47", 90, 4), null,
            Kind("1"), Kind("16"), Kind("30011"), Kind("30043"), Kind("30055"),
            Monster("2", 12), Monster("3", 30, 3), Monster("4", 8), Monster("5", 41), Monster("6", 1),
        ];
        var table = Table();
        // Five to a row, 124 apart, with rows 130 apart: index 7 is column 2 of row 1, so it lands
        // at x 0, y 350.
        List<MonsterSDItemRender3> cards = [.. shown.Select((data, index) =>
            Put<MonsterSDItemRender3>(table, data, index % 5 * 124 - 248, 480 - index / 5 * 130))];
        for (int badge = 1; badge <= 4; badge++) cards[badge - 1].DoAction((MonsterItemRenderAction)badge);
        cards[10].CheckMonster(true);
        cards[11].SetDisableState(true);

        Put<MonsterSDItemRender3WithCount>(table, BattleReward.Parse("monster_30022[3]"), -248, 80);
        Put<MonsterIconItemRender>(table, Monster("16", 35), -124, 80);
        Put<MonsterIconItemRender2>(table, Kind("7"), 0, 80);
        Put<MonsterItemRender>(table, Monster("7", 9), 124, 80);
        Put<MonsterTeamItemRender>(table, Monster("7", 9), 248, 20);
        Put<MonsterHDItemRender>(table, Monster("14", 24, 1), -156, -330).Node.Scale = 0.6f;
        Put<MonsterHDItemRender>(table, Kind("30043"), 156, -330).Node.Scale = 0.6f;
    }

    /// <summary>
    /// The template's unnamed state is the crowd in SmallCards, so this one needs a name of its
    /// own.
    /// </summary>
    [State("UI/Monster/MonsterHDItemRender", "new")]
    static void BigCard(Play play) => Put<MonsterHDItemRender>(Table(), Monster("47", 90, 4), 0, 0).ShowCardInfo(true, true);

    [State("UI/Monster/MonsterSDDetailItemRender"), State("UI/Monster/MonsterDetailItemRender"), State("UI/Monster/Team/TeamMemberView")]
    [State("UI/Monster/MonsterSDItemRender"), State("UI/Monster/MonsterSDItemRender2")]
    static void Rows(Play play)
    {
        var table = Table();
        Put<MonsterSDDetailItemRender>(table, Monster("14", 24, 1), 0, 460).CheckMonster(true);
        Put<MonsterSDDetailItemRender>(table, null, 0, 280);
        Put<MonsterDetailItemRender>(table, Monster("7", 9), 0, 110).SetState(MonsterViewRenderType.SHOW_MYMONSTERS_TYPE);
        Put<MonsterSDItemRender>(table, Monster("15", 9), -200, -130).SetRenderType(MonsterSDItemRenderType.TeamLeaderType);
        Put<MonsterSDItemRender2>(table, Monster("13", 42, 2), 0, -130);
        // Put accepts only an ItemRender and passes a single argument to setData; this view takes
        // two, so it is created directly.
        SceneObjectHelper.CreateUI<TeamMemberView>("UI/Monster/Team/TeamMemberView", table, new(200, -130, 0))!.setData(Monster("5", 30), true);
    }

    static SceneObject Table()
    {
        // Lies on the tips layer and fills it with an opaque colour, so the cards stand out
        // against the same ground in each state.
        var table = new SceneObject("Table", SceneManager.Instance.tipsLayer).Add(new Box { Color = new(0.2f, 0.16f, 0.37f, 1) }).Node;
        table.FillParent();
        return table;
    }

    static T Put<T>(SceneObject table, object? data, float x, float y) where T : ItemRender
    {
        // The type's name doubles as the template's, so T must be named like its file, which must
        // lie directly in UI/Monster.
        var cell = SceneObjectHelper.CreateUI<T>($"UI/Monster/{typeof(T).Name}", table, new(x, y, 0))!;
        cell.setData(data);
        return cell;
    }

    static MonsterConfig Kind(string id) => GameConfig.MonsterMap.findById(id)!;

    static MonsterModel Monster(string kind, int level, int exceed = 0)
    {
        // Creation gives level 1, so the wanted level is set in a second step: Monster("14", 24,
        // 1) ends at level 24 with exceed 1.
        var monster = MonsterModel.CreateLv1MonsterModel(kind, kind, MonsterOwnerType.Npc);
        monster.SetLevelData(level, exceed);
        return monster;
    }
}
