using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>A corner of a posed model as the viewer sees it: canvas units, y up, z towards them.</summary>
readonly record struct BentCorner(Vector3 Position, Vector3 Normal);

/// <summary>What a corner keeps however its model is posed, as the graphics card reads it.</summary>
readonly record struct Dye(uint Color, Vector4 Paint, Vector2 Uv)
{
    public static Dye Of(SkinCorner corner)
    {
        var color = Vector4.Round(Vector4.Clamp(corner.Color, Vector4.Zero, Vector4.One) * 255);
        return new((uint)color.X | (uint)color.Y << 8 | (uint)color.Z << 16 | (uint)color.W << 24, corner.Paint, corner.Uv);
    }
}

/// <summary>
/// A surface whose colours stay on the graphics card. It is bent here and sends only the triangles that can be seen:
/// drawing in software would do both on one core, and several times as slowly.
/// </summary>
sealed unsafe class Mesh : IDisposable
{
    // A triangle on the far side shows as part of the ink line only while a corner's normal points back by less than this.
    const float RimDepth = 0.6f;

    readonly GL gl;
    readonly Surface surface;
    readonly uint layout, colors, places, order;
    readonly ushort[] chosen;

    public int CornerCount => surface.Corners.Length;

    public Mesh(GL gl, Surface surface)
    {
        this.gl = gl;
        this.surface = surface;
        chosen = new ushort[surface.Triangles.Length];
        layout = gl.GenVertexArray();
        colors = gl.GenBuffer();
        places = gl.GenBuffer();
        order = gl.GenBuffer();
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, order);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, places);
        Field.Describe(gl, sizeof(BentCorner), new Field(0, 0, 3), new Field(1, 12, 3));
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, colors);
        gl.BufferData<Dye>(BufferTargetARB.ArrayBuffer, Array.ConvertAll(surface.Corners, Dye.Of), BufferUsageARB.StaticDraw);
        Field.Describe(gl, sizeof(Dye), new Field(2, 0, 4, Bytes: true), new Field(3, 4, 4), new Field(4, 20, 2));
    }

    /// <summary>Moves each corner with its bones, and returns the box around them all.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public Rect Bend(ReadOnlySpan<Matrix4x4> bones, Span<BentCorner> bent)
    {
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        for (int i = 0; i < bent.Length; i++)
        {
            ref readonly var corner = ref surface.Corners[i];
            Vector3 position = default, normal = default;
            for (uint weights = corner.Weights, numbers = corner.Bones; weights != 0; weights >>= 8, numbers >>= 8)
            {
                float weight = (byte)weights * (1f / 255);
                position += Vector3.Transform(corner.Position, bones[(byte)numbers]) * weight;
                normal += Vector3.TransformNormal(corner.Normal, bones[(byte)numbers]) * weight;
            }
            bent[i] = new(position, normal / (normal.Length() + 1e-6f));
            least = Vector3.MinNative(least, position);
            most = Vector3.MaxNative(most, position);
        }
        return new(least.XY(), (most - least).XY());
    }

    /// <summary>Draws the triangles that face the viewer, with the shader in use.</summary>
    public void DrawFront(ReadOnlySpan<BentCorner> bent)
    {
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, places);
        gl.BufferData(BufferTargetARB.ArrayBuffer, bent, BufferUsageARB.StreamDraw);
        Draw(ChooseFront(bent));
    }

    /// <summary>Draws the triangles around the silhouette, of the corners whose front was just drawn.</summary>
    public void DrawRim(ReadOnlySpan<BentCorner> bent) => Draw(ChooseRim(bent));

    public void Dispose()
    {
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffers([colors, places, order]);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    int ChooseFront(ReadOnlySpan<BentCorner> bent)
    {
        var all = surface.Triangles;
        int count = 0;
        for (int i = 0; i < all.Length; i += 3)
        {
            ushort a = all[i], b = all[i + 1], c = all[i + 2];
            chosen[count] = a;
            chosen[count + 1] = b;
            chosen[count + 2] = c;
            Vector3 side = bent[b].Position - bent[a].Position, other = bent[c].Position - bent[a].Position;
            count += side.X * other.Y > side.Y * other.X ? 3 : 0;
        }
        return count;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    int ChooseRim(ReadOnlySpan<BentCorner> bent)
    {
        var all = surface.Triangles;
        int count = 0;
        for (int i = 0; i < all.Length; i += 3)
        {
            ushort a = all[i], b = all[i + 1], c = all[i + 2];
            chosen[count] = a;
            chosen[count + 1] = b;
            chosen[count + 2] = c;
            float nearest = float.MaxNative(bent[a].Normal.Z, float.MaxNative(bent[b].Normal.Z, bent[c].Normal.Z));
            float furthest = float.MinNative(bent[a].Normal.Z, float.MinNative(bent[b].Normal.Z, bent[c].Normal.Z));
            count += nearest > -RimDepth & furthest < 0.1f ? 3 : 0;
        }
        return count;
    }

    void Draw(int count)
    {
        gl.BufferData<ushort>(BufferTargetARB.ElementArrayBuffer, chosen.AsSpan(0, count), BufferUsageARB.StreamDraw);
        gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedShort, null);
    }
}
