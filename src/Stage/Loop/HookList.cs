namespace Stage;

enum Hook
{
    FixedFrame, Frame, Animate, LateFrame,
    Created, Enabled, Started, Disabled, Destroyed, Resized, ChildrenChanged, Layout, Pause, Resume, Quit,
}

/// <summary>The live components that override one per-frame hook, in the order in which they came to life.</summary>
sealed class HookList(Hook hook)
{
    public const int Count = (int)Hook.LateFrame + 1;

    public static readonly HookList[] All = [new(Hook.FixedFrame), new(Hook.Frame), new(Hook.Animate), new(Hook.LateFrame)];

    // A component that leaves only empties its place, so the list can change while it is walked.
    readonly List<Component?> members = [];
    bool hasGaps;

    public void Add(Component component)
    {
        component.Places[(int)hook] = members.Count;
        members.Add(component);
    }

    public void Remove(Component component)
    {
        members[component.Places[(int)hook]] = null;
        hasGaps = true;
    }

    public void Run()
    {
        if (hasGaps) CloseGaps();
        for (int i = 0, count = members.Count; i < count; i++)
            members[i]?.Run(hook);
    }

    void CloseGaps()
    {
        int kept = 0;
        for (int i = 0; i < members.Count; i++)
        {
            if (members[i] is not { } member) continue;
            member.Places[(int)hook] = kept;
            members[kept++] = member;
        }
        members.RemoveRange(kept, members.Count - kept);
        hasGaps = false;
    }
}
