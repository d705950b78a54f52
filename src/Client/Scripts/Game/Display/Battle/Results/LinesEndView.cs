namespace Pembra;

/// <summary>A result whose lines fade in one after another. A tap finishes the line under way, and once the prompt blinks it leaves.</summary>
public abstract class LinesEndView : BaseDialog
{
    const float LineFade = 0.5f, PromptDelay = 1;

    public Button OkButton = null!;
    public Image TouchImg = null!;

    /// <summary>The lines that are still to come; the first is under way.</summary>
    protected readonly Queue<CanvasGroup> ShowAreas = [];
    protected Tween? seq;
    bool canBack;

    protected void Reveal(IEnumerable<CanvasGroup> lines)
    {
        foreach (var line in lines)
        {
            line.Alpha = 0;
            ShowAreas.Enqueue(line);
        }
        TouchImg.Node.SetActive(false);
        OkButton.Click += onBack;
        nextAnimation();
    }

    protected virtual void StartLine(CanvasGroup line) => seq = line.TweenAlpha(1, LineFade).OnComplete(FinishLine);

    protected virtual void SkipLine(CanvasGroup line)
    {
        CancelCalls();
        seq?.Kill();
        FinishLine();
    }

    protected virtual void FinishLine()
    {
        ShowAreas.Dequeue().Alpha = 1;
        nextAnimation();
    }

    protected abstract void Leave();

    protected void onBack()
    {
        if (IsRemoved) return;
        if (canBack) Leave();
        else if (ShowAreas.TryPeek(out var line)) SkipLine(line);
    }

    void nextAnimation()
    {
        if (ShowAreas.TryPeek(out var line)) StartLine(line);
        else CallAfter(PromptDelay, showTouchImg);
    }

    void showTouchImg()
    {
        TapPrompt.Show(TouchImg);
        canBack = true;
    }
}
