namespace Pembra;

/// <summary>A result that pays nothing: its figures pop up one after another, each with its label.</summary>
public abstract class FiguresEndView : BaseBattleEndView
{
    const float Pause = 0.5f;

    int shown = -1; // the line that is popping up

    protected abstract Text[][] Lines { get; }

    protected override void initReward()
    {
        foreach (var text in Lines.SelectMany(line => line)) text.Node.Scale = 0;
    }

    protected override void nextAnimation()
    {
        if (++shown >= Lines.Length) CallAfter(Pause, showTouchScreen);
        else if (shown == 0) CallAfter(Pause, () => doScaleTweenEffect(Lines[0]));
        else doScaleTweenEffect(Lines[shown]);
    }

    protected override void skipAnimation()
    {
        if (shown >= Lines.Length) return;
        CancelCalls();
        skipScaleTweenEffect(Lines[shown]);
    }
}
