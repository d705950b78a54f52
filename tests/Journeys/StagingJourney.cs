/*
 * Sets up battles with chosen fighters and measures the picture instead of the rules: where bodies
 * and faces stand, how damage numbers spread and how the scenery is tinted. Each test lets the
 * scene run for a while first, because positions and colours are read from the live objects.
 */
using Pembra.Bench;

namespace Pembra.Tests;

/// <summary>What the battle's picture promises, whoever meets in it.</summary>
public sealed class StagingJourney
{
    const string LargestMelee = "3:40,70:40,47:40,11:40,59:40", LargestRanged = "87:40,68:40,40:40,41:40,20:40";

    [Theory]
    [InlineData(LargestMelee, "[87,40,0];[85,40,0];[40,40,0];[41,40,0];[68,40,0]", "")]
    [InlineData(LargestRanged, "[3,40,0];[70,40,0];[47,40,0];[11,40,0];[59,40,0]", "1,2")]
    [InlineData(Arena.Heroes, "[12,41,0];[16,45,0];[8,41,0];[81,41,0]", "2,1.5")]
    [InlineData(Arena.Heroes, "[40,41,0]", "1,3")]
    public void Every_fighter_stands_whole_and_shows_its_face(string team, string wave, string boss)
    {
        using var play = Play.Start();
        var units = play.Drill(team, WaveData.ParseWaveMonsters(wave, boss));
        play.Wait(1.5f);

        foreach (var spot in units.Select(unit => unit.Spot))
        {
            // The feet must lie between the body's edges, and both edges at least 0.15 inside the
            // camera's view.
            Assert.InRange(spot.Feet.X + spot.Body.Min.X, -Camera.Main.HalfWidth + 0.15f, spot.Feet.X);
            Assert.InRange(spot.Feet.X + spot.Body.Max.X, spot.Feet.X, Camera.Main.HalfWidth - 0.15f);
            // A smaller Y stands nearer. The face is moved into the nearer fighter's own
            // coordinates: feet at (1, 2) with the face centre at (0, 1), seen from feet at (1,
            // 1), give (0, 2).
            foreach (var nearer in units.Select(unit => unit.Spot).Where(other => other.Feet.Y < spot.Feet.Y))
                Assert.False(nearer.Body.Contains(spot.Feet + spot.Face.Center - nearer.Feet), $"{nearer.Feet} hides the face at {spot.Feet}");
        }
    }

    [Fact]
    public void A_hail_of_numbers_leaves_each_readable()
    {
        using var play = Play.Start();
        var target = play.Drill("13:30", "49:90")[1];
        for (int hit = 0; hit < 6; hit++)
        {
            BattleUIHelper.CreateDamageTips(target.Spot.Top, 1234, hit % 3 == 0 ? CriticleType.CRITICLE : CriticleType.NONE, default, false);
            play.Step(2);
            var places = play.All<DamageLabel>().ConvertAll(number => number.Node.AnchoredPosition);
            // Each pair is compared once. Two numbers collide only if they are close in both
            // directions: 50 by 20 apart fails, 100 by 0 passes.
            foreach (var (index, place) in places.Index())
                Assert.DoesNotContain(places.Skip(index + 1), other => Vector2.Abs(other - place) is { X: < 90, Y: < 26 });
        }
    }

    [Fact]
    public void The_scenery_darkens_while_a_boss_stands()
    {
        using var play = Play.Start();
        var boss = play.Drill("13:30", WaveData.ParseWaveMonsters("[16,9,0];[8,9,0]", "1,1.5"))[1];
        var sky = play.Wait(1).Find<BattleBGAnimationController>().Node.Find("Far")!.Get<SpriteRenderer>()!;
        Assert.NotEqual(Color.White, sky.Color);

        // The other enemy still stands, so the scenery brightens for the boss's end and not for
        // the end of the wave.
        boss.ShowDeadEffect();
        play.Until(() => sky.Color == Color.White);
    }
}
