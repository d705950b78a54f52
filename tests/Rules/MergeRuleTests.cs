/*
 * Tests the merge arithmetic, the rule for unmerging and the automatic choice of materials,
 * without a server. The constructor loads a small table with round numbers, so that the expected
 * values can be worked out by hand. Cards turns a short text into models, and Ids turns a choice
 * back into text, so that a row of data reads as a whole case.
 */
namespace Pembra.Tests;

/// <summary>Gains, costs and the automatic choices. A maga's id is its attribute and its rarity.</summary>
public sealed class MergeRuleTests : TableTest
{
    // With these rates a card of level 1 is worth 14, one of level 2 is worth 26, and a maga 40 for each star.
    const string Rows = """
        {"constant":[{"n":"merge_params","v":"2,2"},{"n":"merge_multi_card","v":"1,1,1,1,1"},{"n":"merge_multi_card2","v":"10,10,10,10,10"},
           {"n":"merge_multi_maga","v":"10,20,30,40,50"},{"n":"merge_multi_maga2","v":"0,0,0,0,0"},{"n":"merge_up_same_card","v":"3"},
           {"n":"merge_up_same_attr","v":"1.25"},{"n":"merge_coins_param","v":"0.35"}],
         "monster":[{"descId":"1","type":1,"attr":1,"rarity":3,"ml":5},{"descId":"2","type":1,"attr":2,"rarity":4,"ml":5},MAGAS],
         "cardExpLevel":[LEVELS]}
        """;

    /// <summary>
    /// Numbering runs on across the calls of one test, so in the meal test the target is 1 and the
    /// materials start at 2. xUnit creates a new instance for each case, which starts the count
    /// again.
    /// </summary>
    int lastId;

    public MergeRuleTests()
    {
        // A level takes 100 experience, so level 5 begins at 400; Cards relies on the same step.
        // Level 30 has no next level and gets -1.
        var levels = Enumerable.Range(1, 30).Select(level => $$"""{"cl":"{{level}}","etn":{{(level == 30 ? -1 : 100)}}}""");
        var magas =
            from attr in Enumerable.Range(1, 5)
            from rarity in Enumerable.Range(1, 5)
            select $$"""{"descId":"{{attr}}{{rarity}}","type":3,"attr":{{attr}},"rarity":{{rarity}},"ml":1}""";
        Use(Rows.Replace("LEVELS", string.Join(',', levels)).Replace("MAGAS", string.Join(',', magas)));
    }

    /// <summary>
    /// A twin gives 14 × 3 × 1.25 = 52.5, shown as 52, but costs 14 × 0.35. Rounding comes after
    /// the sum: two twins give 105, not 104, and cost 9.8, cut to 9. Two magas "15" give 2 × 200 ×
    /// 1.25 = 500, of which 400 fit under level 5, yet the cost covers both: 400 × 0.35 = 140.
    /// </summary>
    [Theory]
    [InlineData("2", 14, 4, 0)]                 // 4.9 coins are 4
    [InlineData("2/2", 26, 9, 0)]
    [InlineData("1", 52, 4, 1)]                 // a twin: both bonuses, and no dearer for it
    [InlineData("11 21", 90, 28, 0)]
    [InlineData("53 53", 42, 14, 2)]            // exceed cards
    [InlineData("1/1/2 1/1/3", 105, 9, 4)]      // twins bring their own steps, up to four
    [InlineData("15 15", 400, 140, 0)]          // the rest spills over the cap
    [InlineData("15 15 53", 521, 147, 1)]       // unless the same meal lifts it
    public void A_meal_brings_experience_and_steps_for_coins(string materials, long experience, int cost, int exceed)
    {
        var preview = new MergeResultModel().calculateMergeResultModel(Cards("1")[0], Cards(materials));
        Assert.Equal((experience, cost, exceed), (preview.newExp, preview.cost, preview.exceed));
    }

    /// <summary>
    /// Only a step that crosses a required level is refused. From 60 to 55 a PvP card falls below
    /// its line, but from 55 to 50 it was below already, so nothing stands in the way.
    /// </summary>
    [Theory]
    [InlineData(60, 55, true, false, 0, UnmergeObstacle.PvpTeam)]
    [InlineData(55, 50, true, true, 0, UnmergeObstacle.None)]
    [InlineData(50, 45, false, true, 0, UnmergeObstacle.SitsInSlot)]
    [InlineData(70, 65, false, false, 1, UnmergeObstacle.OwnSlots)]
    [InlineData(75, 70, false, false, 1, UnmergeObstacle.None)]
    [InlineData(80, 75, false, false, 2, UnmergeObstacle.OwnSlots)]
    public void An_unmerge_must_leave_a_monster_old_enough(
        int level, int newLevel, bool inPvp, bool inSlot, int slots, UnmergeObstacle obstacle) =>
        Assert.Equal(obstacle, MergeRules.Obstacle(GameConfig.Tables.Const, level, newLevel, inPvp, inSlot, slots));

