using Pembra.Server;

namespace Pembra.Tests;

public sealed class RotaTests
{
    // Hours since the calendar's first. The old turns take 30 hours, the new ones 24, of which 2 are rest.
    [Theory]
    [InlineData(10, 30, 48)]    // the turn that is planned for then is shorter
    [InlineData(35, 60, 96)]    // little would be left of it, so the next begins early
    [InlineData(119, 120, 144)] // both end at once
    [InlineData(120, 150, 168)]
    public void A_later_rota_takes_over_when_the_running_turn_is_over(int releasedAt, int start, int over)
    {
        var old = new Rota(Text(30));
        var rota = new Rota(Text(24), old, old.EndsAfter(Hour(releasedAt)));
        var turns = rota.Between(Hour(0), Hour(400)).ToList();
        var first = turns.First(turn => turn.End < turn.Over);
        Assert.Equal((Hour(start), Hour(over)), (first.Start, first.Over));
        Assert.Equal(turns[1..].ConvertAll(turn => turn.Start), turns[..^1].ConvertAll(turn => turn.Over));
        var ids = turns.ConvertAll(turn => int.Parse(turn.Id));
        Assert.Equal(ids.Distinct().Order(), ids);
        Assert.All(turns, turn => Assert.Same(turn, rota.At(turn.Over - 1).Single()));
    }

    static long Hour(int hours) => Rota.Origin + hours * TimeSpan.SecondsPerHour;

    static string Text(int hours) => $$"""{"rota":[{"descId":"1","track":"tea","hours":{{hours}},"rest":{{(hours == 24 ? 2 : 0)}}}]}""";
}
