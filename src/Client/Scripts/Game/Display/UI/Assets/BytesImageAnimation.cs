/*
 * Steps through ImagePathList on a timer tick, handing each path to AnimationImg, and after a set
 * number of passes pauses and calls back.
 */
namespace Pembra;

/// <summary>Plays a list of picture files, for ever or a number of times.</summary>
public class BytesImageAnimation : Component
{
    const int Endless = -1;

    public BytesImage AnimationImg = null!;
    public OnUpdateComponent? animationUpdate;
    public int animationFrame = 24;     // a second
    public int duration = Endless;      // passes
    public List<string> ImagePathList = [];
    public bool pause;

    int imageIndex, durationIndex;
    Action? durationCallback;

    protected override void Created() => (animationUpdate ??= Node.GetOrAdd<OnUpdateComponent>()).Play(animationFrame, onUpdateBytesImage);

    public void SetDurationCallBack(Action? callback)
    {
        imageIndex = durationIndex = 0;
        durationCallback = callback;
    }

    void onUpdateBytesImage()
    {
        if (pause || ImagePathList.Count == 0) return;

        int index = imageIndex % ImagePathList.Count;
        // Passes are counted as they begin. With duration 2 and three pictures, ticks 1 and 4
        // begin the passes; tick 7 makes the count 3, so it pauses on the last picture and calls
        // back.
        if (index == 0 && duration != Endless && ++durationIndex > duration)
        {
            durationIndex = 0;
            pause = true;
            durationCallback?.Invoke();
            return;
        }
        AnimationImg.SetBytesFilePath(ImagePathList[index]);
        imageIndex = index + 1;
    }
}
