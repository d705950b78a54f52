using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>One value of a corner, as the shader reads it: so many floats, or bytes that come as 0 to 1.</summary>
readonly record struct Field(uint Place, int Offset, int Count, bool Bytes = false)
{
    /// <summary>Tells the layout of the corner buffer that is bound.</summary>
    public static unsafe void Describe(GL gl, int size, params ReadOnlySpan<Field> fields)
    {
        foreach (var field in fields)
        {
            gl.EnableVertexAttribArray(field.Place);
            var type = field.Bytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float;
            gl.VertexAttribPointer(field.Place, field.Count, type, field.Bytes, (uint)size, (void*)field.Offset);
        }
    }
}
