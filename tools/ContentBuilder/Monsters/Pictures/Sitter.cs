using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pembra.Content;

/// <summary>A monster holding still for its pictures. They are drawn without a graphics card, so every core can take some.</summary>
sealed class Sitter
{
    const float Fineness = 1.6f; // drawn this much finer and then shrunk, so that every edge is smooth
    const int FaceCell = 320;

    static readonly Vector3 Lamp = Vector3.Normalize(new(-0.5f, 0.75f, 0.85f)), Halfway = Vector3.Normalize(Lamp + Vector3.UnitZ);
    static readonly Vector3 Ink = new(0.05f, 0.03f, 0.08f), InkTint = new(0.2f, 0.14f, 0.22f);

    readonly Figure figure;
    readonly Surface skin, face;

    /// <summary>The whole monster, in its own units with y downwards.</summary>
    public SKRect Bounds { get; }

    public SKRect FaceBounds { get; }

    public Sitter(Figure figure, Surface skin, Surface face, float yaw, Action<Rig>? pose = null)
    {
        var rig = new Rig(figure);
        pose?.Invoke(rig);
        rig.Solve();
        var view = Matrix4x4.CreateRotationY(float.DegreesToRadians(yaw)) * Matrix4x4.CreateRotationX(float.DegreesToRadians(10));
        (this.figure, this.skin, this.face) = (figure, Posed(skin, rig, view), Posed(face, rig, view));
        (Bounds, FaceBounds) = (Around(this.skin), Around(this.face));
        CastShadows();
    }

    /// <summary>Draws the monster on a clear ground.</summary>
    /// <param name="frame">What the picture shows, in the units of <see cref="Bounds"/>.</param>
    /// <param name="line">The width of the ink line in pixels.</param>
    public SKImage Shoot(SKRect frame, SKSizeI size, float line, Mood mood = Mood.Calm)
    {
        var fine = new SKImageInfo((int)(size.Width * Fineness), (int)(size.Height * Fineness), SKColorType.Rgba8888, SKAlphaType.Premul);
        using var picture = new SKBitmap(fine);
        picture.Erase(SKColors.Transparent);
        float zoom = fine.Width / frame.Width;
        var depths = new DepthMap(fine.Width, fine.Height);
        var points = Array.ConvertAll(skin.Corners, corner => Place(corner.Position));
        depths.Lay(points, skin.Triangles);
        Draw(skin, points, false, (corner, _) => new(Light(corner, Painted(corner, zoom), shines: true), 1));

        // The far side of a slightly larger skin makes the ink line; set back, it keeps off shallow creases.
        var hull = Array.ConvertAll(skin.Corners, corner => Place(corner.Position + Outwards(corner.Normal) * (line * Fineness / zoom)));
        Draw(skin, hull, true, (corner, _) => new(Ink + corner.Color.AsVector3() * InkTint, 1));

        using var sheet = FaceSheet.Paint(figure.Face, FaceCell, mood);
        Draw(face, Array.ConvertAll(face.Corners, corner => Place(corner.Position)), false, (corner, under) =>
        {
            var ink = Sample(sheet, corner.Uv);
            return ink.W < 0.004f ? under : new Vector4(Light(corner, ink.AsVector3() / ink.W, shines: false), 1) * ink.W + under * (1 - ink.W);
        });

        using var shrunk = picture.Resize(size, new SKSamplingOptions(SKFilterMode.Linear));
        return SKImage.FromBitmap(shrunk);

        Vector3 Place(Vector3 point) => new((point.X - frame.Left) * zoom, (-point.Y - frame.Top) * zoom, point.Z);

        unsafe void Draw(Surface surface, Vector3[] at, bool fromBehind, Shade shade)
        {
            uint* pixels = (uint*)picture.GetPixels();
            int a = 0, b = 0, c = 0;
            DepthMap.Covered paint = (pixel, shares) =>
                pixels[pixel] = Pack(shade(Mix(surface.Corners[a], surface.Corners[b], surface.Corners[c], shares), Unpack(pixels[pixel])));
            for (int i = 0; i < surface.Triangles.Length; i += 3)
            {
                (a, b, c) = (surface.Triangles[i], surface.Triangles[i + 1], surface.Triangles[i + 2]);
                if (fromBehind) (b, c) = (c, b);
                depths.Cover(at[a], at[b], at[c], lay: fromBehind, paint);
            }
        }
    }

    delegate Vector4 Shade(SkinCorner corner, Vector4 under);

    static Vector3 Outwards(Vector3 normal) => new(normal.AsVector2() / MathF.Max(normal.AsVector2().Length(), 0.3f), -6);

    static Surface Posed(Surface surface, Rig rig, Matrix4x4 view) => surface with
    {
        Corners = Array.ConvertAll(surface.Corners, corner =>
        {
            Matrix4x4 bend = default;
            for (int shift = 0; shift < 32; shift += 8) bend += rig.Matrices[corner.Bones >> shift & 255] * ((corner.Weights >> shift & 255) / 255f);
            bend *= view;
            return corner with { Position = Vector3.Transform(corner.Position, bend), Normal = Vector3.TransformNormal(corner.Normal, bend) };
        }),
    };

