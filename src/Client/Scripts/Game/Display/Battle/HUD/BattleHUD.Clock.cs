/*
 * Draws the remaining time as digits and as a bar whose segments drain one after another.
 * UpdateBattleTime drives it: while a segment is running (triggered) it only redraws that one, and
 * once the segment is empty the next call starts another. timeRound counts the segments started so
 * far, and ResetTimeStat puts everything back for a new count.
 */
namespace Pembra;

// The clock, and its bar of three segments. A win within the first is a quick one.
public partial class BattleHUD
{
    const int HurrySeconds = 10;

    static readonly Color Alarm = new(1, 0, 0);

    public void UpdateBattleTime(int min, int sec)
    {
        ShowClock(min * 60 + sec);
        if (triggered) updateProgress();
        else if (timeRound < progressImageList.Length) triggerNextCountDown();

        if (min > 0 || sec > HurrySeconds) return;
        timeCountdownText.Color = Alarm;
        // Updates can come several times within a second, so the pulse starts only when the second
        // changes.
        if (sec < 0 || sec == currentSec) return;
        currentSec = sec;
        timeSequence?.Kill();
        timeSequence = timeCountdownText.Node.TweenScale(1, 0.2f).From(2);
    }

    public void UpdateEndlessBattleTime(string text) => timeCountdownText.text = text;

    public void ResetTimeStat()
    {
        segmentSignal?.Complete();
        (timeRound, triggered) = (0, false);
        foreach (var segment in progressImageList)
        {
            (segment.FillAmount, segment.Alpha) = (1, 1);
            segment.Node.SetActive(true);
        }
        timeCountdownText.Color = timeCountdownColor;
    }

    void ShowClock(int seconds)
    {
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        timeCountdownText.text = $"{seconds / 60:D2}:{seconds % 60:D2}";
    }

    void triggerNextCountDown()
    {
        var segment = progressImageList[timeRound];
        triggered = true;
        // The star is in reach during the first segment and lost when the second starts; the third
        // changes nothing.
        if (timeRound <= 1) ShowStar(QuickStar, isInReach: timeRound == 0);
        TimeBar.ProgressBarImage = segment.Node;
        TimeLight.Node.SetParent(segment.Node.Parent);
        segmentSignal?.Complete();
        // The switch sees the old count, so 1 is the second segment, which flashes once, and 2 the
        // last, which blinks on. updateProgress below already needs the raised count.
        segmentSignal = timeRound++ switch
        {
            1 => this.Sequence().Insert(0, Flash(segment, segment.Color)).Insert(0, Flash(timeCountdownText, timeCountdownColor)),
            2 => segment.TweenAlpha(1, 0.5f).From(0.5f).Looped(kind: LoopKind.Yoyo),
            _ => null,
        };
        updateProgress();

        Tween Flash(Graphic graphic, Color own) =>
            this.Sequence().Append(graphic.TweenColor(Color.White, 0.2f)).Append(graphic.TweenColor(own, 0.8f));
    }

    void updateProgress()
    {
        float length = manager.BattleTime / progressImageList.Length;
        // Share of the running segment that is left. With 90 s in three segments each lasts 30 s;
        // at 75 s left in the first, 75 / 30 - 2 = 0.5. A battle without a time limit keeps a full
        // bar and no light.
        float share = length > 0 ? manager.CurrentTime / length - (progressImageList.Length - timeRound) : 1;
        TimeLight.Node.SetActive(length > 0 && share > 0);
        TimeLight.Node.AnchoredX = share * TimeBar.ProgressBarImage.Width;
        TimeBar.Set(share);
        if (share > 0) return;
        triggered = false;
        TimeBar.ProgressBarImage.SetActive(false);
    }
}
