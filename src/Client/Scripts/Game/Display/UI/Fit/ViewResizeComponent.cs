/*
 * Sets the width, and the height if one is given, at creation. The scaling type keeps its width
 * there, except on a tall screen, and is rescaled in Started when FixedWidth exceeds the screen
 * width.
 */
namespace Pembra;

public enum ViewResizeType { ABS_TYPE, FIXED_TYPE, FIXED_PERCENT_TYPE, FIXED_SCALE_BOTH_HEIGHT_WIDTH }

/// <summary>Fits its object's width to the screen's, by resizing or by scaling it.</summary>
public class ViewResizeComponent : Component
{
    const int Keep = -1;

    public int height = Keep;
    public float percent = 1;
    public int offset;
    public float offsetY;
    public ViewResizeType resizeType;

    protected override void Created()
    {
        Node.Width = Globals.LScreenFlag ? Globals.Width : resizeType switch
        {
            ViewResizeType.ABS_TYPE => Globals.Width - offset,
            ViewResizeType.FIXED_TYPE => Globals.FixedWidth - offset,
            ViewResizeType.FIXED_PERCENT_TYPE => (int)(percent * Globals.FixedWidth) - offset,
            _ => Node.Width,
        };
        if (height != Keep) Node.Height = height;
    }

    protected override void Started()
    {
        if (resizeType != ViewResizeType.FIXED_SCALE_BOTH_HEIGHT_WIDTH || Globals.FixedWidth <= Globals.Width) return;

        float scale = (float)Globals.FixedWidth / Globals.Width;
        var top = new Vector2(0.5f, 1);
        // Taken before the pivot changes, so that an unscaled object stays where it was: from a
        // centred pivot at height 600, the position rises by 300.
        var position = Node.LocalPosition.XY() + (top - Node.Pivot) * Node.Size + new Vector2(0, offsetY);
        Node.Pivot = top;
        Node.LocalPosition = new(position, 0);
        Node.LocalScale = new(scale, scale, Node.LocalScale.Z);
        // Dividing undoes the scale for the height: 600 at scale 1.2 becomes 500, which shows as
        // 600.
        Node.Height = (Node.Height + offsetY) / scale;
    }
}
