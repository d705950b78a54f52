namespace Pembra.Bench;

// A target is named as a player would see it: by a text on the screen, or by names of objects from the outside in, each at any
// depth ("GameMenu/StoryBtn"). "Cell#2" is the third of its name, counted from the top left. Each action waits until a finger
// could reach its target.
public sealed partial class Play
{
    static readonly Vector2[] Spots =
        [new(0.5f), new(0.5f, 0.8f), new(0.5f, 0.2f), new(0.2f, 0.5f), new(0.8f, 0.5f), new(0.5f, 0.96f), new(0.5f, 0.04f)];

    public Play Tap(string target) => TapAt(Reach(target));

    public Play Tap(SceneObject target) => TapAt(Reach(target));

    public Play TapAt(Vector2 point)
    {
        Pointer.QueuePress(point);
        Step();
        Pointer.QueueRelease(point);
        return Step();
    }

    public Play Hold(string target, float seconds = 0.7f) => Drag(Reach(target), Vector2.Zero, seconds);

    public Play Hold(SceneObject target, float seconds = 0.7f) => Drag(Reach(target), Vector2.Zero, seconds);

    /// <summary>Drags from the target's middle by so many units, y up.</summary>
    public Play Swipe(string target, float x, float y, float seconds = 0.3f) => Drag(Reach(target), new Vector2(x, y), seconds);

    public Play Drag(Vector2 from, Vector2 way, float seconds)
    {
        int frames = Math.Max(1, (int)(seconds / FrameTime));
        Pointer.QueuePress(from);
        for (int frame = 1; frame <= frames; frame++)
        {
            Step();
            Pointer.QueueMove(from + way * frame / frames);
        }
        Step();
        Pointer.QueueRelease(from + way);
        return Step();
    }

    public Play Back() => Press(Key.Escape);

    public Play Press(Key key)
    {
        Keys.QueueDown(key);
        Keys.QueueUp(key);
        return Step();
    }

    public Play Type(string text)
    {
        Keys.QueueText(text);
        return Step();
    }

    /// <summary>Whether a finger could reach the target now.</summary>
    public bool CanTap(string target) => Reachable(target) != null;

    public bool CanTap(SceneObject target) => Reachable(target) != null;

    Vector2 Reach(string target)
    {
        Vector2? point = null;
        Until(() => (point = Reachable(target)) != null, what: $"\"{target}\" to be within reach");
        return point!.Value;
    }

    Vector2 Reach(SceneObject target)
    {
        Vector2? point = null;
        Until(() => (point = Reachable(target)) != null, what: $"{target} to be within reach");
        return point!.Value;
    }

    static Vector2? Reachable(string target) =>
        Named(target).Concat(Labelled(target)).Select(Reachable).FirstOrDefault(point => point != null);

    static Vector2? Reachable(SceneObject target)
    {
        if (!target.IsActive || target.Get<Control>() is { Responds: false }) return null;
        var screen = new Rect(-Display.Size / 2, Display.Size);
        foreach (var spot in Spots)
        {
            var point = target.ToWorld(target.Rect.Min + target.Size * spot);
            if (!screen.Contains(point) || Canvas.HitTest(point)?.Node is not { } hit) continue;

            // A label or a picture counts as reached when the touch lands on the thing that it is part of.
            var taker = Pointer.FindHandler<IClickHandler>(target) ?? Pointer.FindHandler<IPressHandler>(target);
            if (hit.IsWithin(target)
                || (taker != null && taker == (Pointer.FindHandler<IClickHandler>(hit) ?? Pointer.FindHandler<IPressHandler>(hit))))
                return point;
        }
        return null;
    }

    static IEnumerable<SceneObject> Labelled(string words) => ShownTexts().Where(label => label.text == words).Select(label => label.Node);

    static IEnumerable<SceneObject> Named(string path)
    {
        IEnumerable<SceneObject> found = World.Roots;
        foreach (string step in path.Split('/'))
        {
            string[] words = step.Split('#');
            var matches = found.SelectMany(node => node.Tree()).Where(node => node.IsActive && node.Name == words[0]).Distinct();
            found = words is [_, var number] && int.TryParse(number, out int index)
                ? matches.OrderByDescending(node => MathF.Round(node.Position.Y)).ThenBy(node => node.Position.X).Skip(index).Take(1)
                : matches;
        }
        return found;
    }
}
