namespace Pembra;

/// <summary>
/// Asks the server while what it said last is out of date: at once, and after a refusal or a lost answer again, less and less often.
/// The player notices neither the wait nor a failure.
/// </summary>
/// <param name="ask">Makes the call, and runs what it is given once that has ended, whatever came of it.</param>
public sealed class PatientQuestion(Action<Action> ask)
{
    const double FirstPause = 2, LongestPause = 60;

    double pause, nextTry;
    bool isUnderWay;

    /// <summary>To be called in each frame, or as often as it may be asked.</summary>
    public void AskWhile(bool isOutdated)
    {
        if (!isOutdated)
        {
            pause = 0;
            nextTry = 0;
        }
        else if (!isUnderWay && Clock.RealTime >= nextTry)
        {
            Ask();
        }
    }

    void Ask()
    {
        isUnderWay = true;
        pause = Math.Clamp(pause * 2, FirstPause, LongestPause);
        ask(() =>
        {
            isUnderWay = false;
            nextTry = Clock.RealTime + pause;
        });
    }
}
