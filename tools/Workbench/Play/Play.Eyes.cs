using Stage.Screen;

namespace Pembra.Bench;

public sealed partial class Play
{
    /// <summary>Whether a text on the screen holds these words.</summary>
    public bool Sees(string words) => ShownTexts().Any(label => label.text.Contains(words));

    public Play UntilSees(string words, float seconds = 10) => Until(() => Sees(words), seconds, $"the words \"{words}\"");

    public bool Shows<T>() where T : class => World.Find<T>() != null;

    /// <summary>Waits until such a component is on an active object.</summary>
    public T Find<T>(float seconds = 10) where T : class
    {
        Until(Shows<T>, seconds, $"a {typeof(T).Name}");
        return World.Find<T>()!;
    }

    /// <summary>Those on active objects, from the top left.</summary>
    public List<T> All<T>() where T : Component =>
    [
        .. World.Roots.SelectMany(root => root.GetAllInChildren<T>(hiddenToo: false))
            .OrderByDescending(found => MathF.Round(found.Node.Position.Y)).ThenBy(found => found.Node.Position.X),
    ];

    /// <summary>A sight of the journey: <c>./test --pictures DIR</c> writes it there; otherwise it costs nothing.</summary>
    public Play Look(string name)
    {
        if (Environment.GetEnvironmentVariable("PEMBRA_PICTURES") is { Length: > 0 } folder)
            Snapshot.Save(Path.Join(folder, name + ".png"));
        return this;
    }

    /// <summary>All that takes a touch and that a finger could reach now.</summary>
    public List<SceneObject> WithinReach() =>
        [.. All<Component>().Where(part => part is IClickHandler or IPressHandler).Select(part => part.Node).Distinct().Where(CanTap)];

    /// <summary>What can be read and what can be tapped now.</summary>
    public string Describe()
    {
        var tappable = WithinReach().Select(node => $"{node.Parent?.Name}/{node.Name}").Distinct();
        return $"Views: {string.Join(", ", All<BaseView>().Select(view => view.GetType().Name).Distinct())}\n"
            + $"Texts: {string.Join(" | ", ShownTexts().Select(label => label.text.ReplaceLineEndings(" ")))}\n"
            + $"Too small: {string.Join(" | ", SmallPrint())}\n"
            + $"Within reach: {string.Join(", ", tappable)}";
    }

    public static IEnumerable<Text> ShownTexts() => World.Roots
        .SelectMany(root => root.GetAllInChildren<Text>(hiddenToo: false))
        .Where(label => label is { IsLive: true, text.Length: > 0, Alpha: > 0 } && !IsFadedOut(label.Node));

    /// <summary>The texts that had to shrink, or are scaled, below what can be read; each with the size that it is drawn in.</summary>
    public static IEnumerable<string> SmallPrint() =>
        from label in ShownTexts()
        where label.Shown.Letters.Length > 0
        let size = MathF.Round(label.Shown.Letters[0].Size * ScaleOnCanvas(label.Node))
        where size is > 0 and < Text.SmallestLegible
        select $"{label.Node.Name} {size}: {label.text.ReplaceLineEndings(" ")}";

    static float ScaleOnCanvas(SceneObject node) => node.Parent is null ? 1 : MathF.Abs(node.LocalScale.Y) * ScaleOnCanvas(node.Parent);

    static bool IsFadedOut(SceneObject? node) => node != null && (node.Get<CanvasGroup>() is { Alpha: 0 } || IsFadedOut(node.Parent));
}
