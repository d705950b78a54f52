using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>One value of a corner, as the shader reads it. Bytes come as 0 to 255 or, as shares, as 0 to 1.</summary>
public readonly record struct Field(int Offset, int Count, bool Bytes = false, bool Shares = false)
{
    /// <summary>Tells the bound corner buffer's layout; fields take the shader's places 0, 1, 2...</summary>
    internal static unsafe void Describe(GL gl, int size, ReadOnlySpan<Field> fields)
    {
        for (uint i = 0; i < fields.Length; i++)
        {
            var field = fields[(int)i];
            gl.EnableVertexAttribArray(i);
            var type = field.Bytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float;
            gl.VertexAttribPointer(i, field.Count, type, field.Shares, (uint)size, (void*)field.Offset);
        }
    }
}

/// <summary>Triangles that stay on the graphics card.</summary>
public sealed unsafe class Mesh : IDisposable
{
    readonly GL gl;
    readonly uint layout, corners, order;
    readonly int count;

    Mesh(GL gl, int count)
    {
        (this.gl, this.count) = (gl, count);
        (layout, corners, order) = (gl.GenVertexArray(), gl.GenBuffer(), gl.GenBuffer());
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, corners);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, order);
    }

    public static Mesh Create<T>(GL gl, ReadOnlySpan<T> corners, ReadOnlySpan<ushort> triangles, params ReadOnlySpan<Field> fields)
        where T : unmanaged
    {
        var mesh = new Mesh(gl, triangles.Length);
        gl.BufferData(BufferTargetARB.ArrayBuffer, corners, BufferUsageARB.StaticDraw);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, triangles, BufferUsageARB.StaticDraw);
        Field.Describe(gl, sizeof(T), fields);
        return mesh;
    }

    /// <summary>Draws with the shader in use.</summary>
    public void Draw()
    {
        gl.BindVertexArray(layout);
        gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedShort, null);
    }

    public void Dispose()
    {
        gl.DeleteVertexArray(layout);
        gl.DeleteBuffer(corners);
        gl.DeleteBuffer(order);
    }
}
