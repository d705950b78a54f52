/*
 * Reads the placement attributes of one element and later puts them on an object. Read stores one
 * attribute at a time, a later one replacing an earlier, and what is not written keeps its
 * default. Size may still be filled in after that, as the planner does for images. Apply changes
 * no field here, so one placement serves every copy that a plan builds.
 */
namespace Stage;

/// <summary>Where a template puts an object: the attributes that every named element has.</summary>
sealed class Placement
{
    /// <summary>
    /// Each word needs its case in Read, which passes over an unknown name without a mistake.
    /// </summary>
    public static readonly string[] Words = ["at", "size", "anchor", "pivot", "inset", "scale", "turn", "angles", "active", "layer"];

    /// <summary>
    /// The order is min x, min y, max x, max y, with 1 at the top; an axis stretches where min and
    /// max differ, so "fill-top" spans the width along the top edge.
    /// </summary>
    static readonly Dictionary<string, Vector4> Anchors = new()
    {
        ["top-left"] = new(0, 1, 0, 1),
        ["top"] = new(0.5f, 1, 0.5f, 1),
        ["top-right"] = new(1, 1, 1, 1),
        ["left"] = new(0, 0.5f, 0, 0.5f),
        ["center"] = new(0.5f),
        ["right"] = new(1, 0.5f, 1, 0.5f),
        ["bottom-left"] = new(0),
        ["bottom"] = new(0.5f, 0, 0.5f, 0),
        ["bottom-right"] = new(1, 0, 1, 0),
        ["fill"] = new(0, 0, 1, 1),
        ["fill-x"] = new(0, 0.5f, 1, 0.5f),
        ["fill-y"] = new(0.5f, 0, 0.5f, 1),
        ["fill-top"] = new(0, 1, 1, 1),
        ["fill-bottom"] = new(0, 0, 1, 0),
        ["fill-left"] = new(0, 0, 0, 1),
        ["fill-right"] = new(1, 0, 1, 1),
    };

    Vector4 anchors = new(0.5f), inset; // inset: left, top, right, bottom
    Vector3 at, angles, scale = Vector3.One;
    Vector2? pivot;
    bool active = true;
    int? layer;

    /// <summary>On an axis where the anchors stretch, the inset counts instead.</summary>
    public Vector2? Size { get; set; }

    public void Read(Setting setting)
    {
        string text = setting.Value;
        switch (setting.Name)
        {
            case "at": at = Values.Triple(text); break;
            case "size": Size = Values.Pair(text); break;
            case "anchor": anchors = ReadAnchors(text); break;
            // The anchor words work here too: "top-left" gives (0, 1) and "fill" gives (0.5, 0.5).
            case "pivot": pivot = Middle(ReadAnchors(text)); break;
            case "scale": scale = Values.Triple(text, z: 1); break;
            // Shares its field with "angles": written after it, this replaces only z; written
            // before it, this is lost.
            case "turn": angles.Z = Values.Numbers(text, 1)[0]; break;
            case "angles": angles = Values.Triple(text); break;
            case "active": active = (bool)Values.Parse(typeof(bool), text)!; break;
            case "layer": layer = (int)Values.Parse(typeof(int), text)!; break;
            case "inset":
                float[] sides = Values.Numbers(text, 1, 2, 4);
                // "10, 20" gives left 10, top 20, right 10, bottom 20.
                inset = sides.Length == 4 ? new Vector4(sides) : new Vector4(sides[0], sides[^1], sides[0], sides[^1]);
                break;
        }
    }

    public void Apply(SceneObject node)
    {
        Vector2 min = new(anchors.X, anchors.Y), max = new(anchors.Z, anchors.W);
        Vector2 center = pivot ?? Middle(anchors), position = at.XY(), delta = Size ?? default;
        // With "fill", an inset of "10, 20, 30, 40" and the pivot in the middle, delta.X is -40
        // and position.X is 10 - 40 * 0.5 = -10.
        if (min.X != max.X)
        {
            delta.X = -inset.X - inset.Z;
            position.X += inset.X + delta.X * center.X;
        }
        // The bottom inset shifts this axis, as y counts from the bottom: the same example gives
        // delta.Y -60 and position.Y 40 - 30 = 10.
        if (min.Y != max.Y)
        {
            delta.Y = -inset.Y - inset.W;
            position.Y += inset.W + delta.Y * center.Y;
        }
        if (at.Z != 0) node.LocalPosition = at;
        node.SetRect(min, max, center, position, delta);
        node.LocalScale = scale;
        if (angles != default) node.LocalAngles = angles;
        if (layer is { } number) node.Layer = number;
        node.SetActive(active);
    }

    static Vector2 Middle(Vector4 anchors) => new Vector2(anchors.X + anchors.Z, anchors.Y + anchors.W) / 2;

    static Vector4 ReadAnchors(string text)
    {
        if (Anchors.TryGetValue(text, out var named)) return named;
        // A lower-case start means that a word was intended, so the message lists the words
        // instead of asking for numbers.
        if (text is [>= 'a', ..])
            throw new FormatException($"expected numbers or one of {string.Join(", ", Anchors.Keys)}, found \"{text}\"");
        // Two numbers make a point, as the last two are then the first two again: "0.2, 0.8" gives
        // (0.2, 0.8, 0.2, 0.8).
        float[] numbers = Values.Numbers(text, 2, 4);
        return new Vector4(numbers[0], numbers[1], numbers[^2], numbers[^1]);
    }
}
