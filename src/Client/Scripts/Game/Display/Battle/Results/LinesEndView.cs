/*
 * Fades in a list of lines by looping through nextAnimation, StartLine and FinishLine, with
 * currentIdx marking the line under way. A derived class calls Reveal once its texts are ready and
 * overrides StartLine or SkipLine for lines that behave differently. When the list is used up, or
 * was empty, the prompt follows after 1 s and sets canBack.
 */
namespace Pembra;

/// <summary>A result whose lines fade in one after another. A tap finishes the line under way, and once the prompt blinks it leaves.</summary>
public abstract class LinesEndView : BaseDialog
{
    const float LineFade = 0.5f, PromptDelay = 1;

    public Button OkButton = null!;
    public Image TouchImg = null!;

    protected Tween? seq;
    CanvasGroup[] ShowAreas = [];
    int currentIdx;
    bool canBack;

    /// <summary>None once all have faded in.</summary>
    protected CanvasGroup? LineUnderWay => ShowAreas.ElementAtOrDefault(currentIdx);

    protected void Reveal(IEnumerable<CanvasGroup> lines)
    {
        ShowAreas = [.. lines];
        foreach (var line in ShowAreas) line.Alpha = 0;
        TouchImg.Node.SetActive(false);
        OkButton.Click += onBack;
        nextAnimation();
    }

    /// <summary>
    /// An override has to end in FinishLine, and keep its tween in seq or its wait in CallAfter,
    /// where SkipLine can stop it.
    /// </summary>
    protected virtual void StartLine(CanvasGroup line) => seq = line.TweenAlpha(1, LineFade).OnComplete(FinishLine);

    protected virtual void SkipLine(CanvasGroup line)
    {
        // Both have to stop before FinishLine, or the old fade would finish later and raise
        // currentIdx again.
        CancelCalls();
        seq?.Kill();
        FinishLine();
    }

    protected virtual void FinishLine()
    {
        ShowAreas[currentIdx++].Alpha = 1;
        nextAnimation();
    }

    protected abstract void Leave();

    protected void onBack()
    {
        if (IsRemoved) return;
        // Between the last line and the prompt neither branch applies, and a tap does nothing.
        if (canBack) Leave();
        else if (LineUnderWay is { } line) SkipLine(line);
    }

    void nextAnimation()
    {
        if (LineUnderWay is { } line) StartLine(line);
        else CallAfter(PromptDelay, showTouchImg);
    }

    void showTouchImg()
    {
        TapPrompt.Show(TouchImg);
        canBack = true;
    }
}
