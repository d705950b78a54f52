namespace Stage;

// One placement serves the canvas and the 3D scene: under a parent without size the anchored position is the local one.
// On the canvas a world position is in design units from the middle of the screen, y up; so is the pointer.
public sealed partial class SceneObject
{
    static readonly Vector2 Middle = new(0.5f);

    Vector2 anchorMin = Middle, anchorMax = Middle, pivot = Middle, anchoredPosition, sizeDelta, size;
    Vector3 localScale = Vector3.One;
    Vector3? localAngles = Vector3.Zero;
    Quaternion localRotation = Quaternion.Identity;
    Matrix4x4 localToWorld;
    float depth, pressure;
    bool hasMoved = true;

    /// <summary>Changing anchors or pivot keeps anchored position and size delta, so the rectangle jumps.</summary>
    public Vector2 AnchorMin { get => anchorMin; set { anchorMin = value; Reshaped(); } }
    public Vector2 AnchorMax { get => anchorMax; set { anchorMax = value; Reshaped(); } }
    public Vector2 Pivot { get => pivot; set { pivot = value; Reshaped(); } }

    /// <summary>How much larger the rectangle is than the span of its anchors.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set { sizeDelta = value; Refit(); } }

    /// <summary>The pivot's offset from its place between the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set { anchoredPosition = value; Moved(); } }
    public float AnchoredX { get => anchoredPosition.X; set => AnchoredPosition = anchoredPosition with { X = value }; }
    public float AnchoredY { get => anchoredPosition.Y; set => AnchoredPosition = anchoredPosition with { Y = value }; }

    /// <summary>Setting it keeps the pivot's place.</summary>
    public Vector2 Size { get => size; set => SizeDelta = value - AnchorSpan; }
    public float Width { get => size.X; set => SizeDelta = sizeDelta with { X = value - AnchorSpan.X }; }
    public float Height { get => size.Y; set => SizeDelta = sizeDelta with { Y = value - AnchorSpan.Y }; }

    /// <summary>The lower left corner's offset from its anchor; setting it leaves the other corner.</summary>
    public Vector2 OffsetMin { get => anchoredPosition - sizeDelta * pivot; set => SetOffsets(value, OffsetMax); }
    public Vector2 OffsetMax { get => anchoredPosition + sizeDelta * (Vector2.One - pivot); set => SetOffsets(OffsetMin, value); }

    /// <summary>The rectangle in the object's own space, whose origin is the pivot.</summary>
    public Rect Rect => new(-size * pivot, size);

    /// <summary>The pivot's place in the parent's space.</summary>
    public Vector3 LocalPosition
    {
        get => new(AnchorPoint + anchoredPosition, depth);
        set
        {
            depth = value.Z;
            AnchoredPosition = value.XY() - AnchorPoint;
        }
    }

    public float LocalX { get => LocalPosition.X; set => AnchoredX = value - AnchorPoint.X; }
    public float LocalY { get => LocalPosition.Y; set => AnchoredY = value - AnchorPoint.Y; }

    public Vector3 LocalScale { get => localScale; set { localScale = value; Moved(); } }

