using Silk.NET.OpenGL;

namespace Stage.Screen;

/// <summary>A program of the graphics card. Values are set on the shader in use.</summary>
public sealed unsafe class Shader : IDisposable
{
    readonly GL gl;
    readonly uint id;
    readonly Dictionary<string, int> places = [];

    public Shader(GL gl, string vertex, string fragment)
    {
        this.gl = gl;
        id = gl.CreateProgram();
        uint[] parts = [Compile(ShaderType.VertexShader, vertex), Compile(ShaderType.FragmentShader, fragment)];
        gl.LinkProgram(id);
        foreach (uint part in parts) gl.DetachShader(id, part); // else the driver keeps them as long as the program
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0) throw new InvalidOperationException("shader: " + gl.GetProgramInfoLog(id));
    }

    uint Compile(ShaderType type, string text)
    {
        uint part = gl.CreateShader(type);
        gl.ShaderSource(part, text);
        gl.CompileShader(part);
        if (gl.GetShader(part, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{type}: {gl.GetShaderInfoLog(part)}");
        gl.AttachShader(id, part);
        gl.DeleteShader(part); // once it is detached
        return part;
    }

    public Shader Use()
    {
        gl.UseProgram(id);
        return this;
    }

    public void Set(string name, float value) => gl.Uniform1(Place(name), value);
    public void Set(string name, Vector3 value) => gl.Uniform3(Place(name), value);
    public void Set(string name, Vector4 value) => gl.Uniform4(Place(name), value);
    public void Set(string name, Matrix4x4 value) => gl.UniformMatrix4(Place(name), 1, false, (float*)&value);

    int Place(string name)
    {
        if (!places.TryGetValue(name, out int place)) places[name] = place = gl.GetUniformLocation(id, name);
        return place;
    }

    public void Dispose() => gl.DeleteProgram(id);
}
