namespace Stage;

/// <summary>A picture standing or lying in space: a layer of the scenery, a shadow, a part of an effect.</summary>
/// <example><code>&lt;SpriteRenderer Sprite="circle" Size="2,2" Facing="Lying" Glow="1" Order="-5" /&gt;</code></example>
public class SpriteRenderer : PictureRenderer
{
    /// <summary>In its object's units. A side that is 0 follows from the other by the sprite's proportions.</summary>
    public Vector2 Size = new(1, 0);

    /// <summary>The point of the picture that lies on the object, from (0, 0) bottom left to (1, 1) top right.</summary>
    public Vector2 Pivot = new(0.5f);

    public Facing Facing;

    /// <summary>
    /// Copies side by side, as many to the left as to the right: an odd number. Scrolling scenery moves by less than one.
    /// </summary>
    public int Repeat = 1;

    /// <summary>Pages of the flip book a second.</summary>
    public float Fps = 12;

    public bool FlipX;

    public Vector2 FullSize
    {
        get
        {
            float aspect = Sprite is null ? 1 : Sprite.Size.X / Sprite.Size.Y;
            return new(Size.X != 0 ? Size.X : Size.Y * aspect, Size.Y != 0 ? Size.Y : Size.X / aspect);
        }
    }
}