    /// <summary>The local scale, alike on all axes.</summary>
    public float Scale { get => localScale.X; set => LocalScale = new Vector3(value); }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            localAngles = null;
            Moved();
        }
    }

    /// <summary>Degrees about x, y and z, each read back from 0 up to 360.</summary>
    public Vector3 LocalAngles
    {
        get => localAngles ??= Geometry.ToAngles(localRotation);
        set
        {
            LocalRotation = Geometry.FromAngles(value);
            localAngles = Geometry.Wrap(value);
        }
    }

    /// <summary>The turn on the screen in degrees, counter-clockwise.</summary>
    public float Turn { get => LocalAngles.Z; set => LocalAngles = LocalAngles with { Z = value }; }

    public Vector3 Position
    {
        get => Parent?.ToWorld(LocalPosition) ?? LocalPosition;
        set => LocalPosition = Parent?.ToLocal(value) ?? value;
    }

    public Quaternion Rotation
    {
        get => Parent is null ? localRotation : Parent.Rotation * localRotation;
        set => LocalRotation = Parent is null ? value : Quaternion.Conjugate(Parent.Rotation) * value;
    }

    public Vector3 Angles { get => Geometry.ToAngles(Rotation); set => Rotation = Geometry.FromAngles(value); }
    public Vector3 Forward { get => Vector3.Transform(Vector3.UnitZ, Rotation); set => Rotation = Geometry.LookAlong(value); }
    public Vector3 WorldScale => Parent is null ? localScale : Parent.WorldScale * localScale;

    public ref readonly Matrix4x4 LocalToWorld
    {
        get
        {
            if (hasMoved) Place();
            return ref localToWorld;
        }
    }

    /// <summary>The upright box around the rectangle, in the world.</summary>
    public Rect WorldRect => RectIn(null);

    /// <summary>How far a button is pressed in, from 0 to 1. It shows, but leaves position and scale to whoever tweens them.</summary>
    internal float Pressure { get => pressure; set { pressure = value; Moved(); } }

    Vector2 AnchorSpan => Parent is null ? default : Parent.size * (anchorMax - anchorMin);
    Vector2 AnchorPoint => Parent is null ? default : Parent.size * (anchorMin + (anchorMax - anchorMin) * pivot - Parent.pivot);

    public Vector3 ToWorld(Vector3 local) => Vector3.Transform(local, LocalToWorld);
    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, LocalToWorld);

    /// <summary>Zero when the object is scaled to nothing.</summary>
    public Vector3 ToLocal(Vector3 world) => Matrix4x4.Invert(LocalToWorld, out var back) ? Vector3.Transform(world, back) : default;

    /// <summary>A point of the canvas in the object's own space; false when the object is scaled to nothing.</summary>
    public bool TryToLocal(Vector2 world, out Vector2 local)
    {
        ref readonly var m = ref LocalToWorld;
        bool possible = Matrix3x2.Invert(new Matrix3x2(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42), out var back);
        local = possible ? Vector2.Transform(world, back) : default;
        return possible;
    }

    /// <summary>Whether a point of the canvas lies in the rectangle.</summary>
    public bool Contains(Vector2 world) => TryToLocal(world, out var local) && Rect.Contains(local);

    /// <summary>The upright box around the rectangle in another object's space.</summary>
    public Rect RectIn(SceneObject? space)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int corner = 0; corner < 4; corner++)
        {
            var point = ToWorld(size * (new Vector2(corner & 1, corner >> 1) - pivot));
            space?.TryToLocal(point, out point);
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        return new Rect(min, max - min);
    }

    /// <summary>Sets the whole rectangle at once.</summary>
    public void SetRect(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 anchoredPosition, Vector2 sizeDelta)
    {
        this.anchorMin = anchorMin;
        this.anchorMax = anchorMax;
        this.pivot = pivot;
        this.anchoredPosition = anchoredPosition;
        this.sizeDelta = sizeDelta;
        Reshaped();
    }

    /// <summary>Covers the parent's rectangle, now and whenever that changes.</summary>
    public void FillParent() => SetRect(Vector2.Zero, Vector2.One, pivot, Vector2.Zero, Vector2.Zero);

    public void SetOffsets(Vector2 min, Vector2 max) => SetRect(anchorMin, anchorMax, pivot, min + (max - min) * pivot, max - min);

    void Reshaped()
    {
        Moved();
        Refit();
    }

    void Moved()
    {
        if (hasMoved) return; // then all below are marked too
        hasMoved = true;
        foreach (var child in ChildList) child.Moved();
    }

    void Refit()
    {
        var fitted = AnchorSpan + sizeDelta;
        if (fitted == size) return;
        size = fitted;
        Moved();
        for (int i = 0; i < ChildList.Count; i++) ChildList[i].Refit();
        Tell(Hook.Resized);
        Parent?.Tell(Hook.ChildrenChanged);
    }

    void Place()
    {
        var local = Matrix4x4.CreateScale(localScale);
        if (pressure != 0)
            local = Matrix4x4.CreateScale(1 - 0.04f * pressure, new Vector3(Rect.Center, 0))
                * Matrix4x4.CreateTranslation(0, -4 * pressure, 0) * local;
        if (!localRotation.IsIdentity) local *= Matrix4x4.CreateFromQuaternion(localRotation);
        local.Translation += LocalPosition;
        localToWorld = Parent is null ? local : local * Parent.LocalToWorld;
        hasMoved = false;
    }
}
