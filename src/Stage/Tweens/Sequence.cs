namespace Stage;

/// <summary>Tweens and calls on one timeline. It ends with its owner; a member whose own target is gone is just skipped.</summary>
public sealed class Sequence(IMortal owner) : Tween(owner, 0)
{
    readonly List<(float Start, Tween Tween)> members = [];
    float lastStart, shown;

    /// <summary>After all that is there.</summary>
    public Sequence Append(Tween tween)
    {
        lastStart = Duration;
        return Insert(lastStart, tween);
    }

    /// <summary>Together with the one appended last.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    public Sequence Insert(float time, Tween tween)
    {
        tween.Nest();
        members.Insert(members.FindLastIndex(member => member.Start <= time) + 1, (time, tween));
        Duration = Math.Max(Duration, time + tween.TotalDuration);
        return this;
    }

    public Sequence AppendPause(float seconds)
    {
        lastStart = Duration;
        Duration += seconds;
        return this;
    }

    public Sequence AppendCall(Action action)
    {
        lastStart = Duration;
        return InsertCall(lastStart, action);
    }

    public Sequence InsertCall(float time, Action action) => Insert(time, new Sequence(Owner).OnComplete(action));

    public new Sequence OnComplete(Action action) => (Sequence)base.OnComplete(action);

    public new Sequence Looped(int count = Endless, LoopKind kind = LoopKind.Restart) => (Sequence)base.Looped(count, kind);

    private protected override void Show(float time, int loop)
    {
        bool forwards = time >= shown;
        shown = time;
        for (int i = 0; i < members.Count && !IsDone; i++)
        {
            var (start, tween) = members[forwards ? i : members.Count - 1 - i];
            // Sums of floats fall short by a hair; a member must still end before the one appended to it begins.
            if (time >= start + tween.TotalDuration) tween.Complete();
            else tween.Seek(time - start);
        }
    }

    private protected override void Reset()
    {
        shown = 0;
        for (int i = members.Count - 1; i >= 0; i--) members[i].Tween.Rewind();
    }
}
