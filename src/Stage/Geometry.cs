namespace Stage;

/// <summary>Angles in degrees, in a space with x to the right, y up and z into the screen.</summary>
public static class Geometry
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    public static Vector2 XY(this Vector3 point) => new(point.X, point.Y);

    /// <summary>The unit vector, or zero for a vector too short to have a direction.</summary>
    public static Vector3 Direction(this Vector3 vector)
    {
        float length = vector.Length();
        return length > 1e-5f ? vector / length : Vector3.Zero;
    }

    /// <summary>Turns about z, then x, then y.</summary>
    public static Quaternion FromAngles(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y * ToRadians, angles.X * ToRadians, angles.Z * ToRadians);

    /// <summary>Each angle from 0 up to 360.</summary>
    public static Vector3 ToAngles(Quaternion rotation)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        float pitch = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        var (yaw, roll) = MathF.Abs(m.M32) < 0.99999f
            ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22))
            : (MathF.Atan2(-m.M13, m.M11), 0);
        return Wrap(new Vector3(pitch, yaw, roll) * ToDegrees);
    }

    public static Vector3 Wrap(Vector3 angles) => new(Wrap(angles.X), Wrap(angles.Y), Wrap(angles.Z));

    public static float Wrap(float angle)
    {
        float wrapped = angle - 360 * MathF.Floor(angle / 360);
        return wrapped < 360 ? wrapped : 0; // rounding may bring a tiny negative angle up to 360
    }

    /// <summary>The shortest turn from one angle to another, from -180 to 180.</summary>
    public static float TurnBetween(float from, float to) => Wrap(to - from + 180) - 180;

    /// <summary>The upright rotation whose forward points along <paramref name="direction"/>.</summary>
    public static Quaternion LookAlong(Vector3 direction) => Quaternion.CreateFromYawPitchRoll(
        MathF.Atan2(direction.X, direction.Z), MathF.Atan2(-direction.Y, new Vector2(direction.X, direction.Z).Length()), 0);

    public static float AngleBetween(Vector3 a, Vector3 b) =>
        MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)) * ToDegrees;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        float distance = Vector3.Distance(from, to);
        bool arrives = distance <= step || distance == 0;
        return arrives ? to : from + (to - from) * (step / distance);
    }

    /// <summary>Turns the direction along its arc and blends the length. Opposite directions turn about the vertical.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        float angle = AngleBetween(from, to);
        if (share == 1) return to;
        if (angle < 0.01f || from.Length() < 1e-5f || to.Length() < 1e-5f) return Vector3.Lerp(from, to, share);

        var axis = angle > 179.99f ? Vector3.UnitY : Vector3.Normalize(Vector3.Cross(from, to));
        var direction = Vector3.Transform(from.Direction(), Quaternion.CreateFromAxisAngle(axis, angle * share * ToRadians));
        return direction * float.Lerp(from.Length(), to.Length(), share);
    }
}
