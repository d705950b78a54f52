using System.Numerics;
using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>A program of the graphics card. Values are set on the shader in use.</summary>
public sealed unsafe class Shader : IDisposable
{
    private readonly GL _gl;
    private readonly uint _id;
    private readonly Dictionary<string, int> _places = [];

    public Shader(GL gl, string vertex, string fragment)
    {
        _gl = gl;
        _id = gl.CreateProgram();
        Compile(ShaderType.VertexShader, vertex);
        Compile(ShaderType.FragmentShader, fragment);
        gl.LinkProgram(_id);
        if (gl.GetProgram(_id, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException("shader: " + gl.GetProgramInfoLog(_id));
    }

    private void Compile(ShaderType type, string text)
    {
        uint part = _gl.CreateShader(type);
        _gl.ShaderSource(part, text);
        _gl.CompileShader(part);
        if (_gl.GetShader(part, ShaderParameterName.CompileStatus) == 0) throw new InvalidOperationException($"{type}: {_gl.GetShaderInfoLog(part)}");
        _gl.AttachShader(_id, part);
        _gl.DeleteShader(part);
    }

    public Shader Use()
    {
        _gl.UseProgram(_id);
        return this;
    }

    public void Set(string name, int value) => _gl.Uniform1(Place(name), value);
    public void Set(string name, float value) => _gl.Uniform1(Place(name), value);
    public void Set(string name, Vector2 value) => _gl.Uniform2(Place(name), value);
    public void Set(string name, Vector3 value) => _gl.Uniform3(Place(name), value);
    public void Set(string name, Vector4 value) => _gl.Uniform4(Place(name), value);
    public void Set(string name, Matrix4x4 value) => Set(name, new ReadOnlySpan<Matrix4x4>(in value));

    public void Set(string name, ReadOnlySpan<Matrix4x4> values)
    {
        fixed (Matrix4x4* first = values) _gl.UniformMatrix4(Place(name), (uint)values.Length, false, (float*)first);
    }

    private int Place(string name)
    {
        if (!_places.TryGetValue(name, out int place)) _places[name] = place = _gl.GetUniformLocation(_id, name);
        return place;
    }

    public void Dispose() => _gl.DeleteProgram(_id);
}
