/*
 * Marks the graphic under the pointer with a veil and writes facts about it on a sheet, anew in
 * each LateFrame. Describe turns the object found into text, while the frame time and draw calls
 * come from Host, and stay blank as long as none is set.
 */
using Stage.Screen;

namespace Pembra.Bench;

/// <summary>Names the template, the object and the components under the pointer, and what a frame costs.</summary>
public class Overlay : Component
{
    public SceneObject Veil = null!, Sheet = null!;
    public Text Facts = null!;

    public Host? Host { get; set; }

    protected override void LateFrame()
    {
        // Leaves out the overlay's own canvas, or it would find its veil and sheet. Of several
        // hits the last is taken as the topmost.
        var found = Canvas.All.Where(canvas => canvas.Node != Node)
            .SelectMany(canvas => canvas.Node.GetAllInChildren<Graphic>(hiddenToo: false))
            .LastOrDefault(graphic => graphic.Alpha > 0 && graphic.Node.Contains(Pointer.Position))?.Node;
        var box = found?.WorldRect ?? default;
        Veil.AnchoredPosition = box.Center;
        Veil.Size = box.Size;
        // Keeps the sheet away from the pointer: for Y below 0 it moves by the free height, say
        // 1000 - 300 = 700, and otherwise rests at 0.
        Sheet.AnchoredY = Pointer.Position.Y < 0 ? Node.Height - Sheet.Height : 0;
        Facts.text = $"{Host?.FrameWork.TotalMilliseconds:0.0} ms, {Host?.DrawCalls} draw calls, {World.ObjectCount} objects\n{Describe(found)}";
    }

    static string Describe(SceneObject? node)
    {
        if (node is null) return "";
        // Climbs to the nearest object that came from a template, or to the very top if there is
        // none.
        var root = node;
        while (root is { Template: null, Parent: { } parent }) root = parent;
        // The root's path is cut off the node's: for A/B and A/B/C, "/C" remains behind the root's
        // name.
        return $"""
            Template: {root.Template}
            Object: {root.Name}{node.Path[root.Path.Length..]}, at {node.AnchoredX:0},{node.AnchoredY:0}, size {node.Width:0},{node.Height:0}
            Components: {string.Join(", ", node.Components.Select(component => component.GetType().Name))}
            Touches go to: {Canvas.HitTest(Pointer.Position)?.Node.Name}
            """;
    }
}