    /// <summary>
    /// A card in a team is chosen as the target even when its twin has the higher level. A card
    /// nearer to its four steps goes before a rarer kind. In the last row the target has one step
    /// and needs three: card 2 brings 1 + 1 and card 3 brings 1.
    /// </summary>
    [Theory]
    [InlineData("1/5 1", "2", "", "", "2: 1")]
    [InlineData("1 1", "", "1 2", "", "")]
    [InlineData("1 1 1", "1", "", "2", "1: 3")]     // the captain is never eaten
    [InlineData("1/1/4 1", "", "", "", "")]
    [InlineData("1 1/1/2 1 1 1", "", "", "", "2: 1 3")]
    [InlineData("1 1 2 2", "", "", "", "3: 4")]
    [InlineData("2 2 1/1/3 1 1", "", "", "", "3: 4")]
    [InlineData("1/1/1 1/1/1 1 1", "", "", "", "1: 2 3")]   // the second brings two limit breaks
    public void The_automatic_limit_break_spares_whoever_is_needed(
        string cards, string inTeams, string locked, string captain, string expected) =>
        Assert.Equal(expected, Ids(AutoMaterials.ExceedBreak(Cards(cards), [.. inTeams.Split(' ')], [.. locked.Split(' ')], captain)));

    /// <summary>
    /// Only magas of the target's attribute are taken, the smallest first, until the cap is
    /// reached. At level 4 the target lacks 100: "11" gives 50 and "12" gives 100, a small waste
    /// that is accepted, whereas the 200 of "14" is too much for the thrifty mode.
    /// </summary>
    [Theory]
    [InlineData("1", "12 21 11 41 53", true, "11 12")]
    [InlineData("1/4", "11 12 13", true, "11 12")]
    [InlineData("1/4", "11 14", true, "11")]
    [InlineData("1/5", "11", true, "")]
    [InlineData("1/5", "11", false, "11")]
    public void The_automatic_meal_stops_at_the_cap(string target, string magas, bool thrifty, string expected) =>
        Assert.Equal(expected, string.Join(' ', AutoMaterials.MagaFill(Cards(target)[0], Cards(magas), thrifty).Select(maga => maga.DescId)));

    /// <summary>
    /// A target needs four others of its rarity, with its own attribute used first and other
    /// attributes to fill up. Attributes 4 and 5 do not count, so the first row finds only three.
    /// Five of one kind win over a mixed set of lower rarity, and five stars cannot rise further.
    /// </summary>
    [Theory]
    [InlineData("12 22 12 12 11 11 42 52", true, "")]
    [InlineData("12 22 12 12 32", true, "1: 3 4 2 5")]
    [InlineData("21 11 11 11 11", false, "2: 3 4 5 1")]
    [InlineData("11 11 11 21 21 12 12 12 12 12", false, "6: 7 8 9 10")]
    [InlineData("15 15 15 15 15 41 41 41 41 41", false, "")]
    public void The_automatic_five_are_of_one_kind_where_they_can_be(string magas, bool firstIsTarget, string expected)
    {
        var bag = Cards(magas);
        Assert.Equal(expected, Ids(AutoMaterials.MagaSelect(firstIsTarget ? bag[0] : null, bag)));
    }

    static string Ids(AutoMaterials.Choice? choice) =>
        choice == null ? "" : $"{choice.Target.Id}: {string.Join(' ', choice.Materials.Select(card => card.Id))}";

    /// <summary>Each is "kind/level/exceed"; they are numbered from 1.</summary>
    List<MonsterModel> Cards(string list) =>
    [
        .. list.Split(' ').Select(card => card.Split('/')).Select(parts => UserBlobParser.ParseMonsterModel(new()
        {
            Id = $"{++lastId}",
            DescId = parts[0],
            Experience = parts.Length > 1 ? (int.Parse(parts[1]) - 1) * 100 : 0,
            ExceedTime = parts.Length > 2 ? int.Parse(parts[2]) : 0,
        })!),
    ];
}
