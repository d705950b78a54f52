using Stage.Screen;

namespace Pembra.Tests;

public class TempoTests
{
    // At sixty frames a second; with finish, a frame takes half as long again.
    [Theory]
    [InlineData(10, 0)]
    [InlineData(15, 5)] // tried again at ever longer intervals
    [InlineData(25, 0)]
    public void Finish_comes_back_when_there_is_time_for_it_and_does_not_flicker_when_there_is_not(int plain, int tries)
    {
        var tempo = new Tempo();
        int tried = 0;
        for (int frame = 0; frame < 60 * 60; frame++)
        {
            bool before = tempo.IsHurried;
            tempo.Heed((before ? plain : plain * 1.5) / 1000);
            if (before && !tempo.IsHurried) tried++;
        }
        Assert.Equal(tries, tried);

        for (int frame = 0; frame < 60 * 60; frame++) tempo.Heed(0.005);
        Assert.False(tempo.IsHurried);
    }
}
