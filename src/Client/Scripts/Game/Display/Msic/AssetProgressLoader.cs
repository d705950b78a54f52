/*
 * Each frame the shown percentage climbs towards the sum of download progress and added steps. A
 * subclass calls resetLoaderData to start, feeds in progress, and sets LoadALLComplete;
 * LoadComplete then runs once.
 */
namespace Pembra;

/// <summary>Moves a loading screen's percentage smoothly after the downloads and added steps, and reports the end.</summary>
public class AssetProgressLoader : Component
{
    protected LoadingUI? loading;
    protected float minLoadingTime = 1;
    protected float downloadPercent = 0.3f;
    protected float startTime;
    protected bool startFlag;
    protected int currentPercent;
    /// <summary>
    /// With 0.7, Progress(100) gives 70, and AddProgress must bring the other 30 or the end is not
    /// reached.
    /// </summary>
    protected float postPercent = 1;    // the downloads' share of the whole
    protected float currentProgress, percentProgress, addProgress;
    protected float ministep = 50;      // points a second
    protected bool LoadALLComplete;

    protected override void Frame()
    {
        if (!startFlag) return;

        float target = percentProgress + addProgress;
        if (target >= 100 && currentProgress >= 100)
        {
            loading?.setPercentage(100);
            // The bar rests at 100 until the work is really done.
            if (!LoadALLComplete) return;
            // Cleared first, so that LoadComplete may call resetLoaderData and start another run.
            startFlag = false;
            LoadComplete();
        }
        else if (currentProgress < target)
        {
            // May pass the target by up to one frame's step.
            currentProgress += ministep * Clock.FrameTime;
            loading?.setPercentage((int)currentProgress);
        }
    }

    public virtual void resetLoaderData()
    {
        loading?.setPercentage(0);
        LoadALLComplete = false;
        addProgress = currentProgress = percentProgress = 0;
        startFlag = true;
    }

    public void AddProgress(float progress) => addProgress += progress;

    public void Postprogress(float progress) => Progress(progress);

    public void Progress(float percent) => percentProgress = postPercent * percent;

    public void Complete(bool success) => DownloadComplete(success);

    protected virtual void DownloadComplete(bool success) { }

    protected virtual void LoadComplete() { }
}
