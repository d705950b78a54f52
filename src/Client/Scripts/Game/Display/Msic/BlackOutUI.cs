/*
 * Drives one black image by alpha sequences. Create puts it on the tips layer, and then one of
 * setData, SetFadeOut or SetFixFadeTime starts the fade. The ways out meet in FadeAway, which
 * destroys the overlay and then calls back.
 */
namespace Pembra;

/// <summary>A fade through black that hides a change of scene, and then removes itself.</summary>
public class BlackOutUI : Component, ITouchHolder
{
    public Image BlackImg = null!;
    float BlackTime, InitAlpha;
    Action? BlackTimeoutCallback;
    bool CallFuncToFadeMode;
    Sequence? blackSeq;

    public static BlackOutUI Create()
    {
        var overlay = SceneObjectHelper.CreateUI<BlackOutUI>("UI/Msic/BlackOutUI", SceneManager.Instance.tipsLayer)!;
        overlay.Node.MoveToBack();
        return overlay;
    }

    /// <summary>
    /// The event would otherwise go on holding and calling a destroyed overlay.
    /// </summary>
    protected override void Destroyed() => DramaLoader.ConfigAndDramaLocDownloaded -= BeginFadeOutUI;

    /// <summary>To black and back. With <paramref name="callFuncToFadeMode"/> it stays black until <see cref="BeginFadeOutUI"/>.</summary>
    public void setData(float blackTime, float initAlpha, float maxAlpha,
        Action? reachMaxBlackCallback, Action? blackTimeoutCallback, bool callFuncToFadeMode = false)
    {
        BlackTime = blackTime;
        InitAlpha = initAlpha;
        BlackTimeoutCallback = blackTimeoutCallback;
        CallFuncToFadeMode = callFuncToFadeMode;
        // Half the time goes to each direction: a blackTime of 1 gives 0.5 in and 0.5 out, with
        // the first callback between them.
        blackSeq = FadeIn(initAlpha, maxAlpha, blackTime / 2, reachMaxBlackCallback);
        if (!callFuncToFadeMode) FadeAway(blackSeq, initAlpha, blackTime / 2, blackTimeoutCallback);
    }

    /// <summary>
    /// Works only after setData with callFuncToFadeMode true; otherwise BeginFadeOutUI returns at
    /// its first check.
    /// </summary>
    public void FadeOutWhenDramaArrives() => DramaLoader.ConfigAndDramaLocDownloaded += BeginFadeOutUI;

    public void BeginFadeOutUI()
    {
        if (!CallFuncToFadeMode || !this.IsAlive()) return;

        // Lets the fade out begin only once, however often this is called.
        CallFuncToFadeMode = false;
        // A call during the fade in waits for full black, so the change of scene is not uncovered
        // early.
        if (blackSeq is { IsDone: false }) blackSeq.OnComplete(FadeBack);
        else FadeBack();
    }

    public void SetFadeOut(float stayTime, float blackTime, Action? callback)
    {
        BlackImg.Alpha = 0.9f;
        FadeAway(this.Sequence().AppendPause(stayTime), 0, blackTime, callback);
    }

    public void SetFadeOut(float blackTime, Action? callback)
    {
        BlackImg.Alpha = 1;
        FadeAway(this.Sequence(), 0, blackTime, callback);
    }

    /// <summary>
    /// Here the two times are whole, not halves of one.
    /// </summary>
    public void SetFixFadeTime(float blackTime, float whiteTime, Action? reachMaxBlackCallback) =>
        FadeAway(FadeIn(0, 1, blackTime, reachMaxBlackCallback), 0, whiteTime, null);

    Sequence FadeIn(float from, float to, float seconds, Action? reached)
    {
        BlackImg.Alpha = from;
        return this.Sequence().Append(BlackImg.TweenAlpha(to, seconds)).AppendCall(() => reached?.Invoke());
    }

    void FadeBack() => FadeAway(this.Sequence(), InitAlpha, BlackTime / 2, BlackTimeoutCallback);

    void FadeAway(Sequence before, float alpha, float seconds, Action? done) =>
        before.Append(BlackImg.TweenAlpha(alpha, seconds)).OnComplete(() =>
        {
            // The overlay is already given up when the callback runs, so the callback must not
            // count on it.
            Node.Destroy();
            done?.Invoke();
        });
}
