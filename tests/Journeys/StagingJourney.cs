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
            Assert.InRange(spot.Feet.X + spot.Body.Min.X, -Camera.Main.HalfWidth + 0.15f, spot.Feet.X);
            Assert.InRange(spot.Feet.X + spot.Body.Max.X, spot.Feet.X, Camera.Main.HalfWidth - 0.15f);
            foreach (var nearer in units.Select(unit => unit.Spot).Where(other => other.Feet.Y < spot.Feet.Y))
                Assert.False(nearer.Body.Contains(spot.Feet + spot.Face.Center - nearer.Feet), $"{nearer.Feet} hides the face at {spot.Feet}");
        }
    }
}