    static SKRect Around(Surface surface)
    {
        var points = surface.Corners.Select(corner => corner.Position);
        Vector3 min = points.Aggregate(Vector3.Min), max = points.Aggregate(Vector3.Max);
        return new(min.X, -max.Y, max.X, -min.Y);
    }

    /// <summary>Notes at every corner how much of the lamp is hidden from it. The skin has no other use for its Uv.</summary>
    void CastShadows()
    {
        const int size = 384;
        var toLamp = Matrix4x4.CreateLookTo(Vector3.UnitY * 1.4f, -Lamp, Vector3.UnitY)
            * Matrix4x4.CreateScale(size / 6f, -size / 6f, 1)
            * Matrix4x4.CreateTranslation(size / 2f, size / 2f, 0);
        var seen = new DepthMap(size, size);
        seen.Lay(Array.ConvertAll(skin.Corners, corner => Vector3.Transform(corner.Position, toLamp)), skin.Triangles);
        foreach (ref var corner in skin.Corners.AsSpan())
        {
            var at = Vector3.Transform(corner.Position + corner.Normal * 0.05f, toLamp);
            int hidden = 0;
            for (int tap = 0; tap < 49; tap++)
                if (seen[(int)at.X + tap % 7 - 3, (int)at.Y + tap / 7 - 3] > at.Z + 0.07f) hidden++;
            corner.Uv = new(hidden / 49f);
        }
    }

    static SkinCorner Mix(in SkinCorner a, in SkinCorner b, in SkinCorner c, Vector3 shares) => new()
    {
        Normal = a.Normal * shares.X + b.Normal * shares.Y + c.Normal * shares.Z,
        Color = a.Color * shares.X + b.Color * shares.Y + c.Color * shares.Z,
        Paint = a.Paint * shares.X + b.Paint * shares.Y + c.Paint * shares.Z,
        Uv = a.Uv * shares.X + b.Uv * shares.Y + c.Uv * shares.Z,
    };

    static Vector3 Painted(in SkinCorner corner, float zoom) =>
        Vector3.Lerp(corner.Paint.AsVector3(), corner.Color.AsVector3(), Step(-1 / zoom, 1 / zoom, corner.Paint.W));

    /// <summary>The toon light of the live models, with the shadows that they cannot afford.</summary>
    Vector3 Light(in SkinCorner corner, Vector3 color, bool shines)
    {
        var normal = Vector3.Normalize(corner.Normal);
        float lit = Vector3.Dot(normal, Lamp) * 0.5f + 0.5f, open = corner.Color.W;
        float full = Step(0.46f, 0.58f, lit) * (shines ? 1 - 0.75f * Step(0.2f, 0.8f, corner.Uv.X) : 1);
        var shade = Vector3.Lerp(new(0.62f, 0.54f, 0.78f), new(0.82f, 0.74f, 0.88f), Step(0.16f, 0.34f, lit));
        var result = color * Vector3.Lerp(shade, new Vector3(0.97f, 0.95f, 0.93f) + new Vector3(0.1f * lit), full);
        if (!shines) return result;

        float edge = 1 - MathF.Max(normal.Z, 0), glint = MathF.Max(Vector3.Dot(normal, Halfway), 0);
        result *= Vector3.Lerp(new(0.56f, 0.44f, 0.62f), Vector3.One, Step(0.05f, 0.85f, open));
        result = Vector3.Lerp(result, color * 1.1f + new Vector3(0.08f), figure.Jelly * (0.3f + 0.5f * edge) * (1 - 0.35f * full));
        result += figure.Rim * (Step(0.58f, 0.82f, edge) * Step(-0.3f, 0.6f, normal.Y + 0.5f * normal.X) * 0.3f * open);
        return result + new Vector3((Step(0.984f, 0.991f, glint) * 0.55f + Step(0.8f, 1.05f, glint) * 0.14f) * figure.Gloss * full);
    }

    static Vector4 Sample(SKBitmap sheet, Vector2 uv)
    {
        var pixels = MemoryMarshal.Cast<byte, uint>(sheet.GetPixelSpan());
        var at = Vector2.Clamp(uv * new Vector2(FaceCell, FaceCell * FaceSheet.Rows), Vector2.Zero, new(FaceCell - 2, FaceCell * FaceSheet.Rows - 2));
        int first = (int)at.Y * FaceCell + (int)at.X;
        var share = at - Vector2.Truncate(at);
        return Vector4.Lerp(
            Vector4.Lerp(Unpack(pixels[first]), Unpack(pixels[first + 1]), share.X),
            Vector4.Lerp(Unpack(pixels[first + FaceCell]), Unpack(pixels[first + FaceCell + 1]), share.X),
            share.Y);
    }

    static float Step(float from, float to, float value)
    {
        float share = Math.Clamp((value - from) / (to - from), 0, 1);
        return share * share * (3 - 2 * share);
    }

    static Vector4 Unpack(uint pixel) => new Vector4(pixel & 255, pixel >> 8 & 255, pixel >> 16 & 255, pixel >> 24) / 255;

    static uint Pack(Vector4 color)
    {
        color = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 255 + new Vector4(0.5f);
        return (uint)color.X | (uint)color.Y << 8 | (uint)color.Z << 16 | (uint)color.W << 24;
    }
}
