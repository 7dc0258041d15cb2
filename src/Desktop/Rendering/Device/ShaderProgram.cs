using System.Numerics;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>A linked shader program from files in <c>shaders/</c>.</summary>
internal sealed unsafe class ShaderProgram
{
    private readonly GL gl;
    private readonly uint program;
    private readonly Action? release;

    /// <param name="release">Tells that one of its users has gone.</param>
    internal ShaderProgram(GL gl, uint program, Action release)
    {
        (this.gl, this.program, this.release) = (gl, program, release);
        gl.UseProgram(program);
        for (int unit = 0; unit < Units.Names.Length; unit++) gl.Uniform1(Place(Units.Names[unit]), unit);
        uint view = gl.GetUniformBlockIndex(program, "View");
        if (view != uint.MaxValue) gl.UniformBlockBinding(program, view, 0);
    }

    /// <summary>Stands for one that is only planned, and does nothing.</summary>
    internal ShaderProgram(GL gl) => this.gl = gl;

    public void Use() => gl.UseProgram(program);

    /// <summary>
    /// Location of a uniform, to be looked up once by whoever sets it often; -1 where the shader does not use it, which is no error.
    /// </summary>
    public int Place(string name) => program == 0 ? -1 : gl.GetUniformLocation(program, name);

    /// <summary>Sets a uniform of the program in use.</summary>
    public void Set(int place, Vector4 value) => gl.Uniform4(place, value.X, value.Y, value.Z, value.W);

    public void Set(int place, Vector3 value) => gl.Uniform3(place, value.X, value.Y, value.Z);

    /// <summary>Sets an array.</summary>
    public void Set(int place, ReadOnlySpan<Vector3> values)
    {
        fixed (Vector3* start = values) gl.Uniform3(place, (uint)values.Length, (float*)start);
    }

    public void Set(int place, int value) => gl.Uniform1(place, value);

    public void Set(int place, float value) => gl.Uniform1(place, value);

    public void Set(int place, int first, int second) => gl.Uniform2(place, first, second);

    public void Set(int place, in Matrix4x4 value)
    {
        fixed (Matrix4x4* start = &value) gl.UniformMatrix4(place, 1, false, (float*)start);
    }

    /// <summary>To be called by each of its users at the end.</summary>
    public void Release() => release?.Invoke();

    internal void Delete() => gl.DeleteProgram(program);
}
