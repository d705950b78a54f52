/*
 * Measures how often the server's random draws succeed and compares the share with the promised
 * percentage. The tests share PercentOf, which repeats a draw and counts the hits; the seeded
 * Chance makes each run repeatable.
 */
using Pembra.Server;

namespace Pembra.Tests;

/// <summary>The server's luck, counted over many seeded draws.</summary>
public sealed class ChanceTests
{
    /// <summary>
    /// At 40% this many draws scatter by about 0.35 points, so a leeway of 1 is nearly three times
    /// that.
    /// </summary>
    const int Draws = 20_000;

    readonly Chance chance = new(seed: 1);

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2.5, 0.4)]
    [InlineData(40, 1)]
    [InlineData(100, 0)]
    public void A_chance_comes_true_as_often_as_it_says(double percent, double leeway) =>
        Assert.Equal(percent, PercentOf(() => chance.Percent(percent)), leeway);

    /// <summary>
    /// The weights 4, 0, 15 and 1 add up to 20, so 15 means 75%, and a weight of 0 must never be
    /// picked.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(1, 5, 0.5)]
    [InlineData(4, 20, 1)]
    [InlineData(15, 75, 1)]
    public void A_choice_is_picked_by_its_weight(int weight, double percent, double leeway) =>
        Assert.Equal(percent, PercentOf(() => chance.Pick([4, 0, 15, 1], choice => choice) == weight), leeway);

    /// <summary>
    /// Luck multiplies the chance before the second try: 20% * 2.5 = 50%, then 1 - 0.5 * 0.5 = 75%.
    /// Without braces a drop is certain.
    /// </summary>
    [Theory]
    [InlineData("coin[5]{20}", 1, 20, 20)]
    [InlineData("coin[5]{20}", 1.5, 30, 30)]
    [InlineData("coin[5]", 1, 100, 100)]
    [InlineData("monster_13[1]{20}", 1, 20, 36)] // a card has a second chance, for a kill by a skill
    [InlineData("monster_13[1]{20}", 2.5, 50, 75)]
    public void Luck_multiplies_a_drop_s_chance(string drop, double luck, double percent, double percentBySkill)
    {
        MainBattlesConfig[] waves = [new() { DescId = "7", Monsters = "[13,1,0]", Rewards = drop }];
        Assert.Equal(percent, PercentOf(() => Falls([])), 1.0);
        Assert.Equal(percentBySkill, PercentOf(() => Falls(new() { ["7"] = ["1"] })), 1.0);

        bool Falls(Dictionary<string, List<string>> skillKills) => new Drops(chance).Draw(waves, luck, times: 1).Collect(skillKills) != "";
    }

    static double PercentOf(Func<bool> draw) => Enumerable.Range(0, Draws).Count(_ => draw()) * 100.0 / Draws;
}
