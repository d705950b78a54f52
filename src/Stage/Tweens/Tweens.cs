/*
 * Builds tweens for single properties of nodes, graphics, groups, images, sliders and labels by
 * giving Tween.To or ShakeTween a getter, a setter, an end or strength, and a length in seconds. A
 * tween enters the running list in its constructor, so it plays from the next pass without a
 * further call; the result is for chaining options or for nesting in a sequence. The getter is
 * read at the first step and not at creation, so a delayed tween starts from the value found then.
 * The object passed first is the owner, and its destruction ends the tween.
 */
namespace Stage;

/// <summary>The tweens of objects and widgets: <c>Node.TweenScale(1, 0.2f).From(0.9f).Eased(Ease.OutBack)</c>.</summary>
public static class Tweens
{
    /// <summary>
    /// Add the members before the next tween pass: an empty sequence has length 0, so that pass
    /// would end it and drop it from the running list.
    /// </summary>
    public static Sequence Sequence(this IMortal owner) => new(owner);

    /// <summary>
    /// Each step sets all three axes, so of two such tweens running on one node the one created
    /// later wins.
    /// </summary>
    public static Tween TweenPosition(this SceneObject node, Vector3 end, float seconds) =>
        Tween.To(node, () => node.Position, value => node.Position = value, end, seconds);

    public static Tween TweenLocalPosition(this SceneObject node, Vector3 end, float seconds) =>
        Tween.To(node, () => node.LocalPosition, value => node.LocalPosition = value, end, seconds);

    /// <summary>
    /// The number travels in all four parts of a Vector4 and comes back from X, so From, Relative
    /// and Snapped work as they do for vectors.
    /// </summary>
    public static Tween TweenLocalX(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.LocalX, value => node.LocalX = value, end, seconds);

    public static Tween TweenLocalY(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.LocalY, value => node.LocalY = value, end, seconds);

    /// <summary>
    /// From gives both axes the same number here; to start only one of them elsewhere, use
    /// TweenAnchoredX or TweenAnchoredY.
    /// </summary>
    public static Tween TweenAnchored(this SceneObject node, Vector2 end, float seconds) =>
        Tween.To(node, () => node.AnchoredPosition, value => node.AnchoredPosition = value, end, seconds);

    public static Tween TweenAnchoredX(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.AnchoredX, value => node.AnchoredX = value, end, seconds);

    public static Tween TweenAnchoredY(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.AnchoredY, value => node.AnchoredY = value, end, seconds);

    /// <summary>
    /// Each axis starts from its own value: from (1, 2, 1) towards 2, X and Z grow while Y stays.
    /// </summary>
    public static Tween TweenScale(this SceneObject node, float end, float seconds) => node.TweenScale(new Vector3(end), seconds);

    public static Tween TweenScale(this SceneObject node, Vector3 end, float seconds) =>
        Tween.To(node, () => node.LocalScale, value => node.LocalScale = value, end, seconds);

    /// <summary>
    /// The setter reads the scale again at each step and replaces X alone, so this can run beside
    /// TweenScaleY without undoing it.
    /// </summary>
    public static Tween TweenScaleX(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.LocalScale.X, value => node.LocalScale = node.LocalScale with { X = value }, end, seconds);

    public static Tween TweenScaleY(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.LocalScale.Y, value => node.LocalScale = node.LocalScale with { Y = value }, end, seconds);

    /// <summary>From the present turn, read between -180 and 180; use <see cref="Tween.Relative"/> for spins.</summary>
    public static Tween TweenTurn(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => Geometry.TurnBetween(0, node.Turn), value => node.Turn = value, end, seconds);

    public static Tween TweenWidth(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.Width, value => node.Width = value, end, seconds);

    public static Tween TweenHeight(this SceneObject node, float end, float seconds) =>
        Tween.To(node, () => node.Height, value => node.Height = value, end, seconds);

    /// <param name="randomness">In degrees; 0 swings straight back and forth.</param>
    public static Tween ShakePosition(this SceneObject node, float seconds, Vector3 strength, int swings = 10, float randomness = 90) =>
        new ShakeTween(node, () => node.LocalPosition, value => node.LocalPosition = value, seconds, strength, swings, randomness);

    /// <summary>
    /// The offsets are added to the scale read at the first step. With 10 swings they shrink from
    /// full size by a tenth each time, down to 0.1 and then 0, so the scale ends where it began.
    /// </summary>
    public static Tween ShakeScale(this SceneObject node, float seconds, Vector3 strength, int swings = 10, float randomness = 90) =>
        new ShakeTween(node, () => node.LocalScale, value => node.LocalScale = value, seconds, strength, swings, randomness);

    public static Tween TweenAlpha(this Graphic graphic, float end, float seconds) =>
        Tween.To(graphic, () => graphic.Alpha, value => graphic.Alpha = value, end, seconds);

    public static Tween TweenAlpha(this CanvasGroup group, float end, float seconds) =>
        Tween.To(group, () => group.Alpha, value => group.Alpha = value, end, seconds);

    public static Tween TweenColor(this Graphic graphic, Color end, float seconds) =>
        Tween.To(graphic, () => graphic.Color, value => graphic.Color = value, end, seconds);

    public static Tween TweenFill(this Image image, float end, float seconds) =>
        Tween.To(image, () => image.FillAmount, value => image.FillAmount = value, end, seconds);

    public static Tween TweenValue(this Slider slider, float end, float seconds) =>
        Tween.To(slider, () => slider.Value, value => slider.Value = value, end, seconds);

    /// <summary>Types a line out evenly. It is laid out whole from the start, so no word jumps to the next line.</summary>
    public static Tween TweenText(this Text label, string line, float seconds) =>
        Tween.Between(label, 0, 1, seconds, share =>
        {
            // Set in the step and not at creation, so the old line stays up through a delay or the
            // earlier members of a sequence.
            label.text = line;
            // The ease is linear, so a step at 0.5 of 2 seconds gives 0.25; a rewind sets 0 again.
            label.Revealed = share;
        }).Eased(Ease.Linear);
}
