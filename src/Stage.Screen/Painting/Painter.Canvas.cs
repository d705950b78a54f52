/*
 * Paints a canvas by walking its tree. PaintTree multiplies the opacity on the way down and paints
 * a node's graphic and renderers, then its children, through PaintMasked if the node has a live
 * mask, and a model last. PaintGraphic hands images and texts to their painters. Box and ToSurface
 * carry a node to the surface, and Bounds lets images and masked children outside the clip be
 * skipped.
 */
using SkiaSharp;

namespace Stage.Screen;

// One canvas: parents before children, siblings in their order.
public sealed partial class Painter
{
    /// <summary>
    /// Both grey shaders append a statement that sets color.rgb from light. Grey tints the middle
    /// tones: an opaque light of 0.5 becomes 0.515, 0.46, 0.65, while black and white get no tint.
    /// </summary>
    const string Lightness = "color = texture(picture, uv) * ink; float light = dot(color.rgb, vec3(0.3, 0.59, 0.11));";

    Shader? grey, colorless;

    // Its darker tones lean to violet, as the ink does: a neutral grey looks dirty among the colours.
    Shader Grey => grey ??= Batch.NewShader(Lightness + "color.rgb = light + vec3(0.03, -0.08, 0.3) * min(light, color.a - light);");

    void PaintTree(SceneObject node, float alpha)
    {
        alpha *= OwnAlpha(node);
        if (alpha <= 0) return;

        var mask = node.Mask is { IsLive: true } live ? live : null;
        if (node.Graphic is { IsLive: true } graphic && mask?.ShowsGraphic != false) PaintGraphic(graphic, alpha);
        Model? model = null;
        // Renderers that leave their place are drawn by PaintCanvases between the canvases; drawn
        // here too, they would show twice.
        if (node.ComponentList.Count > (node.Graphic is null ? 0 : 1))
            foreach (var component in node.ComponentList)
                if (component is Model { IsLive: true } standing) model = standing;
                else if (component is Renderer { IsLive: true } renderer && !LeavesItsPlace(renderer)) Draw(renderer, canvasView, alpha);

        if (mask is null) PaintChildren(node, alpha);
        else if (node.ChildList.Count > 0) PaintMasked(mask, alpha);
        if (model != null) Draw(model, canvasView, alpha); // after its children, so that it stands on its shadow
    }

    void PaintChildren(SceneObject node, float alpha)
    {
        // A child with a live canvas of its own is left out, since PaintCanvases starts a tree
        // there.
        foreach (var child in node.ChildList)
            if (child is { IsActive: true, Canvas: not { IsLive: true } }) PaintTree(child, alpha);
    }

    void PaintMasked(Mask mask, float alpha)
    {
        var box = Box(mask.Node);
        var bounds = Bounds(box, mask.Node.Size);
        if (!bounds.IntersectsWith(Batch.Clip)) return;

        // Bounds fits an unturned rectangle exactly, so the clip alone will do. A shape would
        // cause a window's frame to be painted aside and copied.
        bool needsShape = mask.Shaped || box.M12 != 0 || box.M21 != 0;
        Batch.PushClip(bounds);
        if (needsShape) PaintShape(mask, box, opens: true);
        PaintChildren(mask.Node, alpha);
        if (needsShape) PaintShape(mask, box, opens: false);
        Batch.PopClip();
    }

    void PaintShape(Mask mask, in Matrix3x2 box, bool opens)
    {
        Batch.BeginShape(opens);
        // The mask is drawn at alpha 1 because the group's opacity is already applied to the
        // children.
        if (mask.Shaped && mask.Node.Graphic is Image { Sprite: not null } image) images.Draw(image, box, 1);
        else Batch.Draw(Batch.White, SKRect.Create(1, 1), Matrix3x2.CreateScale(mask.Node.Size) * box);
        Batch.EndShape();
    }

    void PaintGraphic(Graphic graphic, float alpha)
    {
        try
        {
            // With a bottom colour the image may show even where its own colour is clear.
            if (graphic is Image { Sprite: not null } image && (image.Alpha > 0 || image.BottomColor != null))
            {
                var box = Box(image.Node);
                if (!Bounds(box, image.Node.Size).IntersectsWith(Batch.Clip)) return;
                Batch.Use(image.Grey ? Grey : null);
                images.Draw(image, box, alpha);
            }
            else if (graphic is Text { text.Length: > 0, Alpha: > 0 } text)
            {
                Batch.Use(text.Grey ? Grey : null);
                (texts ??= new(Batch)).Draw(text, ToSurface(text.Node), alpha);
            }
        }
        catch (Exception error)
        {
            GiveUp(graphic, error);
        }
    }

    Matrix3x2 ToSurface(SceneObject node)
    {
        // World y runs up from the canvas's middle, surface y down from its top left corner: on a
        // 1000 by 600 canvas, (100, 50) lands at (600, 250).
        ref readonly var m = ref node.LocalToWorld;
        return new(m.M11, -m.M12, m.M21, -m.M22, canvasView.Size.X / 2 + m.M41, canvasView.Size.Y / 2 - m.M42);
    }

    /// <summary>Carries lengths from the rectangle's top left corner, y down, to the surface.</summary>
    Matrix3x2 Box(SceneObject node) =>
        new Matrix3x2(1, 0, 0, -1, -node.Width * node.Pivot.X, node.Height * (1 - node.Pivot.Y)) * ToSurface(node);

    static SKRect Bounds(in Matrix3x2 box, Vector2 size)
    {
        Vector2 right = new Vector2(box.M11, box.M12) * size.X, down = new Vector2(box.M21, box.M22) * size.Y;
        // Half the summed absolute sides reaches the farthest corner: a square of 100 turned by 45
        // degrees reaches 70.7 each way from its middle.
        Vector2 middle = box.Translation + (right + down) / 2, reach = (Vector2.Abs(right) + Vector2.Abs(down)) / 2;
        return new(middle.X - reach.X, middle.Y - reach.Y, middle.X + reach.X, middle.Y + reach.Y);
    }
}
